#include "features/chapters/detail/SelectLevelDetail.h"

#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/DailyModes.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "engine/math/Shapes.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/SweepPanel.h"
#include "features/chapters/detail/RoleIconItem.h"
#include "features/teams/TeamTest.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "net/ProtocolManager.h"
#include "support/TestLessons.h"
#include "support/TestLog.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::TeamSteps {
namespace {

using namespace Mirel::View::Panel;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

SelectLevelDetail& Detail() { return *SelectLevelDetail::current; }
int PendingRequests() { return Mirel::Data::NetIO::ProtocolManager::GetInstance().getNormalMsgCount(); }

// Title, index, cost, attempts and power.
Texts Figures() {
  const SelectLevelDetail& screen = Detail();
  return {screen.taskName->Text(), screen.indexLabel->Text(), screen.needVitLabel->Text(),
          screen.residueDegreeLabel->Text(), screen.powerLabel->Text()};
}

Texts Units(Ref<UIPanelSingleContainer> list) {
  Texts units;
  for (const auto& cell : list->Children()) {
    const auto unit = cell.As<RoleIconItem>();
    units.push_back(fmt::format("{} {} {}", unit->id, unit->levelLabel->Text(), unit->typeIcon->SpriteName()));
  }
  return units;
}

class LevelDetailTest : public TeamTest {};

TEST_F(LevelDetailTest, AStoryLevelShowsItsCostsUnitsAndLoot) {
  OpenStory(player);
  EXPECT_THAT(Figures(), ElementsAre("Main Story", "2-2", "6", "No limit", "2,900"));
  EXPECT_THAT(Units(Detail().enemyContainer),
              ElementsAre("5003 Lv.12 Enemy_Icon_Leader", "5004 Lv.10 empty", "5002 Lv.10 empty", "5001 Lv.10 empty"));
  EXPECT_EQ(Detail().lootContainer->Children().size(), 2u);
  EXPECT_TRUE(player.Sees("03:00"));
  EXPECT_FALSE(player.Sees("Allies"));
  EXPECT_FALSE(player.Sees("sweeps/once"));
  player.Hold("cells/RoleIconItem#1", 0.5f, [&] {
    for (const char* shown : {"Hollow Warden", "Lv. 12", "High", "Fair"}) EXPECT_TRUE(player.Sees(shown)) << shown;
  });
}

TEST_F(LevelDetailTest, MuchLootStaysOnTheScreen) {
  const Edited level(GameTables().GetInstance(kOpenLevel));
  level->instance_loot_item2 = level->instance_loot_item3 = level->instance_loot_item4 = level->instance_loot_item1;
  level->instance_loot_item5 = level->instance_loot_item6 = level->instance_loot_item1;
  OpenStory(player);
  EXPECT_EQ(Detail().lootContainer->Children().size(), 7u);
  player.Drag("loot/view/grid/UIRuneSpriteExObj/Bot/button#4", {-300, 0});
  player.Back();
  level->instance_loot_item3 = level->instance_loot_item4 = level->instance_loot_item5 = level->instance_loot_item6 = 0;
  OpenStory(player);
  EXPECT_TRUE(player.Touch("loot/view/grid/UIRuneSpriteExObj/Bot/button#1")) << "the next level's begin at the first";
}

TEST_F(LevelDetailTest, AlliesHaveATabOfTheirOwn) {
  const Edited units(GameTables().GetInstanceMobList(kOpenLevel));
  units->npc2 = 5001;
  units->npc2_type = RoleIconItemData::kElite;
  units->npc4 = 5003;
  units->npc4_type = RoleIconItemData::kBoss;
  units->time = 3725;
  OpenStory(player);
  player.Tap("Allies");
  EXPECT_FALSE(player.Sees("info/enemies"));
  EXPECT_THAT(Units(Detail().alliesContainer), ElementsAre("5001 Lv.0 empty", "5003 Lv.0 Friendly_Icon_Leader"));
  EXPECT_EQ(ButtonExRegCenter::GetInstance().GetBtnObj("levelinfo_alliesIconSlots:4", true),
            Detail().alliesContainer->Children()[1]->Owner());
  EXPECT_TRUE(player.Sees("02:05"));
}

TEST_F(LevelDetailTest, WeaponMaterialCostsTwiceOnceTheDaysShareIsWon) {
  OpenDetail(player, Modes().GetNewWeaponDaily(kWeaponLevel));
  EXPECT_THAT(Figures(), ElementsAre("Daily", "1", "10", "No limit", "2,400"));
  CurrentUser().GetProgress().ObservableSetWeaoponTime() = 3;
  Detail().UpdatePanel();
  EXPECT_EQ(Detail().needVitLabel->Text(), "20");
}

TEST_F(LevelDetailTest, ALockedEntryStoryStartsWithTheScreen) {
  constexpr int64_t kLocked = 6010001003, kUnlocked = 6010001001;
  const Edited level(GameTables().GetInstance(kOpenLevel));
  const engine::TestLog log;
  for (int64_t story : {kUnlocked, kLocked}) {
    TestLessons::WriteBrief(std::to_string(story));
    level->enter_story = story;
    OpenStory(player);
    player.Back();
  }
  EXPECT_EQ(log.Count("try start lesson:"), 1);
  EXPECT_EQ(log.Count("try start lesson:guide/lesson/lesson" + std::to_string(kLocked)), 1);
}

TEST_F(LevelDetailTest, AnActivityChargesItsOwnStaminaAndRefusesOnceClosed) {
  OpenActivity();
  EXPECT_THAT(Figures(), ElementsAre("The Dreaming Maze", "1F", "10", "No limit", "????"));
  CurrentUser().getActivityPlay().SetActOpen(false);
  player.Tap("Choose team");
  EXPECT_TRUE(SeesText("CE41901"));
}

TEST_F(LevelDetailTest, TheLanternYardsLevelsShareTheBattlesOfADay) {
  constexpr int64_t kOilCellar = 50602;
  CurrentUser().getActivityPlay().SetBattleMax(3);
  CurrentUser().getActivityPlay().SetBattleCount(1);
  OpenDetail(player, Modes().GetNewActivityAcceleratePlayMode(kOilCellar));
  EXPECT_EQ(Detail().residueDegreeLabel->Text(), "2/3");
}

TEST_F(LevelDetailTest, AChallengeDoesNotCountTheEntriesOfTheLevelBefore) {
  const Edited challenge(GameTables().GetInstance(kChallengeLevel));
  challenge->instance_enter_limit = 3;
  CurrentUser().GetProgress().GetLevelByID(kEliteLevel)->SetBattleCount(2);
  OpenStory(player, kEliteLevel);
  player.Back();
  OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel));
  EXPECT_EQ(Detail().residueDegreeLabel->Text(), "3/3");
}

