#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/activities/rule1/AGMO_DetailPanel.h"
#include "features/activities/rule1/AGP_ResetPanel.h"
#include "features/activities/rule1/ActivityGameModeOne.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/extra_info.pb.h"
#include "support/Player.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Mirel::Data::Entity::ActivityPlayModeData;

class MazeTest : public testing::Test {
 protected:
  static constexpr int kTokens = 3051;

  MazeTest() {
    player.EnterLobby();
    player.Wait(1);
    player.Tap("Festival");
    player.Tap("Dreaming Maze");
    player.Wait(1);
  }

  static ActivityGameModeOne& Maze() { return *engine::FindFirst<ActivityGameModeOne>().Get(); }
  static AGMO_DetailPanel& Training() { return *engine::FindFirst<AGMO_DetailPanel>().Get(); }
  static void SetFloor(const std::string& data) {
    CurrentUser().getActivityPlay().SetActivityData(
        ActivityPlayModeData::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>(data)));
  }
  static bool IsEnabled(const Ref<ButtonEx>& button) { return button->GetState() != engine::Button::Disabled; }
  static AGMO_PropAddItem& Attribute(int at) {
    return *Training().propAdds->Children().at(at).As<AGMO_PropAddItem>().Get();
  }

  Player player;
};

TEST_F(MazeTest, TheChoiceIsRememberedOnItsFloor) {
  EXPECT_EQ(Maze().selectLevel->levelItemData->index, 2) << "the first is done";
  EXPECT_FALSE(Maze().selectNustrum) << "the first is used";
  EXPECT_FALSE(IsEnabled(Maze().fightingButton));
  player.Tap("AGMO_LevelItem#4");
  player.Tap("AGMO_NustrumItem#3");
  EXPECT_TRUE(IsEnabled(Maze().fightingButton));
  player.Back();
  player.Tap("Dreaming Maze");
  player.Wait(1);
  EXPECT_EQ(Maze().selectLevel->levelItemData->index, 4);
  EXPECT_EQ(Maze().selectNustrum->id, 6103);

  SetFloor("Floor: 2 MaxFloor: 2 Buffs: 6103 Levels { LevelID: 50701 } Levels { LevelID: 9 }");
  Maze().UpdatePanel();
  EXPECT_EQ(Maze().selectLevel->levelItemData->index, 1) << "another floor";
  EXPECT_EQ(Maze().selectNustrum->id, 6103);
}

TEST_F(MazeTest, ALongFloorOpensWhereThePlayerGoesOn) {
  std::string floor = "Floor: 1 MaxFloor: 1 Buffs: 6103";
  for (int level = 50701; level <= 50707; ++level) {
    floor += fmt::format(" Levels {{ LevelID: {} RewardDone: true }}", level);
    if (level < 50706) floor += fmt::format(" Finished {{ key: {} value: 6101 }}", level);
  }
  SetFloor(floor);
  player.Back();
  player.Tap("Dreaming Maze");
  player.Wait(1);
  EXPECT_EQ(Maze().selectLevel->levelItemData->index, 6);
  player.Tap("AGMO_LevelItem#7");
  player.Wait(1);
  EXPECT_EQ(Maze().selectLevel->levelItemData->index, 7);
  EXPECT_TRUE(player.Sees("doors/bar")) << "there are more than fit";
  player.Tap("AGMO_LevelItem#6");  // the list has stayed where it was
}

TEST_F(MazeTest, TheListsStandStillWhileOthersAreChosen) {
  std::string floor = "Floor: 2 MaxFloor: 2";
  for (int level = 50701; level <= 50710; ++level) floor += fmt::format(" Levels {{ LevelID: {} }} Buffs: 6101", level);
  SetFloor(floor);
  Maze().UpdatePanel();
  const auto places = [] {
    return std::pair(Maze().levels->Children()[0]->Owner()->Position(),
                     Maze().nostrums->Children()[0]->Owner()->Position());
  };
  const auto begin = places();
  for (const char* cell : {"AGMO_LevelItem#2", "AGMO_NustrumItem#2", "AGMO_LevelItem#3", "AGMO_NustrumItem#3"}) {
    player.Tap(cell);
    EXPECT_EQ(places(), begin) << cell << ": the halo of the first has gone";
  }
}

TEST_F(MazeTest, ThePotionsOfTheNextFloorAreInView) {
  std::string floor = "Floor: 1 MaxFloor: 1 Levels { LevelID: 50701 }";
  for (int i = 0; i < 16; ++i) floor += " Buffs: 6101";
  SetFloor(floor);
  Maze().UpdatePanel();
  player.Wait(0.1f);
  player.Drag("AGMO_NustrumItem#6", {-400, 0});
  SetFloor("Floor: 2 MaxFloor: 2 Buffs: 6101 Levels { LevelID: 50701 }");
  Maze().UpdatePanel();
  player.Wait(0.1f);
  EXPECT_TRUE(player.Touch("AGMO_NustrumItem"));
}

