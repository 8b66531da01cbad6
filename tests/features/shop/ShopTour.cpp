#include "features/login/OtherEditions.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/shop/ShopAllSets.h"
#include "tour/Tour.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::ShopData;

// As the mainland has it.
void ShowTheWaysToPay(Player& player) {
  ScreenTools::Show(Mirel::View::Panel::NewShopPanelControl::current->payWays);
  player.Wait(0.2f);
}

Step OpenShop(int64_t bigSet) {
  return [bigSet](Player& player) {
    ScreenTools::GoTo(ScreenTools::UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, bigSet));
    player.WaitFor("NewShopPanel");
  };
}

void WaitForAPurchase(Player& player) {
  Mirel::View::Panel::NewShopPanelControl::current->ShowBuyWaitView();
  player.Wait(0.2f);
}

void CloseTheStalls(Player&) { CurrentUser().GetShopAllSets().GetShopSetByID(113)->IsOpen = false; }

const Tour kShop({
    {"Shop", From::Lobby, {Tap("Shop"), Tap("Harbour")}, {"NewShopPanelControl", "UIShopItemSpriteEx"}},
    {"ShopPacks", From::Lobby, {Tap("Shop")}, {"NewShopPanelControl"}},
    {"ShopGems", From::Lobby, {Tap("Shop"), Tap("Gems")}, {"NewShopPanelControl"}},
    {"ShopOtherEditions",
     From::Start,
     {&OtherEditions::EnterLobbyInJapan, Tap("Shop"), Tap("Gems"), &ShowTheWaysToPay},
     {"NewShopPanelControl"},
     {Close()},
     {.options = {{"channelId", "70"}}}},
    {"ShopTrade", From::Lobby, {Tap("Shop"), Tap("Trade")}, {"NewShopPanelControl"}},
    {"ShopFestival", From::Lobby, {Tap("Shop"), Tap("Festival")}, {"NewShopPanelControl"}},
    {"ShopPedlar", From::Lobby, {Tap("buttons/secretShop1")}, {"NewShopPanelControl"}},
    {"ShopCollector", From::Lobby, {Tap("buttons/secretShop2")}, {"NewShopPanelControl"}},
    {"GoodsDetail", From::Lobby, {Tap("Shop"), Tap("Harbour"), Tap("1010101"), Tap("amount/plus")}, {"ShopItemInfo"}},
    {"GoodsChest", From::Lobby, {Tap("Shop"), Tap("Harbour"), Tap("1010102")}, {"ShopItemInfo"}},
    {"GoodsTwoPrices", From::Lobby, {Tap("Shop"), Tap("Harbour"), Tap("1010103")}, {"ShopItemInfo"}},
    {"GoodsMonthCard", From::Lobby, {Tap("Shop"), Tap("1010301")}, {"ShopItemInfo"}},
    {"GoodsPortrait", From::Lobby, {Tap("Shop"), Tap("Keepsakes"), Tap("1010701")}, {"ShopItemInfo"}},
    {"GoodsEquipment", From::Lobby, {Tap("Shop"), Tap("Keepsakes"), Tap("1010706")}, {"ShopItemInfo"}},
    {"ShopExpedition", From::Lobby, {Tap("Shop"), Tap("Trade"), Tap("Expedition")}, {"NewShopPanelControl"}},
    {"ShopVip", From::Lobby, {OpenShop(ShopData::VipID)}, {"NewShopPanelControl"}},
    {"ShopActivity", From::Lobby, {OpenShop(ShopData::ActivityID)}, {"NewShopPanelControl"}},
    {"ShopClosed", From::Lobby, {&CloseTheStalls, OpenShop(ShopData::ActivityID)}, {"NewShopPanelControl"}},
    {"ShopBuying", From::Lobby, {Tap("Shop"), &WaitForAPurchase}, {"NewShopPanelControl"}},
    {"ShopWorkshop", From::Lobby, {Tap("Shop"), Tap("Harbour"), Tap("Workshop")}, {"NewShopPanelControl"}},
});

}  // namespace
}  // namespace Tolvane::Touring
