// The player's purchases with money.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class OrderInfo : public engine::Object {};

}  // namespace Tolvane::Mirel::Data::Entity