TEST_F(MazeTest, StakesRaiseThePriceAndTheReward) {
  EXPECT_EQ(Maze().needCurrencyLabel->Text(), "10") << "also before the slider has moved";
  Maze().multModeSlider->SetCurrentRate(3);
  EXPECT_EQ(Maze().needCurrencyLabel->Text(), "30");
  EXPECT_TRUE(player.Sees("Enemy strength 115%"));
  EXPECT_TRUE(player.Sees("3.6 times the reward"));
  SetFloor("Floor: 1 MaxFloor: 1 Levels { LevelID: 50701 } Finished { key: 50701 value: 6101 }");
  Maze().UpdatePanel();
  Maze().OnSliderChange(*Maze().multModeSlider);
  EXPECT_EQ(Maze().currencyMultLabel->Text(), "") << "every level is won";
  EXPECT_FALSE(IsEnabled(Maze().fightingButton));
}

TEST_F(MazeTest, AFloorToGoBackToIsChosenBySliderAndButtons) {
  SetFloor("Floor: 3 MaxFloor: 5 resetCost: 20 Levels { LevelID: 50701 }");
  Maze().UpdatePanel();
  player.Tap("Reset");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Choose the floor that you want to start again from."));
  AGP_ResetPanel& dialog = *engine::FindFirst<AGP_ResetPanel>().Get();
  EXPECT_EQ(dialog.selectLayer, 3);
  player.Tap("choice/plus");
  player.Tap("choice/plus");
  EXPECT_EQ(dialog.selectLayer, 5);
  EXPECT_FALSE(IsEnabled(dialog.nextButton));
  player.Drag("choice/slider", {-400, 0});
  EXPECT_EQ(dialog.selectLayer, 1);
  EXPECT_FALSE(IsEnabled(dialog.prevButton));
  EXPECT_TRUE(player.Sees("It costs"));

  const int tokens = CurrentUser().GetPackage().GetItemNum(kTokens);
  player.Tap("Go back");
  player.Wait(2);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kTokens), tokens - 20);
  EXPECT_EQ(Maze().currentLayer, 1);
  player.Back();
  EXPECT_TRUE(player.WaitFor("Night of a Thousand Lanterns"));
}

// The dialog stays, with its slider where it was.
TEST_F(MazeTest, TheFloorToGoBackToIsThePresentOneAlsoWhenTheHighestHasChanged) {
  for (const int floor : {2, 7}) {
    SetFloor(fmt::format("Floor: {} MaxFloor: {} freeCount: 1 Levels {{ LevelID: 50701 }}", floor, floor + 1));
    Maze().UpdatePanel();
    player.Tap("Reset");
    player.Wait(1);
    EXPECT_EQ(engine::FindFirst<AGP_ResetPanel>()->selectLayer, floor);
    player.Back();
  }
}

TEST_F(MazeTest, AttributesAreConsideredAndSaved) {
  player.Tap("Train");
  player.Wait(1);
  auto& bag = CurrentUser().GetPackage();
  bag.ChangeItemCount(kTokens, 55 - bag.GetItemNum(kTokens));
  Training().UpdatePanel();  // 1 point and 55 tokens
  player.Tap("AGMO_PropAddItem/add#3");
  EXPECT_EQ(Training().pointLabel->Text() + " " + Training().tokenLabel->Text(), "0 55") << "a point is worth 10";
  player.Tap("AGMO_PropAddItem/add#3");
  EXPECT_EQ(Training().pointLabel->Text() + " " + Training().tokenLabel->Text(), "0 35");
  Training().OnPropItemAdd(&Attribute(2), 100);
  player.Wait(0.5f);
  EXPECT_EQ(Training().tokenLabel->Text(), "5") << "a long press stops in time";
  EXPECT_FALSE(IsEnabled(Attribute(2).addButton));
  Training().OnPropItemReduce(&Attribute(2), 100);
  player.Wait(0.5f);
  EXPECT_TRUE(Training().IsSavePoint());

  player.Tap("AGMO_PropAddItem/add#1");
  player.Back();
  player.Tap("no");
  EXPECT_FALSE(Training().IsSavePoint());
  player.Tap("Save");
  player.Wait(1);
  EXPECT_EQ(bag.GetItemNum(kTokens), 45);
  EXPECT_TRUE(Training().IsSavePoint());
  player.Back();
  EXPECT_TRUE(player.WaitFor("The Dreaming Maze"));
}

