#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "support/SampleBattle.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using engine::ViewModelContainer;
using testing::ElementsAre;

constexpr int64_t kSwept = 3110001001, kOpen = 3110002002, kLocked = 3110002003, kElite = 3110002004, kDaily = 50301;
constexpr int kSweepRequest = 30055, kResetRequest = 30056, kQuestRequest = 30070;

auto& Record(int64_t level) { return *CurrentUser().GetProgress().GetLevelByID(level); }

class ProgressSystemTest : public testing::Test {
 protected:
  ProgressSystemTest() {
    MainSceneManager::Setup();
    progress = ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>();
    detail = ViewModelContainer::Current().Find<CurrentLevelDetailViewModel>();
    progress->AddBinding(progress->SweepFinish.OnPublish([this] { results.push_back(progress->SweepResult); }));
  }
  ~ProgressSystemTest() override {
    progress = nullptr;
    detail = nullptr;
  }

  void Sweep() {
    progress->Sweep(SweepArgu(3010001, kSwept, 2));
    EXPECT_EQ(progress->SweepResult, -1);
    battle.Wait(2);
  }

  SampleBattle battle;
  std::shared_ptr<ProgressSystemManagerViewModel> progress;
  std::shared_ptr<CurrentLevelDetailViewModel> detail;
  std::vector<int> results;  // of each finished sweep
};

TEST_F(ProgressSystemTest, MirrorsTheChaptersAndSortsTheirLevelsByKind) {
  ASSERT_EQ(progress->MainChapters.Count(), 2);
  const ProgressChapterViewModel& second = *progress->MainChapters[1];
  EXPECT_EQ(second.ChapterName, "Chapter 2: The Old Belfry");
  EXPECT_EQ(second.ParentProgressSystemManager(), progress.get());
  EXPECT_EQ(second.NormalLevels.Count(), 3);
  ASSERT_EQ(second.EliteLevels.Count(), 1);
  EXPECT_EQ(second.EliteLevels[0]->BattleCountMax, 3);
  EXPECT_EQ(second.EliteLevels[0]->ParentProgressChapter(), &second);
  EXPECT_EQ(progress->NewUnlockLevel, kOpen);
  EXPECT_EQ(progress->WeaponChooseTime, 1);
  EXPECT_EQ(progress->DailyChapters[0]->Levels[0]->ID, kDaily);
  EXPECT_EQ(progress->WeaponDailyChapters[0]->Levels.Count(), 4);
}

TEST_F(ProgressSystemTest, AChangedRecordReachesTheMapAndTheDetailOnce) {
  progress->SelectlLevelByID(kLocked);
  ASSERT_TRUE(detail->IsLevelLock);
  ProgressLevelViewModel& level = *progress->MainChapters[1]->NormalLevels[2];
  int onMap = 0, inDetail = 0;
  const auto watches = {level.CanFight.OnPublish([&] { ++onMap; }), detail->IsLevelLock.OnPublish([&] { ++inDetail; })};

  Record(kOpen).SetBattleCount(5);
  EXPECT_EQ(detail->BattleCount, 0);
  Record(kLocked).SetUnLocok(true);
  Record(kLocked).SelfChange();
  EXPECT_TRUE(level.CanFight);
  EXPECT_FALSE(detail->IsLevelLock);
  EXPECT_EQ(onMap, 1);
  EXPECT_EQ(inDetail, 1);
}

TEST_F(ProgressSystemTest, ANewLobbyDisposesOfTheFormerViewModels) {
  const size_t listed = CurrentUser().VmList.size();
  MainSceneManager::Setup();
  EXPECT_EQ(CurrentUser().VmList.size(), listed);

  Record(kLocked).SetUnLocok(true);
  const auto renewed = ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>();
  EXPECT_TRUE(renewed->MainChapters[1]->NormalLevels[2]->CanFight);
  EXPECT_FALSE(progress->MainChapters[1]->NormalLevels[2]->CanFight);

  auto& controller = ViewModelContainer::Current().Get<ProgressLevelController>();
  EXPECT_EQ(&*controller.ProgressSystemManager, renewed.get());
  EXPECT_EQ(controller.MainSceneGlobalManager->Identifier, "MainSceneGlobalManager");
}

TEST_F(ProgressSystemTest, ADailyLevelShowsTheAttemptsOfItsChapter) {
  CurrentUser().GetProgress().GetProgressByChapterID(503)->SetCount(2);
  progress->SelectlLevelByID(kDaily);
  EXPECT_EQ(progress->DailyChapters[0]->EnterCounts, 2);
  EXPECT_EQ(detail->BattleCount, 2);
  EXPECT_EQ(detail->CurrentLevelInfoComputedProperty->BattleCountMax(), 3);

  Record(kDaily).SetBattleCount(1);  // as a sweep does
  CurrentUser().GetProgress().GetProgressByChapterID(503)->SetCount(3);
  EXPECT_EQ(detail->BattleCount, 3);

  progress->SelectlLevelByID(404);
  EXPECT_EQ(detail->LevelId, kDaily);
}

