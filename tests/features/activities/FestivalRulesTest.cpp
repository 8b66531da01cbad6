#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/ManagerOfflineIO.h"
#include "engine/files/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/activities/rule3/AGP_Cells.h"
#include "features/activities/rule3/ActivityGamePanel.h"
#include "features/activities/towers/AGMF_Dialogs.h"
#include "features/activities/towers/AP5_ExchangePanel.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "features/activities/towers/ActivityRule5Panel.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "net/requests/TimeRequests.h"
#include "proto/activity_play.pb.h"
#include "support/Census.h"
#include "support/FestivalRules.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using namespace FestivalRules;
using namespace Mirel::View::Panel;
using Data = Mirel::Data::Entity::ActivityPlayModeData;

class FestivalRulesTest : public testing::Test {
 protected:
  FestivalRulesTest() {
    player.EnterLobby();
    player.Wait(1);
  }

  static Mirel::Data::Entity::ActivityPlay& Record() { return CurrentUser().getActivityPlay(); }
  static Mirel::Data::Entity::Package& Bag() { return CurrentUser().GetPackage(); }
  static ActivityGameModeFourPanel& Tower() { return *engine::FindFirst<ActivityGameModeFourPanel>().Get(); }
  static ActivityRule5Panel& Towers() { return *engine::FindFirst<ActivityRule5Panel>().Get(); }
  static std::string StoredTower() { return engine::Settings::GetText("AP5TowerType7000001"); }

  Player player;
};

// The answer may bring other floors.
TEST_F(FestivalRulesTest, NoLevelIsEnteredWhileAnAnswerIsToCome) {
  const auto tryToFight = [&](const char* level) {
    Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
        std::make_shared<Mirel::Data::NetIO::GetServerTime>());
    EXPECT_TRUE(player.Touch(level));
    player.Wait(2);
    EXPECT_FALSE(player.Sees("Choose team")) << level;
    Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
    player.Wait(1);
  };
  player.Tap("Festival");
  player.Tap("Dreaming Maze");
  player.Tap("AGMO_NustrumItem#2");
  tryToFight("Fight!");
  Open(player, kShrine);
  tryToFight("side2");
  Open(player, kTower);
  tryToFight("Fight");
  Open(player, kKeyTower);
  player.Tap("Climb");
  tryToFight("Fight");
}

TEST_F(FestivalRulesTest, AGameThatAnotherOneHasFollowedIsClosed) {
  Open(player, kShrine);
  Begin(player, kTower);
  for (const char* button : {"side2", "main/fight", "Reset"}) {
    player.Tap(button);
    EXPECT_TRUE(player.WaitFor("The event is closed.")) << button;
    player.Wait(2.5f);
  }
  player.Back();
  player.Tap("Lantern Tower");
  player.Wait(1.5f);
  player.Tap("Fight");
  EXPECT_TRUE(player.WaitFor("Choose team"));
}

// Rule 3

TEST_F(FestivalRulesTest, TheShrineShowsAsManyPathsAsTheFloorHas) {
  Open(player, kShrine);
  const ActivityGamePanel& shrine = *ActivityGamePanel::current.Get();
  EXPECT_EQ(shrine.generalLevels.size(), 4u);
  EXPECT_EQ(shrine.hardLevel->DataAs<AGP_HardLevelData>()->index, 5);
  player.Tap("badges");
  EXPECT_TRUE(player.WaitFor("Each badge brings more lamps from fights."));
  player.Back();
  player.Tap("Reset");
  player.Tap("Go back");
  player.Wait(2);
  EXPECT_EQ(shrine.currentLayer, 1);

  const auto show = [&](const std::string& levels) {
    Record().SetActivityData(Data::FromRule3Data(MessageOf<apmod::R3Data>("Floor: 2 MaxFloor: 2 " + levels)));
    ActivityGamePanel::current->UpdatePanel();
  };
  const std::string path = "Levels { LowLevel: true LevelID: 50731 LevelBuff: 6111 WinCount: 2 } ",
                    main = "Levels { LevelID: 50735 LevelBuff: 6121 } ";
  show(path + main + path + main);
  EXPECT_EQ(shrine.generalLevels.size(), 2u);
  EXPECT_FALSE(ScreenTools::IsShown(ScreenTools::Child(shrine.Owner(), "sides/view/grid/side3")));
  EXPECT_EQ(shrine.hardLevel->DataAs<AGP_HardLevelData>()->index, 4) << "the last one counts";
  show("");
  EXPECT_TRUE(shrine.generalLevels.empty());
  std::string paths;
  for (int i = 0; i < 8; ++i) paths += path;
  player.Expect("more than there are places");
  show(paths + path);
  EXPECT_EQ(shrine.generalLevels.size(), 8u);
  show(paths);
  player.Drag("side7", {-300, 0});  // beside the eighth, though the floor before had none
  show(path + main);
  player.Wait(0.1f);
  EXPECT_TRUE(player.Touch("side1")) << "what is left has come into view";
  EXPECT_TRUE(player.WaitFor("Choose team"));
}

