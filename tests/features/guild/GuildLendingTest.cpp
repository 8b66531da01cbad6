#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/guild/mercenaries/GuildMercenaryControl.h"
#include "features/teams/selection/OwnServantControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/SampleRole.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::GuildMercenaryControl;

// The player lends one servant, has two free places and one that is not open.
class GuildLendingTest : public testing::Test {
 protected:
  GuildLendingTest() {
    player.EnterLobby();
    player.Tap("Guild");
    player.Tap("tabs/lending");
    player.Wait(0.5f);
  }
  static GuildMercenaryControl& Tab() { return *GuildMercenaryControl::current; }

  Player player;
};

TEST_F(GuildLendingTest, PlacesAreTakenFreeOrLocked) {
  EXPECT_EQ(Tab().ServantNum(), 2);
  player.Tap("place3/locked");
  EXPECT_TRUE(player.WaitFor("This place has not opened yet."));
  player.Tap("place0/servant/free/recall");
  player.Wait(0.5f);
  EXPECT_EQ(Tab().ServantNum(), 3);
  EXPECT_TRUE(player.Sees("place0/empty"));
}

TEST_F(GuildLendingTest, AGuildMayAllowMorePlaces) {
  Tab().view->Model().MaxSvNum = 6;
  Tab().DrawSelectedServants();
  player.Drag("place3/empty", {-800, 0});
  player.Tap("LendingPlace/empty#2");  // the sixth
  EXPECT_TRUE(player.Sees("picker"));
}

TEST_F(GuildLendingTest, WhileTheEarningsAreOpenATapOnlyClosesThem) {
  const Vec2 members = OnScreen::TapPointOf(OnScreen::FindControl("tabs/members"));
  player.Tap("place0/servant/look");
  EXPECT_TRUE(player.Sees("Hired today"));
  player.FingerDown(members);
  player.FingerUp(members);
  player.Settle();
  EXPECT_FALSE(player.Sees("Hired today"));
  player.Tap("place0/servant/look");  // still on this page
  player.Back();
  EXPECT_FALSE(player.Sees("Hired today"));
  EXPECT_TRUE(player.Sees("place0"));
}

TEST_F(GuildLendingTest, TheEarningsOfAPlaceAtTheEdgeAreInViewUntilThePageIsLeft) {
  Tab().view->Model().MaxSvNum = 5;
  Tab().DrawSelectedServants();
  Tab().boxs[4]->IsExistUI(*Tab().view->Model().OwnServants[0]);  // half of it is in view
  player.Settle();
  EXPECT_TRUE(player.Touch("LendingPlace/servant/look"));
  player.Settle();  // finds what is outside the screen
  EXPECT_TRUE(player.Sees("Hired today"));
  Tab().ClosePanel({});
  Tab().OpenPanel(nullptr);
  player.Settle();
  EXPECT_FALSE(player.Sees("Hired today"));
}

TEST_F(GuildLendingTest, ALentServantStaysForAWhile) {
  auto& lent = CurrentUser().GetGuild().OwnGuildMercenaryList();
  lent[0].AddTime = GUtilTime::toUtcTimestamp() - 1800 + 2;
  GuildMercenarySv servant(lent[0]);
  Tab().boxs[0]->IsExistUI(servant);
  player.Wait(0.5f);
  EXPECT_THAT(Tab().boxs[0]->Time->Text(), testing::HasSubstr("00:00:0"));
  EXPECT_FALSE(player.Sees("place0/servant/free"));
  player.Wait(4);
  EXPECT_TRUE(player.Sees("place0/servant/free"));
  EXPECT_EQ(Tab().boxs[0]->RewardValue->Text(), "120/1,000");
}

TEST_F(GuildLendingTest, EachRuleOfThePickerHasItsTip) {
  player.Tap("place1/empty");
  player.Tap("picker/yes");
  EXPECT_TRUE(player.WaitFor("Choose a servant first."));
  struct Step {
    int64_t servant, weapon;
    bool isServant;
    const char* tip;
    std::vector<int64_t> servants, weapons;
  };
  const Step steps[] = {
      {1002, 2201, true, "You are lending this servant already.", {}, {}},
      {1001, 0, false, "You have not unlocked this weapon yet.", {}, {}},
      {1001, 2001, true, nullptr, {1001}, {2001}},
      {1001, 2005, false, nullptr, {1001}, {2005}},  // another weapon
      {1003, 2301, false, nullptr, {1001, 1003}, {2005, 2301}},
      {1004, 2401, true, "You cannot lend any more.", {1001, 1003}, {2005, 2301}},
      {1001, 2005, false, nullptr, {1003}, {2301}},  // the same weapon again
      {1003, 2301, true, nullptr, {}, {}},
  };
  for (const Step& each : steps) {
    player.Wait(each.tip ? 3 : 0);
    Tab().SaveSelectID(each.servant, each.weapon, each.isServant);
    EXPECT_TRUE(!each.tip || player.WaitFor(each.tip));
    EXPECT_EQ(Tab().selectID, each.servants);
    EXPECT_EQ(Tab().selectWPID, each.weapons);
  }
}

TEST_F(GuildLendingTest, AFourthWeaponCanBeLentToo) {
  auto& weapons = Servant(kEmber).ServantWeapons();
  while (weapons.Count() < 4) weapons.Add(weapons[0]);
  player.Tap("place1/empty");
  EXPECT_TRUE(player.Sees("weapon3"));
}

TEST_F(GuildLendingTest, TheGuildsServantsStandByStrength) {
  player.Tap("For the guild");
  Tab().view->ExecuteFinishFresh();  // the list comes late
  EXPECT_TRUE(player.Sees("Jonas") && player.Sees("Corin") && player.Sees("Tilda"));
  player.Tap("My servants");
  player.Tap("place1/empty");
  player.Tap("GuildMyServantItem");
  player.Tap("picker/yes");
  player.Wait(0.5f);
  EXPECT_FALSE(player.Sees("picker"));
}

}  // namespace
}  // namespace Tolvane