TEST_F(ProgressSystemTest, EachSweptBattleBringsWhatItsPageLists) {
  const int64_t gold = CurrentPlayer().Gold();
  Sweep();
  EXPECT_THAT(results, ElementsAre(0));
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 2 * 300);
  EXPECT_EQ(CurrentPlayer().Stamina(), 60 - 2 * 6);
  EXPECT_EQ(Record(kSwept).BattleCount(), 3);
  ASSERT_EQ(progress->SweepInfo->Loots.size(), 2u);
  for (const SweepLoot& battle : progress->SweepInfo->Loots) EXPECT_EQ(battle.Loots.size(), 3u) << "shard, coat, gold";
  EXPECT_EQ(progress->SweepInfo->StaminaBefore(), 60 - 2 * 6);
}

TEST_F(ProgressSystemTest, ARefusedSweepFinishesWithoutAResult) {
  battle.Refuse(kSweepRequest);
  Sweep();
  EXPECT_THAT(results, ElementsAre(-1));
  EXPECT_EQ(Record(kSwept).BattleCount(), 1);
}

TEST_F(ProgressSystemTest, ASweepThatReachesAQuestLevelFetchesTheQuestsFirst) {
  struct Case {
    int level, lastExp;
    bool fetches;
  };
  for (const auto& [level, lastExp, fetches] : {Case{9, 449, true}, Case{10, 499, false}}) {
    CurrentPlayer().Reach(level, lastExp);
    CurrentPlayer().SetStamina(60);
    progress->Sweep(SweepArgu(3010001, kSwept, 1));
    battle.StepUntil([&] { return CurrentPlayer().Level() > level; });
    const bool wasPending = progress->SweepResult == -1;
    battle.Wait(2);
    EXPECT_EQ(wasPending, fetches) << level;
    EXPECT_EQ(progress->SweepResult, 0);
    EXPECT_EQ(progress->SweepInfo->SweepAfterLv(), level + 1);
    EXPECT_EQ(progress->SweepInfo->StaminaBefore(), 60 - 6);
  }
}

TEST_F(ProgressSystemTest, ASweepShowsItsLootThoughTheQuestsAreRefused) {
  battle.Refuse(kQuestRequest);
  CurrentPlayer().Reach(9, 449);
  Sweep();
  EXPECT_THAT(results, ElementsAre(0));
}

TEST_F(ProgressSystemTest, AResetCostsThePriceOfItsNumberAndARefusedOneNothing) {
  CurrentPlayer().SetVip(3);
  Record(kElite).SetBattleCount(3);
  Record(kElite).SetResetCount(1);
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  progress->ResetBattleCountByID(kOpen);
  progress->ResetBattleCountByID(kElite);
  battle.Wait(1);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds - 40);
  EXPECT_EQ(Record(kElite).BattleCount(), 0);
  EXPECT_EQ(Record(kElite).ResetCount(), 2);
  EXPECT_EQ(battle.Sent(kResetRequest).size(), 1u);
}

TEST(LevelRecordsTest, TheDetailListsEnemiesAndLootsAndSkipsEmptyColumns) {
  engine::World world;
  UseTables(
      {{"Instance", "ID,instance_type,instance_enter_limit,instance_loot_item6,instance_loot_equip1\n7,4,9,30,20"},
       {"InstanceMobList", "ID,mob1,mob1_type,mob3,mob3_type\n7,51,1,53,2"},
       {"Mob", "ID,icon\n51,slime"},
       {"Item", "ID,item_type,item_client_id\n30,6,31"},
       {"ItemClient", "ID,item_icon,item_quality\n31,leaf,4"}});
  const CurrentLevelDetailInfo info(7);
  EXPECT_EQ(info.BattleCountMax(), 9);
  ASSERT_EQ(info.Enemys.size(), 2u);
  EXPECT_EQ(info.Enemys[0].icon(), "slime");
  EXPECT_EQ(info.Enemys[1].enemyID(), "53");
  ASSERT_EQ(info.Loots.size(), 2u);
  EXPECT_EQ(info.Loots[0].itemIcon(), "leaf");
  EXPECT_EQ(info.Loots[0].ItemSubType(), 6);
  EXPECT_EQ(info.Loots[1].lootID(), "20");
  EXPECT_TRUE(CurrentLevelDetailInfo(0).Loots.empty());
  EXPECT_EQ(Loot(30, GlobalEnum::ResType::Servant).lootID(), "");
}

TEST(LevelRecordsTest, ATowerRoundSurvivesItsArgumentAndSettersAlwaysNotify) {
  for (int round = 1; round <= 4; ++round) EXPECT_EQ(Rule5Argu(round).RoundType(), round);
  EXPECT_EQ(Rule5Argu(7).RoundType(), 1);
  EXPECT_EQ(Rule5Argu(3, true).RoundType(), -1);

  Rule5Argu argu(1);
  std::string changed;
  argu.PropertyChanged += [&](const NotifyingRecord&, std::string_view name) { changed = name; };
  argu.Setdifficult(1);
  EXPECT_EQ(changed, "difficult");
}

}  // namespace
}  // namespace Tolvane
