// What purchases cost.
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::consumePriceCost(int type, int Cost, int num, double pricePercent, int64_t itemID) {
  const int64_t total = int64_t{num} * ShopInfoHelper::getCostAfterDiscount(Cost, pricePercent);
  const UserInfo& info = UserInfo::GetInstance();
  ObservablePlayer& player = info.GetPlayer();
  switch (type) {
#define CURRENCY(type, Value, reason) \
  case GlobalConstant::type:          \
    return player.Set##Value(std::max(GMath::Difference(player.Value(), total), {}));
#include "rules/Currencies.inc"
#undef CURRENCY
    case GlobalConstant::SHOP_PRICE_TYPE_DIAMOND:
      return player.ConsumeDiamond(total);
    case GlobalConstant::SHOP_PRICE_TYPE_ITEM: {
      const int held = info.GetPackage().GetItemNum(itemID);
      return info.GetPackage().ChangeItemCount(itemID, GMath::Difference(0, std::min<int64_t>(total, held)));
    }
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