TEST_F(MazeTest, WhatTheTrainingCostsIsWhatLeavesTheBag) {
  player.Tap("Train");
  player.Wait(1);
  auto& bag = CurrentUser().GetPackage();
  auto& price = const_cast<TypeCsvConstant&>(*GameTables().GetConstant("ACTIVITY_GAMES_ATTR_POINT_PRICE"));
  for (const int pointPrice : {1, 100}) {
    SCOPED_TRACE(pointPrice);
    price.value3 = pointPrice;
    bag.ChangeItemCount(kTokens, 115 - bag.GetItemNum(kTokens));
    CurrentUser().getActivityPlay().ActivityAttribute()->AttributePointNow = 3;
    Training().OpenPanel(nullptr);
    Training().OnPropItemAdd(&Attribute(1), 100);  // a long press
    player.Wait(0.5f);
    const int64_t cost = Training().needTokenCount, points = Training().needPointCount;
    EXPECT_GT(cost + points, 0);
    EXPECT_LE(Training().needCurrencyTotal, 115 + 3 * pointPrice);
    EXPECT_LE(points, 3);
    EXPECT_EQ(Training().tokenLabel->Text(), std::to_string(115 - cost));
    player.Tap("Save");
    player.Wait(1);
    EXPECT_EQ(bag.GetItemNum(kTokens), 115 - cost);
  }
}

TEST_F(MazeTest, NothingIsTrainedOnceTheFestivalIsOver) {
  player.Tap("Train");
  player.Wait(1);
  player.Tap("AGMO_PropAddItem/add#3");
  CurrentUser().getActivityPlay().SetActOpen(false);  // as the client's own clock does
  player.Tap("Save");
  EXPECT_TRUE(player.WaitFor("The event is closed."));
  EXPECT_FALSE(Training().IsSavePoint()) << "nothing was sent";
  player.Wait(2.5f);
  CurrentUser().getActivityPlay().SetActivityAttribute(nullptr);
  for (const char* button : {"AGMO_PropAddItem/add#1", "Save"}) {
    player.Tap(button);
    EXPECT_TRUE(player.WaitFor("The event is closed."));
    player.Wait(2.5f);
  }
  Training().UpdatePanel();
  EXPECT_EQ(Attribute(2).levelLabel->Text(), "Lv.0");
  EXPECT_EQ(Training().pointLabel->Text(), "0");
  player.Tap("Start afresh");
  EXPECT_TRUE(player.WaitFor("The event is closed."));
}

// The program ended between their wins and the rewards.
TEST(MazeRewardTest, EachLevelGivesWhatWasMissed) {
  const auto floor = MessageOf<actionmod::R1DataExtra>(
      "Floor: 1 MaxFloor: 1 Buffs: [6101, 6102, 6103] Levels { LevelID: 50701 } Levels { LevelID: 50702 } "
      "Levels { LevelID: 50703 } Finished { key: 50701 value: 6101 } Finished { key: 50702 value: 6102 }");
  Player player({.replies = {{"GetRule1Data", floor.SerializeAsString()}}});
  player.EnterLobby();
  player.Wait(1);
  player.Tap("Festival");
  player.Tap("Dreaming Maze");
  const auto left = [] {
    return std::ranges::count(CurrentUser().getActivityPlay().ActivityData()->CurrentFloorLevels(), false,
                              &Mirel::Data::Entity::ActivityPlayModeLevelInfo::GetReward);
  };
  player.Tap("Collect");
  EXPECT_EQ(left(), 2);
  player.Tap("Collect");
  EXPECT_EQ(left(), 1) << "which is still to be fought";
}

// Those who work on the templates see a full floor, and train without a server.
TEST_F(MazeTest, TemplatesCanBeTriedWithSamples) {
  Maze().isDebug = true;
  Maze().UpdatePanel();
  EXPECT_EQ(Maze().levels->Children().size() + Maze().nostrums->Children().size(), 11u);
  player.Tap("AGMO_LevelItem#5");
  player.Tap("AGMO_NustrumItem#6");
  EXPECT_TRUE(IsEnabled(Maze().fightingButton));
  player.Tap("Train");
  player.Wait(1);

  Training().isDebug = true;
  Training().tokenCount = 15;
  Training().pointCount = 1;
  const int tokens = CurrentUser().GetPackage().GetItemNum(kTokens);
  Training().OpenPanel(nullptr);
  player.Tap("AGMO_PropAddItem/add#5");
  player.Tap("Save");
  player.Wait(1);
  EXPECT_EQ(Attribute(4).levelLabel->Text(), "Lv.2");
  EXPECT_TRUE(Training().IsSavePoint());
  EXPECT_EQ(Training().pointLabel->Text() + " " + Training().tokenLabel->Text(), "0 5");
  player.Tap("Start afresh");
  player.Wait(0.5f);
  EXPECT_EQ(Attribute(4).levelLabel->Text(), "Lv.1");
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kTokens), tokens);
}

}  // namespace
}  // namespace Tolvane
