#include "net/requests/ProgressRequests.h"

#include "model/UserInfo.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "proto/common_info.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/rank.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Progress) {
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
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
      {Make<LevelSweep>("50", "501", "2"), "roleid=7&chapid=50&instanceid=501&count=2",
       Reply<levelmod::SweepResult>("LootResult {} LootResult {} ExtraInfo { ApOpen: 1 } Stamina: 30 Exp: 12"),
       "side data, result 501 2 12 30 [2], success"},
      {Make<LevelResetElites>("50", "501"), "roleid=7&chapid=50&instanceid=501",
       Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"), "side data, success"},
      {Make<LevelRank>("501", rank), "roleid=7&levelid=501", Reply<rankmod::LevelRank>("Data {} Data {}"), "success",
       [&] { EXPECT_EQ(ranked, 2); }},
      {Make<LevelRank>("501", nullptr), "roleid=7&levelid=501", "", "success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
