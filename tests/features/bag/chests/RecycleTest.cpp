#include <gtest/gtest.h>

#include "engine/ui/Label.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/chests/RecoveryPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/TestRefusal.h"

namespace Tolvane {
namespace {

// The shop takes 5 of 3011 for 10 each, and others.
void OpenRecycleShop(Player& player) {
  player.EnterLobby();
  CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetStar(5);  // she needs no more pieces
  for (const char* step : {"dock/servants", "Ember", "Stars", "window/recycle"}) player.Tap(step);
  player.WaitFor("detail/sell");
}

TEST(RecycleTest, APartOfAStackAndThenAllOfItGoForTheirPrice) {
  constexpr int64_t kFirst = 3011;
  Player player;
  OpenRecycleShop(player);
  const Ref<RecoveryPanelController> shop = RecoveryPanelController::current;
  const int held = CurrentUser().GetPackage().GetItemNum(kFirst);
  const auto currency = [] { return CurrentPlayer().RecycleCurrency(); };
  const int before = currency();
  EXPECT_EQ(shop->itemId, kFirst);

  player.Tap("detail/sell");
  player.Tap("amount/plus");
  player.Tap("selling/sell");
  EXPECT_TRUE(player.WaitUntil([&] { return currency() == before + 20; }, "the sale"));
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kFirst), held - 2);
  EXPECT_EQ(shop->itemId, kFirst);
  EXPECT_EQ(shop->itemNumber->Text(), "3");

  player.Tap("foot/all");
  player.Tap("yes");
  EXPECT_TRUE(player.WaitFor("Nothing to recycle."));
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kFirst), held - 5);
  EXPECT_FALSE(player.Sees("page/detail"));
  player.Tap("foot/all");
  EXPECT_TRUE(player.WaitFor("There is nothing to sell."));
}

TEST(RecycleTest, ARefusedSaleLeavesAllToSell) {
  Player player;
  OpenRecycleShop(player);
  player.Tap("detail/sell");
  player.Tap("amount/plus");
  player.Expect("E999999");
  RefuseAll("E999999");
  player.Tap("selling/sell");
  player.Settle();
  EXPECT_EQ(RecoveryPanelController::current->changePanel->ItemNumber, 5);
}

}  // namespace
}  // namespace Tolvane
