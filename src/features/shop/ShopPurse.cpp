#include "features/shop/ShopPurse.h"

#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/ScreenTools.h"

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

void ShopPurse::PayWithMoney(Function pay) {
  using namespace ScreenTools;
  const auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  if (!session.CanPay) {
    UtilLog::LogError("Can not Pay!!!!");
    return Warn("测试服务器不能进行支付");
  }
  const bool isGuest = session.LoginPhone.empty() && session.LoginMail.empty() && session.LoginThirdParty.empty();
  if (!isGuest) return pay();
  Ask(StaticText(GlobalErrorCode::TOURIST_BUY_WARNING_TITLE), StaticText(GlobalErrorCode::TOURIST_BUY_WARNING_CONTENT),
      std::move(pay));
}

}  // namespace Tolvane
