#include "features/shop/ShopPurse.h"

#include "core/GlobalConstant.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane {

using Mirel::GlobalConstant;

std::optional<int64_t> ShopPurse::BalanceOf(int priceType, int64_t currencyId) {
  const Mirel::Data::Entity::ObservablePlayer& player = CurrentPlayer();
  switch (priceType) {
#define CURRENCY(type, Value, reason) \
  case GlobalConstant::type:          \
    return player.Value();
#include "rules/Currencies.inc"
#undef CURRENCY
    case GlobalConstant::SHOP_PRICE_TYPE_DIAMOND:
      return player.TotalDiamond();
    case GlobalConstant::SHOP_PRICE_TYPE_ITEM:
      return CurrentUser().GetPackage().GetItemNum(currencyId);
    default:
      return std::nullopt;
  }
}

}  // namespace Tolvane
