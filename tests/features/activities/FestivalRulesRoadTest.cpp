// From the main screen through a battle of each of the festival's other rules, and what it brings.
#include <gtest/gtest.h>

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/RewardingActivityPlayMode.h"
#include "battle/results/BattleEndings.h"
#include "core/GUtilUpdate.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"
#include "features/activities/rule3/AGP_Cells.h"
#include "features/activities/rule3/ActivityGamePanel.h"
#include "features/activities/settlement/ActivityAwards.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "model/player/ObservablePlayer.h"
#include "offline/OfflineBooks.h"
#include "proto/extra_info.pb.h"
#include "support/FestivalRules.h"
#include "support/Road.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using namespace FestivalRules;
using namespace Mirel::View::Panel;

class FestivalRulesRoadTest : public testing::Test {
 protected:
  FestivalRulesRoadTest() {
    player.EnterLobby();
    player.Wait(1);
  }

  // From the level's screen back to the rule's.
  void WinBattle(const char* then = "A New Blessing") {
    Road::OpenTeam(player);
    Road::PickTeam(player);
    Road::StartFight(player);
    BattleEndings::Win(player);
    player.Tap("Tap to go on");
    player.Tap("Continue");
    player.WaitFor(then, 20);
    player.Wait(1);
  }

  // Two taps send one copy to the buff's place and call back once.
  void TakeBlessing(Ref<SceneObject> place) {
    const auto pop = engine::FindFirst<ActivityAwardPanel>();
    ASSERT_TRUE(pop);
    int closed = 0;
    pop->OnCloseCallback = [&closed, then = pop->OnCloseCallback] {
      ++closed;
      then();
    };
    const Ref<SceneObject> layer = pop->effectPanel;
    for (int tap = 0; tap < 2; ++tap) pop->closeButton->onClick.Execute();  // a step of the player would outlast it
    ASSERT_EQ(layer->ChildCount(), 1);
    const Ref<SceneObject> copy = layer->Child(0);
    const float wholeWay = glm::distance(copy->Position(), place->Position());
    player.Wait(0.3f);
    EXPECT_LT(glm::distance(copy->Position(), place->Position()), wholeWay / 2);
    player.Wait(1);
    EXPECT_FALSE(copy);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(player.Sees("A New Blessing"));
  }

  Player player;
};

TEST_F(FestivalRulesRoadTest, APathOfTheShrineGivesItsBlessingAndTheKeeperTheNextFloor) {
  Open(player, kShrine);
  engine::FindFirst<ActivityGamePanel>()->multModeSlider->SetCurrentRate(2);
  player.Tap("side2");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("20")) << "the level's screen asks for twice the stamina";
  const int stamina = CurrentPlayer().ActivityStamina();
  WinBattle();
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), stamina - 20);

  const auto& own = ActivityGamePanel::current->hardLevel->buffIconContainer->Children();
  TakeBlessing(own.at(1)->Owner());
  EXPECT_EQ(own.at(1)->DataAs<BuffIconData>()->count, 1);

  CurrentPlayer().SetActivityStamina(10);
  player.Tap("main/fight");
  WinBattle("The Fox Shrine");
  EXPECT_EQ(ActivityGamePanel::current->currentLayer, 2) << "the keeper is beaten";
}

TEST_F(FestivalRulesRoadTest, AFloorOfTheTowerIsWon) {
  Open(player, kTower);
  player.Tap("Fight");
  EXPECT_TRUE(player.WaitFor("Choose team"));
  EXPECT_EQ(SelectLevelDetail::current->taskName->Text(), "The Lantern Tower");
  WinBattle();
  const auto screen = engine::FindFirst<ActivityGameModeFourPanel>();
  TakeBlessing(screen->clearLevelAward->Children().at(2)->Owner());
  EXPECT_EQ(screen->layerProgress, 4);
  EXPECT_EQ(screen->levels->GetSelect<AGMF_LevelIcon>()->data->layer, 4);
}

TEST_F(FestivalRulesRoadTest, AFloorOfTheKeyTowerIsWon) {
  Open(player, kKeyTower);
  player.Tap("Climb");
  player.Tap("AP5_SelectAwardBuff#3");
  player.Tap("Fight");
  EXPECT_TRUE(player.WaitFor("Choose team"));
  EXPECT_EQ(SelectLevelDetail::current->taskName->Text(), "The Tower of Keys");
  WinBattle();
  const auto tower = engine::FindFirst<AP5_LowerTowerPanel>();
  TakeBlessing(tower->clearLevelAward->Children().at(2)->Owner());
  EXPECT_EQ(tower->layerProgress, 4);
  EXPECT_EQ(tower->selectBuffDescLabel->Text().substr(0, 10), "Warm Heart") << "the choice stays";
}

// The program ends when the server knows of the win, but nobody has asked for the reward yet.
TEST(MissedRewardTest, WhatAWonFightHasEarnedComesAfterTheNextStart) {
  struct Case {
    Rule rule;
    const char* reply;  // which tells at the next start how far the player is
    std::vector<const char*> wayIntoFight;
  };
  const Case cases[] = {{kMaze, "GetRule1Data", {"AGMO_NustrumItem#2", "Fight!"}},
                        {kShrine, "GetRule3Data", {"main/fight"}},
                        {kTower, "GetRule4Data", {"Fight"}},
                        {kKeyTower, "GetRule5Data", {"Climb", "Fight"}}};
  for (const auto& [rule, reply, way] : cases) {
    SCOPED_TRACE(reply);
    std::string known;
    {
      Player player;
      player.EnterLobby();
      player.Wait(1);
      Open(player, rule);
      for (const char* button : way) player.Tap(button);
      Road::OpenTeam(player);
      Road::PickTeam(player);
      Road::StartFight(player);
      const actionmod::ExtraInfo& games = Mirel::Data::NetIO::OfflineGames();
      const auto remember = [&, rule = rule] {
        if (!known.empty() || Mirel::Data::Entity::APInfoHelper::CanGetAPReward(1) != "0") return;
        known = rule == kMaze     ? games.r1data().SerializeAsString()
                : rule == kShrine ? games.r3data().SerializeAsString()
                : rule == kTower  ? games.r4data().SerializeAsString()
                                  : games.r5data().SerializeAsString();
      };
      GUtilUpdate::addUpdateDelat(remember, 0.05f, true);
      BattleEndings::Win(player);
    }
    Player player({.replies = {{reply, known}}});
    player.EnterLobby();
    player.Wait(1);
    const int64_t gold = CurrentPlayer().Gold();
    Open(player, rule);
    player.Tap("Collect");
    EXPECT_GT(CurrentPlayer().Gold(), gold);
  }
}

}  // namespace
}  // namespace Tolvane
