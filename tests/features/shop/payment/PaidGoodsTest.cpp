#include <gtest/gtest.h>

#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "model/GameState.h"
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

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