TEST_F(LevelDetailTest, ExpeditionUnitsGoByThePointWithoutItsChests) {
  const Edited levels(GameTables().GetCharacterLevelInfo(CurrentPlayer().Level()));
  player.Expect("CoreInstanceLootInfo");  // the sample has none
  levels->core_instance_level4 = 44;
  levels->core_instance_level12 = 99;
  CurrentUser().GetExpedition().SetExpeditionInfo({{50501}, {50502}, {50503}, {0}, {50504}});
  auto& mode = Modes().GetNewExpedition();
  mode.SetInstanceID(50504);
  OpenDetail(player, mode);
  EXPECT_THAT(Figures(), ElementsAre("Expedition", "04", " ", "No limit", "????"));
  EXPECT_FALSE(player.Sees("Cost") || player.Sees("Recommended power")) << "they have no value here";
  EXPECT_THAT(Units(Detail().enemyContainer), testing::Each(testing::HasSubstr("Lv.44")));
  EXPECT_EQ(SelectLevelDetail::GetMobLevel(0, 20), 99);
}

TEST_F(LevelDetailTest, TicketsDecideTheSweepButtons) {
  OpenDetail(player, Modes().GetNewActivityAcceleratePlayMode(kTicketLevel));
  for (int tickets : {0, 1, 2}) {
    OwnTickets(tickets);
    Detail().UpdatePanel();
    EXPECT_EQ(player.Sees("Use 1 pass"), tickets >= 1) << tickets;
    EXPECT_EQ(player.Sees("Use 2 passes"), tickets >= 2) << tickets;
  }
}

TEST_F(LevelDetailTest, ADoubleTapOnSweepSendsOneRequest) {
  OpenStory(player, kClearedLevel);
  EXPECT_TRUE(player.Sees("sweep/done"));
  EXPECT_EQ(Detail().sweepButton_10->Owner()->GetInChildren<engine::Label>()->Text(), "Sweep ×10 ");
  Detail().sweepButton_1->onClick.Execute();
  Detail().sweepButton_1->onClick.Execute();
  EXPECT_EQ(PendingRequests(), 1);
  player.WaitFor("Battle 1");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("+300"));
  EXPECT_FALSE(player.Sees("Skip"));
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Stamina(), 54);
  EXPECT_EQ(Detail().sweepButton_10->Owner()->GetInChildren<engine::Label>()->Text(), "Sweep ×9 ");
}

TEST_F(LevelDetailTest, ATicketSweepTakesItsTicketsAndShowsItsLoot) {
  OpenDetail(player, Modes().GetNewActivityAcceleratePlayMode(kTicketLevel));
  OwnTickets(3);
  Detail().UpdatePanel();
  const int64_t gold = CurrentPlayer().Gold();
  const int battles = CurrentUser().getActivityPlay().BattleCount();
  Detail().activitySweepButton_2->onClick.Execute();
  Detail().activitySweepButton_2->onClick.Execute();
  EXPECT_EQ(PendingRequests(), 1);
  player.WaitFor("Battle 1");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("+400")) << "two tickets bring twice as much";
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 400);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kTicket), 1);
  EXPECT_EQ(CurrentUser().getActivityPlay().BattleCount(), battles + 1);
  EXPECT_FALSE(player.Sees("Use 2 passes"));
}

