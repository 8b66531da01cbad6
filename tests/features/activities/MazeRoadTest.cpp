// From the main screen into the festival's maze, through a battle, and on to the next floor.
#include <gtest/gtest.h>

#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/activities/rule1/ActivityGameModeOne.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"
#include "features/activities/settlement/ActivitySettlement.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/player/ObservablePlayer.h"
#include "support/Road.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/teams/BattleEndings.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

TEST(MazeRoadTest, ALevelIsWonAndTheNextFloorOpens) {
  Player player;
  player.EnterLobby();
  player.Wait(1);
  player.Tap("Festival");
  player.Tap("Dreaming Maze");
  player.Tap("AGMO_NustrumItem#2");
  engine::FindFirst<ActivityGameModeOne>()->multModeSlider->SetCurrentRate(2);
  EXPECT_TRUE(player.WaitFor("20")) << "twice the stamina";
  const int stamina = CurrentPlayer().ActivityStamina();
  player.Tap("Fight!");
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  BattleEndings::Win(player);
  player.Tap("Tap to go on");
  player.WaitFor("Continue");

  const Ref<AP1_SettlementPanel> result = engine::FindFirst<AP1_SettlementPanel>();
  ASSERT_TRUE(result);
  EXPECT_TRUE(player.Sees("Floor") && player.Sees("5,000"));
  EXPECT_TRUE(player.Sees("-40")) << "two attributes are raised by one";
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), stamina - 20);
  player.Tap("Continue");

  player.WaitFor("Potion", 20);
  player.Wait(1);
  const auto& levels = CurrentUser().getActivityPlay().ActivityData()->CurrentFloorLevels();
  EXPECT_TRUE(levels.at(1).Passed && levels.at(1).GetReward);
  player.Tap("Next floor");
  player.Tap("yes");
  player.Wait(2);
  EXPECT_EQ(engine::FindFirst<ActivityGameModeOne>()->currentLayer, 2);
}

}  // namespace
}  // namespace Tolvane
