#include <gmock/gmock.h>

#include "features/bag/BagCells.h"
#include "features/bag/PackagePanelController.h"
#include "features/gacha/PickStars.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::PackagePanelController;

constexpr int64_t kTicket = 3031, kBook = 3002, kChoice = 3075;
constexpr int64_t kNewServant = 1003;  // what the canned ten draw brings, with three books

int Held(int64_t item) { return CurrentUser().GetPackage().GetItemNum(item); }
bool HasServant(int64_t id) {
  const auto servant = CurrentUser().GetServantInfo().GetObservableServantsByID(id);
  return servant && servant->IsExist();
}

void DrawTen(Player& player) {
  player.Wait(3);  // until the stars are there
  PickStars(player, 10);
  SeeLoots(player);
  player.Wait(2);
}

// A player spends tickets, gold, money and chests in one visit. Nothing is prepared and nothing is called but by taps.
TEST(SpendingRoad, PurseBagAndRosterHoldWhatPricesAndRepliesSay) {
  Player player;
  player.EnterLobby();
  int64_t gold = CurrentPlayer().Gold();
  const int64_t gems = CurrentPlayer().TotalDiamond();
  int tickets = Held(kTicket), books = Held(kBook);
  const int chests = Held(kChoice);
  ASSERT_FALSE(HasServant(kNewServant));

  player.Tap("summon");
  player.Tap("Draw 10");
  DrawTen(player);
  player.Tap("buttons/again");
  DrawTen(player);
  player.Tap("buttons/done");
  EXPECT_EQ(Held(kTicket), tickets -= 20);
  EXPECT_EQ(Held(kBook), books += 2 * 3);
  EXPECT_TRUE(HasServant(kNewServant));
  player.Tap("left/home");

  player.Tap("Shop");
  player.Tap("Harbour");
  player.Tap("1010101");
  player.Tap("amount/plus");
  player.Tap("details/buy");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold += 2 * 5000 - 2 * 500) << "the draws have brought some";
  EXPECT_EQ(Held(kBook), books += 2);
  player.Tap("Gems");
  player.Tap("1010201");
  player.Tap("details/buy");
  player.Tap("box/yes");  // he plays as a guest
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems + 2 * 60) << "the first purchase counts twice";
  EXPECT_FALSE(player.Sees("0 extra gems"));
  player.Tap("left/back");

  player.Tap("Bag");
  player.Tap("Container/1/Bot/button");
  player.Tap("detail/sell");
  player.Tap("amount/plus");
  player.Tap("amount/plus");
  player.Tap("selling/sell");
  EXPECT_EQ(Held(kBook), books -= 3);
  EXPECT_EQ(CurrentPlayer().Gold(), gold += 3 * 50);
  player.Tap("Supplies");
  const auto& shown = PackagePanelController::current->uiresprite->Data();
  const auto chest = std::ranges::find(shown, kChoice, [](const auto& each) { return each->id; });
  player.Tap(fmt::format("Container/{}/Bot/button", chest - shown.begin()));
  player.Tap("detail/open");
  player.Tap("grid/ChestItem#1");
  player.Tap("info/yes");
  player.Tap("Collect");
  EXPECT_EQ(Held(kChoice), chests - 1);
  EXPECT_EQ(Held(kBook), books += 3);
}

}  // namespace
}  // namespace Tolvane
