#include "features/login/HiddenSwitches.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "features/login/LoginFormal.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Local::UserAccCacheMngr;

void Press(Player& player, const char* spot, int frames) {
  const Vec2 point = OnScreen::TapPointOf(OnScreen::FindControl(spot));
  player.FingerDown(point);  // takes the first frame
  player.world.Steps(frames - 1);
  player.FingerUp(point);
}

TEST(HiddenSwitchesTest, OnlyALongPressReveals) {
  Player player;
  player.SignIn();
  const struct {
    const char* spot;
    int shortest;
    std::vector<const char*> revealed;
  } cases[] = {{"left/hiddenOption", 60, {"right/remote", "right/log", "right/record"}},
               {"panel/hiddenReset", 90, {"reset/popup"}}};
  for (const auto& each : cases) {
    for (const int frames : {1, 40, 40, each.shortest - 1}) {
      Press(player, each.spot, frames);
      for (const char* object : each.revealed) EXPECT_FALSE(player.Sees(object)) << frames << " frames: " << object;
    }
    Press(player, each.spot, each.shortest);
    for (const char* object : each.revealed) EXPECT_TRUE(player.Sees(object)) << object;
  }
}

TEST(HiddenSwitchesTest, TheBoxesRuleTheLog) {
  Player player;
  player.SignIn();
  player.Hold("left/hiddenOption", 3);
  UtilLog::SetLogOpen(false);
  player.Tap("Log requests");
  EXPECT_TRUE(UtilLog::isLogOpen());
  player.Tap("Show the log");
  EXPECT_TRUE(UtilLog::isLogView());
  player.Tap("Show the log");
  EXPECT_FALSE(UtilLog::isLogView());
}

TEST(HiddenSwitchesTest, AResetForgetsTheAccountsAndStartsAnew) {
  Player player;
  player.SignIn();
  player.Hold("panel/hiddenReset", 4);
  player.Tap("Cancel");
  EXPECT_FALSE(player.Sees("reset/popup"));
  EXPECT_TRUE(UserAccCacheMngr::GetInstance().GetCurrUser());

  LoginFormal::GetInstance()->Owner()->SendMessage("ShowResetConfirm");  // as an event does
  player.Tap("Forget them");
  EXPECT_FALSE(UserAccCacheMngr::GetInstance().GetCurrUser());
  player.WaitFor("gameNotice");
  player.Tap("Continue");
  EXPECT_TRUE(player.Sees("Play as guest"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
