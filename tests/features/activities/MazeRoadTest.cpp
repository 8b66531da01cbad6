// From the main screen into the festival's maze, through a battle, and on to the next floor.
#include <gtest/gtest.h>

#include "battle/results/BattleEndings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/activities/rule1/ActivityGameModeOne.h"
#include "features/activities/settlement/ActivitySettlement.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/player/ObservablePlayer.h"
#include "proto/extra_info.pb.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

struct Clock : Mirel::Playmode::BasicPlayMode {
  static constexpr auto kTimeLeft = &Clock::questRemainningTime;
};

TEST(MazeRoadTest, ALevelIsWonAndTheNextFloorOpens) {
  Player player;
  player.EnterLobby();
  player.Wait(1);
  player.Tap("Festival");
  player.Tap("Dreaming Maze");
  player.Tap("AGMO_NustrumItem#2");
  player.Drag("gears/slider", {-80, 0});  // from the middle to the second gear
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

  // The same on the third floor, with 30 seconds left and other attributes and another level of the player
  auto& play = CurrentUser().getActivityPlay();
  auto& attributes = play.ActivityAttribute()->AttributeLevel;
  const auto floor = play.ActivityData();
  const auto trained = std::exchange(attributes, {2, 0, 1});
  const int level = CurrentPlayer().Level();
  play.SetActivityData(Mirel::Data::Entity::ActivityPlayModeData::FromR1DataExtra(
      MessageOf<actionmod::R1DataExtra>("Floor: 3 Levels { LevelID: 50701 }")));
  CurrentPlayer().SetLevel(40);
  dynamic_cast<Mirel::Playmode::BasicPlayMode&>(*Mirel::Playmode::PlayModeMngr::CurrentMode()).*Clock::kTimeLeft = 30;
  result->OpenPanel(nullptr);
  EXPECT_EQ(result->scoreLabel->Text(), "16,490 ");
  play.SetActivityData(floor);
  attributes = trained;
  CurrentPlayer().SetLevel(level);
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
