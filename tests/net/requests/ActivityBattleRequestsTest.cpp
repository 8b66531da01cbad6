#include "battle/requests/ActivityBattleRequests.h"

#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "model/player/ProtocolConstant.h"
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

constexpr const char* kNoStatistics = "&killed=&npc=&attackdamage=0&hurt=0&cure=0";

TEST_F(RequestTable, ActivityBattles) {
  UseTables({{"Constant", "ID,value2\nDEFAULT_FASHION,40001"}});
  const auto battle = std::make_shared<TestBattleOf<Playmode::BasicActivityPlayMode>>();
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

TEST_F(RequestTable, ActivityBattlesForTickets) {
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
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
