#include <gtest/gtest.h>

#include "features/login/OtherEditions.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

// The platform that stands in for the phone's reports the payment, and half a second later the goods are shipped.
TEST(PaidGoods, ADiamondPackIsShownOnceInTheShopAndOnceAfterThePlayerHasLeftIt) {
  constexpr int kAliPay = 2;
  Player player;
  player.EnterLobby();
  player.Tap("Shop");
  player.WaitUntil([] { return bool(NewShopPanelControl::current); }, "the shop");
  const auto gems = [] { return CurrentPlayer().TotalDiamond(); };
  const int64_t before = gems();

  NewShopPanelControl::current->view->ExecuteCreatePay({102, 10102, 1010201, 1, kAliPay});
  EXPECT_TRUE(player.WaitFor("x60"));
  EXPECT_EQ(gems(), before + 120) << "with the bonus of the first purchase";
  player.Wait(2);
  player.Tap("Collect");
  player.Wait(2);
  EXPECT_FALSE(GetAwardsPanel::IsShown());

  NewShopPanelControl::current->view->ExecuteCreatePay({102, 10102, 1010202, 1, kAliPay});
  player.Back();
  EXPECT_TRUE(player.WaitFor("x300"));
  player.Wait(2);
  player.Tap("Collect");
  player.Wait(2);
  EXPECT_FALSE(GetAwardsPanel::IsShown());
}

TEST(PaidGoods, TheJapaneseStoreSellsGems) {
  Player player({.options = {{"channelId", "70"}}});
  OtherEditions::EnterLobbyInJapan(player);
  const int64_t gems = CurrentPlayer().TotalDiamond();
  player.Tap("Shop");
  player.Tap("Gems");
  player.Tap("1010201");
  player.Tap("details/buy");
  player.Tap("box/yes");  // a guest is warned
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems + 120);
}

TEST(PaidGoods, AMonthCardBringsAtOnceWhatItsDetailsPromise) {
  constexpr int64_t kTicket = 3031;
  Player player;
  player.EnterLobby();
  const int64_t gems = CurrentPlayer().TotalDiamond();
  const int tickets = CurrentUser().GetPackage().GetItemNum(kTicket);
  player.Tap("Shop");
  player.Tap("1010301");
  EXPECT_TRUE(player.Sees("x300"));
  player.Tap("details/buy");
  player.Tap("box/yes");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems + 300);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kTicket), tickets + 1);
  player.Wait(2);
  EXPECT_EQ(CurrentUser().GetMails().getSpecialMails()[0]->Title(), "Lighthouse Pass") << "today's gift";
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
