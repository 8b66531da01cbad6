#include "ui/framework/ScreenTools.h"

#include <gmock/gmock.h>

#include "core/GlobalEnum.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "proto/loot_info.pb.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::ScreenTools {
namespace {

using Mirel::View::UIFrame::UISceneManager;

class ScreenToolsTest : public testing::Test {
 protected:
  ScreenToolsTest() { player.EnterLobby(); }

  Player player;
};

TEST_F(ScreenToolsTest, AnAnswerMayAskTheNextQuestion) {
  int asked = 0;
  Ask("First", Fill("{1} or {0}?", 5, "none"), [&] { Ask("Second", "Sure?", [&] { ++asked; }); });
  EXPECT_TRUE(player.Sees("none or 5?"));
  player.Tap("yes");
  player.WaitFor("Sure?");
  player.Tap("yes");
  EXPECT_EQ(asked, 1);
}

TEST_F(ScreenToolsTest, TheWayBackLeadsToTheScreenBeforeOrToAnother) {
  const UISceneManager& screens = UISceneManager::getInstance();
  GoTo(UISceneID::PACKAGE_SCENE);
  player.Wait(1);
  GoTo(UISceneID::LEVEL_SCENE, nullptr, StateOf(UISceneID::SHOP_SCENE));
  player.Wait(1);
  for (UISceneID screen : {UISceneID::SHOP_SCENE, UISceneID::MAIN_SCENE_NEW}) {
    player.Back();
    player.Wait(1);
    EXPECT_EQ(screens.GetCurrentUISceneState()->SceneID, screen);
  }
}

TEST_F(ScreenToolsTest, ARewardIsThePlayersAndIsShownUnlessItIsEmpty) {
  int closed = 0;
  TakeReward({}, [&] { ++closed; });
  EXPECT_EQ(closed, 1);

  const int64_t gold = CurrentPlayer().Gold();
  LootObjects reward;
  lootmod::LootObject& loot = *reward.Add();
  loot.set_type(static_cast<int>(GlobalEnum::ResType::Gold));
  loot.set_value(345);
  TakeReward(reward, [&] { ++closed; });
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 345);
  player.WaitFor("x345");
  player.Back();
  player.WaitUntil([&] { return closed == 2; }, "the pop-up to close");
}

}  // namespace
}  // namespace Tolvane::ScreenTools