// Rule 4

// "Floor 1: won, fight again"
std::string TextOf(const AGMF_LevelIcon& floor) {
  const std::string state = floor.stateIcon->SpriteName();
  return floor.nameLabel->Text() + ": " +
         (state == AGMF_LevelIcon::NORMAL_STATE ? "won"
          : state == AGMF_LevelIcon::LAST_STATE ? "last"
                                                : "open") +
         (ScreenTools::IsShown(floor.lockIcon) ? ", locked" : "") + ", " + floor.fightingLabel->Text();
}

TEST_F(FestivalRulesTest, OfTenFloorsWithProgressThreeTwoAreWonAndTheThirdIsNext) {
  Open(player, kTower);
  const auto text = [&](int layer) { return TextOf(*Tower().levels->Find(layer).Get()); };
  EXPECT_EQ(text(1), "Floor 1 : won, Fight again");
  EXPECT_EQ(text(2), "Floor 2 : won, Fight again");
  EXPECT_EQ(text(3), "Floor 3 : open, Fight");
  for (int layer = 4; layer < 10; ++layer) EXPECT_EQ(text(layer), fmt::format("Floor {} : open, locked, Fight", layer));
  EXPECT_EQ(text(10), "Top Floor: last, locked, Fight");

  EXPECT_EQ(Tower().levelNameLabel->Text(), "Glass Loft") << "the third is in the middle";
  Tower().levels->Center(8);
  player.Wait(1);
  EXPECT_EQ(Tower().levelNameLabel->Text(), "Mirror Deck");
  EXPECT_FALSE(ScreenTools::IsShown(Tower().levels->Find(3)->fightingButton));
  player.Tap("Fight");
  EXPECT_TRUE(player.Sees("You have not reached this floor yet."));
  Tower().levels->Center(1);
  player.Wait(1);
  player.Tap("ActivityGameModeFour/gift");
  player.Wait(1);
  EXPECT_EQ(Tower().levels->GetSelect<AGMF_LevelIcon>()->data->layer, 5);
}

TEST_F(FestivalRulesTest, ANewTowerIsPaidWithStamina) {
  Open(player, kTower);
  CurrentPlayer().SetActivityStamina(19);
  player.Tap("New tower");
  player.Tap("Begin");
  EXPECT_TRUE(player.WaitFor("You do not have enough festival stamina."));
  EXPECT_EQ(Tower().layerProgress, 3);

  CurrentPlayer().SetActivityStamina(25);
  player.Wait(3);
  player.Tap("New tower");
  player.Tap("Begin");
  player.Wait(2);
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), 5);
  EXPECT_EQ(Tower().layerProgress, 1);
  EXPECT_EQ(Tower().levels->GetSelect<AGMF_LevelIcon>()->data->layer, 1) << "where the player stands now";
  EXPECT_TRUE(player.Sees("Tower of Embers"));
}

TEST_F(FestivalRulesTest, AProfitIsClaimedOnceHoweverOftenTheTowerIsDrawn) {
  Open(player, kTower);
  const int64_t gold = CurrentPlayer().Gold();
  Record().ActivityData()->Rule4Data->CurProfit = 10;
  for (int i = 0; i < 3; ++i) Tower().UpdatePanel();
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 230) << "this tower adds 15%";
}

TEST_F(FestivalRulesTest, ATowerOfAnUnknownKindHasNoBuffs) {
  Open(player, kTower);
  player.Expect("ActivityGameData");
  Record().SetActivityData(Data::FromRule4Data(MessageOf<apmod::R4Data>("RoundType: 11 Floor: 1")));
  Tower().UpdatePanel();
  EXPECT_TRUE(Tower().clearLevelAward->Children().empty());
  EXPECT_TRUE(Tower().levels->Children().empty());
  EXPECT_EQ(Tower().towerKindNameLabel->Text(), "");
  Record().SetActivityData(nullptr);  // the activity has ended
  Tower().UpdatePanel();
}

