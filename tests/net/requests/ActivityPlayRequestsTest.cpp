#include "battle/requests/ActivityBattleRequests.h"
#include "net/requests/ActivityPlayRequests.h"

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "net/requests/ProgressRequests.h"
#include "proto/activity_play.pb.h"
#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Playmode::BasicActivityPlayMode;

TEST_F(RequestTable, ActivityPlay) {
  Entity::ActivityPlay& play = Entity::UserInfo::GetInstance().getActivityPlay();
  const auto done = Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }");
  const char* told = "side data, success";
  Check({
      {Make<GetActivityPlayInfo>(), "roleid=7",
       Reply<apmod::ActivityGameInstance>("IsOpen: true TotalCurrency: 5 extraInfo { ApOpen: 1 }"), "success",
       [&] { EXPECT_EQ(play.TotalCurrency(), 5); }},
      {Make<GetActivityPlayInfo>(), "roleid=7", "\x08", "failure E999999", [&] { EXPECT_TRUE(play.IsOpen()); }},
      {Make<GetRank>(), "roleid=7",
       Reply<apmod::RankDatas>("Datas { RankType: 1 Rank: 8 RankPage: 2 Top { Name: 'Ann' } }"), "success",
       [] {
         ASSERT_EQ(BasicActivityPlayMode::GetRankData().size(), 1u);
         const Entity::RankData& ranking = *BasicActivityPlayMode::GetRankData()[0];
         EXPECT_EQ(ranking.Rank, 8);
         EXPECT_EQ(ranking.RankPage, 2);
         EXPECT_EQ(ranking.Top.at(0).Name, "Ann");
       }},
      {Make<GetRank>(), "roleid=7", "", "success", [] { EXPECT_TRUE(BasicActivityPlayMode::GetRankData().empty()); }},
      {Make<ActivityPlayEnter>(), "roleid=7", "", "success", [&] { EXPECT_FALSE(play.IsFirstTimeEnter()); }},
      {Make<GainActivityPlayInitStamina>(), "roleid=7", done, told},
      {Make<GainActivityPlayDailyStamina>(), "roleid=7", done, told},
      {Make<ActivityPlayHireMercenary>("1|2", "8|9", "30|40"),
       "roleid=7&mercenarysvcardids=1|2&mercenaryownerids=8|9&mercenarygarrisontimes=30|40", done, told},
      {Make<ApAccelerateLevelSweep>(901, 2), "roleid=7&levelid=901&ticketnum=2",
       Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } extraInfo { ApOpen: 1 }"),
       "result 901 2 [1], side data, success"},
      {Make<ResetActivityPlay>(3, 1, "", "", ""), "roleid=7&floor=3&mode=1&difficult=&isspecial=&giveup=", done, told},
  });
}

TEST_F(RequestTable, DevelopersSetTheStateOfRule3) {
  const std::vector<Mode3LevelModData> levels = {{true, 5'000'000'001, 61, 2}};
  const auto reply = Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }");
  Check({
      {Make<SetData>(levels, 3, 2),
       R"(roleid=7&mode=3&r3data={"Floor":3,"MobEnhance":"attack","Levels":[{"LowLevel":true,"levelID":5000000001,)"
       R"("LevelBuff":61,"WinCount":2}]})",
       reply, "success"},
      {Make<SetData>(std::vector<Mode3LevelModData>(), 0, 4),
       R"(roleid=7&mode=3&r3data={"Floor":0,"MobEnhance":"","Levels":[]})", reply, "success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
