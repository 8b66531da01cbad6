// The player's purchases with money.
#pragma once

#include <string>
#include <vector>

#include "core/Provided.h"

namespace shopmod {
class OrderResult;
}

namespace Tolvane::Mirel::Data::Entity {

struct OrderSingleInfo {
  std::string OrderID;
  int64_t GoodID = 0;
  bool IsShiped = false;
};

// A purchase that the player has begun and that has not ended yet.
struct OpenPayment {
  int64_t buySetID = 0, buyShopID = 0, GoodID = 0;
  int Num = 0;
  int payType = 0;                 // one of NetMsgField::paytype_...
  std::string orderid;             // empty until the server has made the order
  int64_t FinishPayTime = 0;       // when the platform reported the payment, in server seconds since 1970; 0: not yet
  int64_t ForegroundWaitTime = 0;  // seconds that the goods have been late
  int64_t TotalWaitTime = 2;       // seconds since the orders were last fetched for it
};

// The server makes, ships and lists the orders. This mirror tells when one of them is shipped.
class OrderInfo : public engine::Object {
 public:
  const OrderSingleInfo* GetOrderSingleInfo(const std::string& order) const;  // null when there is none
  bool IsShipped(const std::string& order) const;
  std::vector<std::string> Numbers() const;

  void AddOrderInfo(const std::string& order, int64_t good);
  // The server's list. Of the orders that were `known` when it was asked for, those that it leaves out are dropped.
  void UpdateOrderInfo(const shopmod::OrderResult& all, const std::vector<std::string>& known);
  void DealOrderInfo(const std::string& order);  // the server has shipped it
  void CheckUnShipOrder();                       // fetches all orders if one is not shipped yet
  static inline Provided<void()> FetchAll;

  Signal<const std::string&, int64_t> DealOrderResult;  // an order was shipped: its number and goods
  // These outlive the lobby, and are null while there is none. The platform reports on the one that it was last asked
  // to charge, also when that has been replaced meanwhile.
  std::shared_ptr<OpenPayment> Payment, Charged;
  int64_t BackgroundWaitTime = 0;  // seconds since CheckUnShipOrder last looked, battles included

 private:
  OrderSingleInfo* Find(const std::string& order);

  std::vector<OrderSingleInfo> orders_;
};

}  // namespace Tolvane::Mirel::Data::Entity