// Rule 5

TEST_F(FestivalRulesTest, TheTowerThatWasShownLastOpensAgain) {
  Open(player, kKeyTower);
  EXPECT_EQ(StoredTower(), "") << "until a tower is chosen";
  player.Tap("entrance/hard");
  player.Tap("Climb");
  EXPECT_TRUE(player.WaitFor("The hard tower has not opened yet."));
  const auto& towers = Record().ActivityData()->Rule5Data;
  towers->UpperUnlock = true;
  player.Tap("Climb");
  player.Wait(1);
  EXPECT_EQ(Towers().lowerTower->towerType, AP5TowerType::HardLower);

  const auto reopen = [&] {
    player.Back();
    player.Tap("Tower of Keys");
    player.Wait(1);
    return StoredTower();
  };
  EXPECT_EQ(reopen(), "HardLower");
  EXPECT_FALSE(ScreenTools::IsShown(Towers().entrancePanel));

  towers->R5DataUpper.FinalUnlock = true;
  Towers().ShowTowerPanel(AP5TowerType::HardUpper);
  EXPECT_EQ(reopen(), "HardUpper");
  player.Tap("bottomLeft/mode");
  EXPECT_EQ(StoredTower(), "NormalLower");
  player.Wait(1);
  player.Tap("bottomLeft/mode");
  EXPECT_EQ(StoredTower(), "HardUpper") << "each difficulty remembers its tower";
  towers->R5DataUpper.FinalUnlock = false;
  EXPECT_EQ(reopen(), "HardLower") << "the summit has closed";
  EXPECT_TRUE(Towers().lowerTower->Owner()->ActiveSelf());
  EXPECT_FALSE(Towers().upperTower->Owner()->ActiveSelf());
}

// The program ended between two wins and their rewards: one with the key of its tower, and one that closed a summit.
TEST_F(FestivalRulesTest, TheTowersOfKeysGiveWhatWasMissed) {
  ManagerOfflineIO::Answer(
      "Tolvane.Mirel.Data.NetIO.GetRule5Data",
      MessageOf<apmod::R5Data>("R5DataLower { CommonRound { Instances: [50711, 50712, 50713] Floor: 3 RoundType: 2 "
                               "ExtraLootLayer: 2 CurProfit: 10 RandomBuffs: 6115 RandomBuffLayers: 0 } } "
                               "R5DataUpper { FinalRound { Instances: 50718 Floor: 2 RoundType: 4 CurProfit: 10 } }")
          .SerializeAsString());
  const int64_t gold = CurrentPlayer().Gold();
  const int keys = Bag().GetItemNum(3062);
  engine::Settings::SetText("AP5TowerType7000001", "NormalLower");
  Open(player, kKeyTower);
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 400) << "for the floor, and with the key";
  EXPECT_EQ(Bag().GetItemNum(3062), keys + 1);
  EXPECT_EQ(Towers().lowerTower->extraLootLayer, 0) << "the tower shows that it is taken";
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 600);
  player.Back();
  player.Tap("Tower of Keys");
  player.Wait(2);
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 600) << "each comes once";
}

TEST_F(FestivalRulesTest, TwoKeysBecomeOne) {
  Open(player, kKeyTower);
  player.Tap("Climb");
  player.Tap("Trade");
  player.Tap("wanted/grid/AP5_ExchangeKey#3");
  player.Wait(0.5f);
  player.Tap("Trade them");
  EXPECT_TRUE(player.WaitFor("Choose the keys that you give first."));
  player.Wait(2.5f);
  player.Tap("given/grid/AP5_ExchangeKey#2");
  EXPECT_TRUE(player.WaitFor("You need two of these."));
  player.Wait(2.5f);
  player.Tap("given/grid/AP5_ExchangeKey#3");
  player.Tap("Trade them");
  player.Wait(1);
  EXPECT_EQ(Bag().GetItemNum(3064), 1);
  EXPECT_EQ(Bag().GetItemNum(3063), 1);
  player.Back();
  player.Wait(0.5f);
  EXPECT_TRUE(Towers().lowerTower->canUnlockUpper) << "now there is one of each";
}

