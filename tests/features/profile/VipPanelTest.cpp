#include "features/profile/VipPanel.h"

#include <gtest/gtest.h>

#include "engine/ui/Label.h"
#include "features/profile/QuitPanelBehaviour.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/error.pb.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

std::string TextOf(const Ref<SceneObject>& row, const char* part) {
  return ScreenTools::Child<engine::Label>(row, part)->Text();
}

TEST(VipPanelTest, ShowsWhatTheLevelGivesAndHowItGrows) {
  Player player;
  player.EnterLobby();
  player.Tap("rank");
  const Ref<VipPanel> panel = VipPanel::current;
  EXPECT_EQ(panel->nextLevel->Text(), "Lv.3");
  EXPECT_EQ(panel->exp->Text(), "750/1,000");
  EXPECT_NEAR(panel->slider->FillAmount(), 0.75f, 0.001f);
  EXPECT_TRUE(player.Sees("right0/state/reached"));
  EXPECT_TRUE(player.Sees("right2/state/open"));
  EXPECT_TRUE(player.Sees("remind")) << "sixteen days are known";

  for (int visit = 0; visit < 2; ++visit) {
    player.Tap("My growth");
    EXPECT_EQ(panel->finishPoints->ChildCount(), 16);
    EXPECT_EQ(TextOf(panel->finishPoints->Child(0), "value"), "675") << "without what was paid for";
    EXPECT_EQ(TextOf(panel->finishPoints->Child(1), "value"), "645") << "before today's 30";
    EXPECT_FLOAT_EQ(panel->finishPoints->Child(1)->LocalPosition().y, -150) << "below today's two sources";
    player.Tap("backToMain");
  }
  CurrentPlayer().DayVipExps().resize(14);
  panel->Init();
  EXPECT_FALSE(player.Sees("remind"));
}

TEST(VipPanelTest, TotalsToComeCarryTheLevelsThatTheyReach) {
  Player player;
  player.EnterLobby();
  CurrentPlayer().SetVip(4);  // at 2,000
  player.Tap("rank");
  player.Tap("My growth");
  player.Tap("Ahead");
  const char* const totals[] = {"2,350", "3,000", "4,000", "5,000"};
  for (int i = 0; i < 4; ++i) {
    const Ref<SceneObject> row = VipPanel::current->willLine->Child(i);
    EXPECT_EQ(TextOf(row, "value"), totals[i]);
    EXPECT_EQ(ScreenTools::IsShown(ScreenTools::Child(row, "badge")), i == 0 || i == 2) << totals[i];
  }
  player.Back();
  EXPECT_TRUE(player.Sees("My growth")) << "one page back, like the arrow";
  player.Back();
  EXPECT_TRUE(player.Sees("MainScenePanel"));

  CurrentPlayer().SetVip(5);
  player.Tap("rank");
  EXPECT_EQ(VipPanel::current->nextLevel->Text(), "MAX");
  EXPECT_EQ(VipPanel::current->slider->FillAmount(), 1);
}

TEST(VipPanelTest, TheGiftsOfTwoLevelsAreTakenOnceADay) {
  Player player;
  player.EnterLobby();
  player.Tap("rank");
  EXPECT_FALSE(player.Sees("right4/gift")) << "at level 2";
  constexpr int64_t kTicket = 3031, kShard = 3001;
  const auto count = [](int64_t item) { return CurrentUser().GetPackage().GetItemNum(item); };
  const int tickets = count(kTicket), shards = count(kShard);
  player.Tap("right1/gift");
  player.Tap("Collect");
  EXPECT_EQ(count(kTicket), tickets + 1) << "for the free summon";
  EXPECT_FALSE(player.Sees("right1/gift"));
  EXPECT_TRUE(player.Sees("right1/state/reached"));
  CurrentPlayer().SetVip(5);
  player.Tap("right4/gift");
  player.Tap("Collect");
  EXPECT_EQ(count(kShard), shards + 2);
  EXPECT_FALSE(player.Sees("right4/gift"));
}

TEST(VipPanelTest, ARefusedGiftIsNotShown) {
  const auto refusal = MessageOf<actionmod::ErrorProto>("CheckString: 'sample refusal' Error: 'us#E999999'");
  Player player({.replies = {{"ReceiveVip5Gift", refusal.SerializeAsString()}}});
  player.EnterLobby();
  CurrentPlayer().SetVip(5);
  player.Tap("rank");
  player.Tap("right1/gift");
  player.Tap("Collect");
  player.Expect("Fail:");
  player.Tap("right4/gift");
  EXPECT_TRUE(player.WaitFor("That is not possible now."));
  EXPECT_FALSE(player.Sees("Collect")) << "the other gift once more";
}

TEST(VipPanelTest, TheFourthLevelOpensGoodsOfTheShop) {
  constexpr int64_t kChronicle = 3005;
  Player player;
  player.EnterLobby();
  player.Tap("rank");
  EXPECT_TRUE(player.Sees("VIP shop: Chronicle of the Lanterns"));
  player.Tap("VIP shop");
  player.Tap("Chronicle of the Lanterns");
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("This is for players of a higher VIP rank."));
  CurrentPlayer().SetVip(4);
  const int held = CurrentUser().GetPackage().GetItemNum(kChronicle);
  player.Tap("details/buy");
  player.WaitFor("Collect");
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kChronicle), held + 1);
}

TEST(QuitPanelTest, TheBackKeyTakesOneStepAndQuittingLogsOut) {
  Player player;
  player.EnterLobby();
  player.Back();
  EXPECT_TRUE(player.Sees("7000001"));
  player.Tap("Support");
  player.Tap("Cancel");
  player.Tap("Quit");
  player.Back();
  EXPECT_TRUE(player.Sees("Website"));
  player.Back();
  EXPECT_FALSE(player.Sees("QuitPanel"));

  player.Back();
  player.Tap("Quit");
  const engine::TestLog log;
  player.Tap("Quit");
  EXPECT_GT(log.Count("RoleLogoutLogic"), 0);
}

TEST(QuitPanelTest, TheLogoutIsAnsweredAfterTheDialogWasClosed) {
  Player player;
  player.EnterLobby();
  player.Back();
  QuitPanelBehaviour::current->ClickQuit();
  QuitPanelBehaviour::current->CloseQuit();
  player.Wait(2);
  EXPECT_FALSE(player.Sees("QuitPanel"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
