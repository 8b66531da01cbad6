// What the back key does while windows lie above each other.
#include "ui/framework/UIWindowsManager.h"

#include <gtest/gtest.h>

#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/guide/stage/LogLayer.h"
#include "net/NetworkAlertUI.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using Mirel::Guide::GuideLessonExecutor;

class UIWindowsManagerTest : public testing::Test {
 protected:
  UIWindowsManagerTest() { player.EnterLobby(); }

  // Presses the key until nothing of these is shown; each press closes the first that still is.
  void ExpectToClose(const std::vector<std::string>& windows) {
    for (size_t closed = 0; closed < windows.size(); ++closed) {
      player.Back();
      for (size_t i = 0; i < windows.size(); ++i) EXPECT_EQ(player.Sees(windows[i]), i > closed) << windows[i];
    }
  }

  Player player;
};

TEST_F(UIWindowsManagerTest, AQuestionAboveLeaveTheGameIsAnsweredFirst) {
  player.Back();
  player.Tap("Support");
  ExpectToClose({"UIAlert", "Leave the game"});
  EXPECT_TRUE(player.Sees("corner/adventure"));
}

// Each tap fails when something lies over its control.
TEST_F(UIWindowsManagerTest, TheGameCanBeLeftWhileTheServerDoesNotAnswer) {
  player.Tap("summon");
  NetworkAlertUI::ShowRetry();
  player.Back();
  player.Tap("Support");
  player.Tap("btnNo");
  player.Tap("QuitPanel/window/close");
  player.Tap("Try again");
  ExpectToClose({"Harbour"});
}

TEST_F(UIWindowsManagerTest, TheQuestionWhetherToLeaveStaysBehindWithItsScene) {
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game"));
  NetworkAlertUI::RestartGame();
  player.WaitFor("gameNotice");
  EXPECT_FALSE(player.Sees("Leave the game"));
}

TEST(UIWindowsManagerBeforeTheLobbyTest, TheGameCanBeLeftWhileTheServerDoesNotAnswer) {
  Player player;
  player.WaitFor("gameNotice");
  NetworkAlertUI::ShowRetry();
  player.Back();
  player.Tap("btnNo");
  player.Tap("Try again");
}

TEST_F(UIWindowsManagerTest, ANoticeThatComesWhileAScreenOpensIsClosedFirst) {
  player.Touch("summon");
  ScreenTools::Alert("Weather", "The fog has lifted.");
  player.WaitFor("Harbour");
  ExpectToClose({"UIAlert", "Harbour"});
}

// The stories' list has led to a level, and is still open when the player comes back.
TEST_F(UIWindowsManagerTest, ANoticeLiesAboveAPageThatIsShownAgain) {
  player.Tap("StoryMiniPanel/unfold");
  player.Tap("StoryMiniPanel/book");
  ScreenTools::GoTo(ScreenTools::UISceneID::LEVEL_SCENE);
  player.Tap("left/home");
  player.Touch("StoryMiniPanel/book");
  ScreenTools::Alert("Weather", "The fog has lifted.");
  player.WaitFor("PRP_DetailListPanel");
  ExpectToClose({"UIAlert", "PRP_DetailListPanel"});
}

TEST_F(UIWindowsManagerTest, TheChatsMenuClosesBeforeTheChat) {
  player.WaitFor("btnMsgView", 60);  // the notices of the latest lines are over
  player.Tap("btnMsgView");
  player.Tap("btnGuild");
  ExpectToClose({"Invite to guild", "btnSend"});
}

TEST_F(UIWindowsManagerTest, DuringALessonItClosesWhatLiesAboveThat) {
  bool& isLessonRunning = GuideLessonExecutor::GetInstance().isLessonRunning;
  isLessonRunning = true;
  Mirel::Guide::Content::Stage::GetInstance()->logLayer->ShowOrHide(true);
  player.Settle();
  ExpectToClose({"overlay/log"});
  ScreenTools::Alert("Battle", "It was not settled.");
  player.Settle();
  ExpectToClose({"UIAlert"});
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game")) << "nothing else";
  isLessonRunning = false;
}

TEST_F(UIWindowsManagerTest, AnAlertThatMustBeConfirmedKeepsTheWindowBelow) {
  player.Tap("Mail");
  ScreenTools::Alert("Mail", "Read it again.")->setButton(true, "Yes", "");
  player.Settle();
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game"));
  player.Back();
  EXPECT_TRUE(player.Sees("Mail/box"));
  EXPECT_TRUE(player.Sees("Read it again."));
  player.Tap("btnYes");
  ExpectToClose({"Mail/box"});
}

}  // namespace
}  // namespace Tolvane
