// The player's purchases with money.
// Incomplete: keeps no orders.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::Entity {

class OrderInfo : public engine::Object {
 public:
  void DealOrderInfo(const std::string& order) {}  // the server has delivered it
  void CheckUnShipOrder() {}                       // fetches all orders again if one is not shipped yet
};

}  // namespace Tolvane::Mirel::Data::Entity