TEST_F(FestivalRulesTest, NoKeysAreGivenForOneThatTheBagHasNoRoomFor) {
  Bag().UpdateItem(3063, 9, 9);
  const int keys = Bag().GetItemNum(3064);
  Open(player, kKeyTower);
  player.Tap("Climb");
  player.Tap("Trade");
  player.Tap("wanted/grid/AP5_ExchangeKey#3");
  player.Wait(0.5f);
  player.Tap("given/grid/AP5_ExchangeKey#3");
  player.Tap("Trade them");
  EXPECT_TRUE(player.WaitFor("You have no room for this."));
  EXPECT_EQ(Bag().GetItemNum(3064), keys);
}

TEST_F(FestivalRulesTest, FiveKeysOpenTheSummitWhichCanBeGivenUp) {
  Bag().ChangeItemCount(3063, 1);
  Open(player, kKeyTower);
  player.Tap("Climb");
  player.Tap("Open the summit");
  player.Tap("Open it");
  EXPECT_TRUE(player.WaitFor("Summit of Mist"));
  EXPECT_EQ(Bag().GetItemNum(3061), 1);
  EXPECT_EQ(Bag().GetItemNum(3063), 0);
  player.Tap("Fight");
  EXPECT_TRUE(player.WaitFor("Choose team")) << "although its floors were filled before it woke up";
  player.Back();
  player.Tap("Back to the tower");
  player.Tap("Go to the summit");
  player.Tap("Give it up");
  player.Tap("Give up");
  player.Wait(2);
  EXPECT_FALSE(Towers().upperTower->Owner()->ActiveSelf());
  EXPECT_TRUE(player.Sees("Open the summit"));
}

// All of them

TEST_F(FestivalRulesTest, TwentyVisitsLeaveNothingBehind) {
  engine::Settings::SetText("AP5TowerType7000001", "NormalLower");
  engine::Destroy(engine::Find("UIChat"));  // which grows with each message
  for (const Rule rule : {kShrine, kTower, kKeyTower}) {
    SCOPED_TRACE(rule);
    Begin(player, rule);
    player.Tap("Festival");
    const auto visit = [&] {
      player.Tap("right/main");
      player.Wait(0.5f);
      player.Back();
      player.Wait(0.5f);
      return Census();
    };
    visit();
    const Census first = visit();
    const int actions = UIWindowsManager::GetInstance().Count();
    for (int i = 0; i < 18; ++i) visit();
    EXPECT_THAT(visit().GrowthSince(first), testing::IsEmpty());
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), actions);
    player.Back();
    player.Wait(1);
  }
}

// What no screen opens is there for templates.
TEST_F(FestivalRulesTest, PartsForTemplatesWork) {
  Open(player, kKeyTower);
  const Ref<SceneObject> place = SceneObject::Create("place", Towers().Owner());
  const auto control = place->Add<AP5_LayerControlPanel>();
  control->lowerTower = Towers().lowerTower;
  control->upperTower = Towers().upperTower;
  control->ShowUpper();
  EXPECT_TRUE(Towers().upperTower->Owner()->ActiveSelf());
  control->ShowLower();
  EXPECT_FALSE(Towers().upperTower->Owner()->ActiveSelf());

  const auto item = place->Add<AGP_Buff>();
  item->icon = SceneObject::Create("icon", place)->Add<engine::Sprite>();
  item->SetData(std::make_shared<AGP_BuffData>(3061));
  EXPECT_EQ(item->icon->SpriteName(), "Item00_019");

  const Ref<SceneObject> window = SceneObject::Create("window", place);
  const auto award = window->Add<AGMF_AwardPanel>();
  const auto list = [&](const char* cell) {
    const auto cells = SceneObject::Create("list", window)->Add<UIPanelSingleContainer>();
    if (cell) cells->sourcePath = cell;
    return cells;
  };
  award->buff = list("UI/Prefab/BigActivity/AGMF_Award");
  award->loot = list(nullptr);
  award->extra = list(nullptr);
  int closed = 0;
  award->OpenPanel({std::make_shared<AGMF_AwardData>(6111, 2)}, {std::make_shared<LotteryLootData>(3061, 1)}, {},
                   [&closed] { ++closed; });
  EXPECT_EQ(award->buff->Children().size() + award->loot->Children().size(), 2u);
  EXPECT_FALSE(award->extra->Owner()->ActiveSelf());
  player.Back();
  EXPECT_EQ(closed, 1);
  engine::Destroy(place);
}

}  // namespace
}  // namespace Tolvane
