#include "net/requests/ActivityPlayRequests.h"

#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "net/ProtocolConstant.h"
#include "net/requests/ProgressRequests.h"
#include "proto/activity_play.pb.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/common_info.pb.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Playmode::BasicActivityPlayMode;
constexpr const char* kNoStatistics = "&killed=&npc=&attackdamage=0&hurt=0&cure=0";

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
      {Make<ResetActivityPlay>(3, 1, "", "", ""), "roleid=7&floor=3&mode=1&difficult=&isspecial=&giveup=", done, told},
  });
}

TEST_F(RequestTable, BattlesOfTheActivityPlay) {
  UseTables({{"Constant", "ID,value2\nDEFAULT_FASHION,40001"}});
  const auto battle = std::make_shared<TestBattleOf<BasicActivityPlayMode>>();
  battle->servants = {0, 12, 0, 34};
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  UseQuest(95);
  const auto won = Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } extraInfo { ApOpen: 1 }");
  const auto settled = Reply<levelmod::BattleResult>("Stamina: 30 ExtraInfo { ApOpen: 1 }");

  auto win = Make<ActivityPlayWin>("3", "1", "901", "2", "61", "80", "", "");
  win->OnSuccessfulDelegate += [&] { EXPECT_FALSE(battle->result.isAssignedValue) << "success comes first"; };
  win->DearResult += [&](const auto&) { EXPECT_EQ(battle->result.lootList.GoldInc, 50); };
  const std::array<int64_t, 3> own{5, 0, 7}, weapons{15, 0, 17}, hired{0, 9, 0};
  Check({
      {Make<ActivityPlayStartBattle>("901", "3", "61", "-1", "False", "62"),
       "roleid=7&levelid=901&buffid=61&floor=3&difficult=-1&isspecial=False&confirmbuff=62", "", "success"},
      {Make<GetActivityPlayRoleInfo>(own, weapons, hired, std::span<const int64_t>(), 5, 901, "61", "2", "True"),
       "roleid=7&mode=5&servantids=5|7&weaponids=15|17&mercenarysvcardids=9&mercenaryweaponcardids=&levelid=901&"
       "buffid=61&fashionid=40001&difficult=2&isspecial=True",
       Reply<combatmod::RoleCombatInfoProto>("CommonAttr: 700"), "success",
       [] { EXPECT_EQ(BattleDataStore::GetInstance().HeroBaseHP, 700); }},
      {Make<GetActivityPlayMobs>("3", "1", "901", "", ""), "roleid=7&floor=3&mode=1&levelid=901&difficult=&isspecial=",
       Reply<combatmod::Basket>("MobTypeInfos {} MobInfos { CurType: 1 }"), "success",
       [] { EXPECT_EQ(BattleDataStore::GetInstance().monsters.size(), 1u); }},
      {Make<GetActivityPlayMobs>("3", "1", "901", "", ""),
       "roleid=7&floor=3&mode=1&levelid=901&difficult=&isspecial=", "\x08", "failure E999999"},
      {win,
       std::string("roleid=7&floor=3&mode=1&servantids=12|34&levelid=901&count=2&buffid=61") + kNoStatistics +
           "&battletime=95&leftTime=80&hp=0&difficult=&isspecial=",
       won, "success, result {}",
       [] { EXPECT_EQ(std::exchange(ProtocolConstant::Instance().NeedGetApInfo, 0), 1) << "the side data come last"; }},
      {Make<ActivityStoryStartBattle>("70", "2"), "roleid=7&baseid=70&serial=2",
       Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"), "side data, success"},
      {Make<ActivityStoryWin>("70", "2"), "roleid=7&baseid=70&serial=2", settled, "side data, success",
       [&] { EXPECT_EQ(battle->result.RoleStamina, 30); }},
      {Make<ActivityStoryLose>("70", "2"), "roleid=7&baseid=70&serial=2", settled, "side data, success"},
  });

  Ref<HeroEntity> hero = SceneObject::Create("hero")->Add<HeroEntity>();
  hero->GetProperty()->BHP.SetBasicValue(200);
  hero->SetCurrHP(100);
  ActivityPlayWin halfDead("", "", "", "", "", "", "", "");
  halfDead.AddArgumentsBeforeSend();
  EXPECT_EQ(*halfDead.argumentDic["hp"], "5000");
}

TEST_F(RequestTable, LevelsForTickets) {
  const auto battle = std::make_shared<TestBattleOf<Playmode::ActivityAcceleratePlayMode>>(901);
  battle->servants = {12};
  battle->SetTicketUseNum(2);
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  UseQuest(-1);
  const auto won = Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } extraInfo { ApOpen: 1 }");
  Check({
      {Make<ActivityPlayAccelerateLevelWin>("901"),
       std::string("roleid=7&servantids=12&levelid=901&ticketnum=2&cansweep=True") + kNoStatistics, won,
       "side data, success", [&] { EXPECT_EQ(battle->result.lootList.GoldInc, 50); }},
      {Make<ApAccelerateLevelSweep>(901, 2), "roleid=7&levelid=901&ticketnum=2", won,
       "result 901 2 [1], side data, success"},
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
