#include "net/requests/ProgressRequests.h"

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "proto/common_info.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/rank.pb.h"
#include "support/QueuedAwards.h"
#include "support/RequestTable.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Progress) {
  UseTables({{"Item", "ID,max_stack\n41,99\n42,99"}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  info.GetPackage().UpdateItem(42, 5, 99);
  auto battle = std::make_shared<TestBattle>();
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  QueuedAwards awards;
  int ranked = 0;
  auto rank = [&](const GUtilListenerEvent& event) { ranked += event.GetEventArgs<rankmod::LevelRank>().data_size(); };

  Check({
      {Make<UserAllProgressLogic>(), "roleid=7",
       Reply<levelmod::Chaps>("Data { ID: 50 Levels { ID: 501 Pass: true Stars: true Status: true Sweep: true "
                              "ResetCount: 1 BattleCount: 2 } Levels { ID: 502 Pass: true } } MaterialLootTimes: 3"),
       "success",
       [&] {
         const Entity::Progress& progress = info.GetProgress();
         const auto* level = progress.GetLevelByID(501);
         EXPECT_TRUE(level->IsClear() && level->UnLocok() && level->CanSweep());
         EXPECT_EQ(level->ResetCount(), 1);
         EXPECT_EQ(level->BattleCount(), 2);
         EXPECT_TRUE(progress.GetLevelByID(502)->IsClear() && !progress.GetLevelByID(502)->UnLocok());
         EXPECT_EQ(progress.GetProgressByChapterID(50)->Count(), 2);
         EXPECT_EQ(info.GetProgress().ObservableSetWeaoponTime(), 3);
       }},
      {Make<StartBattleLogic>("501", ""), "instanceid=501&roleid=7&wantweapon=", "whatever", "success"},
      {Make<ReBattleLogic>("501"), "instanceid=501&roleid=7", "whatever", "success"},
      {Make<LevelSweep>("50", "501", "2"), "roleid=7&chapid=50&instanceid=501&count=2",
       Reply<levelmod::SweepResult>("LootResult {} LootResult {} ExtraInfo { ApOpen: 1 } Stamina: 30 Exp: 12"),
       "side data, result 501 2 12 30 [2], success"},
      {Make<LevelResetElites>("50", "501"), "roleid=7&chapid=50&instanceid=501",
       Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"), "side data, success"},
      {Make<LevelRank>("501", rank), "roleid=7&levelid=501", Reply<rankmod::LevelRank>("Data {} Data {}"), "success",
       [&] { EXPECT_EQ(ranked, 2); }},
      {Make<LevelRank>("501", nullptr), "roleid=7&levelid=501", "", "success"},
      {Make<ChooseMaterials>(), "roleid=7",
       Reply<levelmod::BattleResult>("OneOfRandom { id: 41 } ExtraInfo { ApOpen: 1 }"), "success",
       [&] {
         EXPECT_EQ(battle->result.currentRandomLootID, 41);
         EXPECT_EQ(info.GetPackage().GetItemNum(41), 1);
       }},
      {Make<ChooseMaterials>(), "roleid=7", "", "success", [&] { EXPECT_EQ(battle->result.currentRandomLootID, 41); }},
      {Make<MoneyGameOver>("2", 5, 42, 3), "roleid=7&grade=2&bonusNum=5",
       Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 100 } lootObjects { Type: 3 id: 42 Num: 1 } "
                                  "extraInfo { ApOpen: 1 }"),
       "success",
       [&] {
         EXPECT_EQ(info.GetPlayer().Gold(), 100);
         EXPECT_EQ(info.GetPackage().GetItemNum(42), 5 + 1 - 3);
         Playmode::PlayModeMngr::GetInstance().currPlayMode = nullptr;  // rewards wait for the end of a battle
         EXPECT_EQ(awards.Take().size(), 2);
       }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