TEST_F(LevelDetailTest, SkippingASweepShowsAllItsBattlesAndItsLevelUpOnce) {
  OpenStory(player, kClearedLevel);
  const auto info = std::make_shared<SweepInfo>();
  info->SetSweepBeforeLv(12);
  info->SetSweepAfterLv(13);
  info->Loots.resize(3);
  for (SweepLoot& battle : info->Loots)
    battle.Loots = {{.LootType = 13, .Value = 100}, {.LootType = 3, .LootID = 3001, .Num = 2}};
  info->Loots[2].Loots.resize(8, info->Loots[2].Loots[1]);
  engine::ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>()->SweepInfo = info;
  Detail().SweepSuccessful();
  player.WaitFor("Battle 1");
  EXPECT_FALSE(player.Sees("Battle 2"));
  player.Tap("Skip");
  player.Wait(2);
  EXPECT_TRUE(player.Sees("Battle 3"));
  EXPECT_TRUE(player.Sees("+300"));
  const Ref<SceneObject> rewards = SweepPanel::GetInstance()->uiScrollView->Owner(), list = rewards->Parent();
  EXPECT_LT(engine::Widget::Around(rewards, list).max.x, list->Get<engine::Widget>()->Width() / 2) << "all are seen";
  const auto last = SweepPanel::GetInstance()->lootResultContainer->Children().back().As<SweepLootItem>();
  EXPECT_GT(last->plate->Height(), engine::Widget::Around(last->spriteExGrid->Owner(), last->Owner()).Size().y);
  EXPECT_EQ(MngrAntMethod::instance()->GetCurrPlayListLen(), 2) << "the level-up waits behind the panel";
  player.Tap("Collect");
}

TEST_F(LevelDetailTest, ASweepWithoutBattlesWaitsForThePlayer) {
  OpenStory(player, kClearedLevel);
  engine::ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>()->SweepInfo =
      std::make_shared<SweepInfo>();
  Detail().SweepSuccessful();
  player.WaitFor("Skip");
  player.Wait(1);
  player.Tap("Skip");
  EXPECT_FALSE(player.Sees("Skip"));
  player.Tap("Collect");
}

TEST_F(LevelDetailTest, TooLittleStaminaGreysTheButtonUntilItIsRefilled) {
  CurrentPlayer().SetStamina(5);
  OpenStory(player);
  EXPECT_EQ(Detail().nextStepButton->GetState(), ButtonEx::Disabled);
  player.Tap("Choose team");
  EXPECT_TRUE(SeesText("NoVit"));
  EXPECT_FALSE(player.Sees("Choose your team"));
  EXPECT_EQ(Detail().nextStepButton->GetState(), ButtonEx::Disabled);
  CurrentPlayer().SetStamina(65);
  EXPECT_EQ(Detail().nextStepButton->GetState(), ButtonEx::Normal);
}

TEST_F(LevelDetailTest, AResetOfAnEliteLevelAsksWithItsPriceAndRefillsTheAttempts) {
  auto& record = *CurrentUser().GetProgress().GetLevelByID(kEliteLevel);
  record.SetBattleCount(3);
  record.SetResetCount(1);
  OpenStory(player, kEliteLevel);
  EXPECT_THAT(Figures(), ElementsAre("Hard Mode", "2-4", "6", testing::EndsWith("]0[-]/3"), "3,300"));
  player.Tap("Reset");
  player.WaitFor("Spend 40 gems to reset today's attempts?");
  player.Tap("Confirm");
  EXPECT_EQ(Detail().residueDegreeLabel->Text(), "3/3");
  EXPECT_FALSE(player.Sees("Reset"));

  const Edited unlimited(GameTables().GetInstance(kEliteLevel));
  unlimited->instance_enter_limit = 0;
  Detail().UpdatePanel();
  EXPECT_EQ(Detail().residueDegreeLabel->Text(), "No limit");
  EXPECT_FALSE(player.Sees("Reset"));
}

TEST_F(LevelDetailTest, ALevelWithoutRowsIsLoggedAndShowsNothingOfTheLevelBefore) {
  OpenStory(player);
  player.Expect("*");
  Modes().GetNewStoryLine(999);
  Detail().UpdatePanel();
  EXPECT_THAT(Units(Detail().enemyContainer), ElementsAre());
  EXPECT_TRUE(Detail().lootContainer->Children().empty());
  EXPECT_EQ(Detail().chapterNameLabel->Text(), "");
}

TEST_F(LevelDetailTest, ARefreshBehindTheTeamScreenLeavesThePlayModeAlone) {
  OpenStory(player);
  player.Tap("Choose team");
  Detail().UpdatePanel();
  EXPECT_EQ(Modes().GetCurrPlayMode()->GetState(), Mirel::Playmode::PlayModeState::SelectCard);
}

}  // namespace
}  // namespace Tolvane::TeamSteps
