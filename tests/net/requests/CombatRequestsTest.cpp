#include "battle/requests/CombatRequests.h"

#include <gmock/gmock.h>

#include "battle/skills/SkillTPL.h"
#include "battle/units/EntityPool.h"
#include "battle/units/HitRandom.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "model/UserInfo.h"
#include "net/ProtocolManager.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"
#include "proto/error.pb.h"
#include "support/RequestTable.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using namespace Combat;
using testing::ElementsAre;

TEST_F(RequestTable, Combat) {
  UseTables({{"Constant", "ID,channel_group,value2\nDEFAULT_FASHION,0,81"}});
  auto battle = std::make_shared<TestBattle>();
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  const BattleDataStore& store = BattleDataStore::GetInstance();
  const std::vector<int64_t> team = {0, 12, 0, 34}, weapons = {5, 6, 7, 8};
  const auto mobs =
      Reply<combatmod::Basket>("MobTypeInfos {} MobInfos { ID: 5001 CurType: 1 } MobInfos { ID: 5002 CurType: 1 }");
  const auto role = Reply<combatmod::RoleCombatInfoProto>("RoleLv: 9 Unit { SpellInfos { ID: 1 } }");
  Check({
      {Make<StartBattleLogic>("501", ""), "instanceid=501&roleid=7&wantweapon=", "whatever", "success"},
      {Make<ReBattleLogic>("501"), "instanceid=501&roleid=7", "whatever", "success"},
      {Make<GetRoleInfoLogic>(501, team, weapons),
       "roleid=7&servantcardids=12|34&weaponids=6|8&fashioncardid=81&instanceid=501", role, "success",
       [&] {
         EXPECT_EQ(store.hero->level, 9);
         EXPECT_TRUE(SkillTPLManager::GetInstance().GetSkillTPL(1));
       }},
      {Make<GetRestrictedRoleInfoLogic>(501, 3, team, std::vector<int64_t>{5, 6}),
       "roleid=7&challengeid=3&servantcardids=12|34&weaponids=6|0&fashioncardid=81", role, "success"},
      {Make<GetMobInfoLogic>("501"), "instanceid=501&roleid=7", mobs, "success",
       [&] { EXPECT_EQ(store.monsters.size(), 2u); }},
      {Make<GetSingleMobInfoLogic>(5003, 2, 30), "mobid=5003&mobtype=2&moblevel=30&roleid=7", mobs, "success"},
      {Make<GetMobJsonLogic>("501"), "instanceid=501&roleid=7", R"({ "zones" : [1, 2.5] })", "success",
       [&] { EXPECT_EQ(battle->layout, R"({"zones":[1,2.5]})"); }},
      {Make<GetMobJsonLogic>("501"), "instanceid=501&roleid=7", "no", "failure 传输的json 数据格式异常:"},
  });
  EXPECT_EQ(GetMobJsonLogic("501").offlineValue(), "501");
  EXPECT_EQ(GetSingleMobInfoLogic(5003, 2, 30).offlineValue(), "mob_5003_2_30");
}

TEST_F(RequestTable, TheConstantsOfBattlesComeOnce) {
  const ConstTable& table = ConstTable::Instance();
  Check({{Make<GetConstTableLogic>(), "roleid=7",
          Reply<combatmod::CombatTable>("characterLevelInfoProto { AttrLevelConst: [1, 2, 3, 4, 5, 6, 7, 8] } "
                                        "characterLevelInfoProto { AttrLevelConst: [11, 12] } "
                                        "LevelModify { HitRateLevelModify: 0.5 } LevelModify {} "
                                        "LevelModify { SpellHitRateLevelModify: 0.25 CriticalRateLevelModify: 0.75 } "
                                        "combatConstTypeInfo { ModulusType: 4 PhysicalDamageModulus: 1 "
                                        "MagicalDamageModulus: 2 PhysicalDefenseModulus: 3 MagicalDefenseModulus: 4 "
                                        "HealModulus: 5 } "
                                        "combatRate { Rate: 30 Times: 5 RateInit: 0.1 RateIncrease: 0.2 } "
                                        "combatRate { Rate: 30 Times: 5 RateInit: 0.9 } "
                                        "Camp { Base: 0 Target: 1 Relationship: 1 } Camp { Base: 1 Target: 9 } "
                                        "CommonSpell: [71, 72]"),
          "success"}});
  EXPECT_TRUE(table.isCreated);
  std::vector<int> first, second;
  for (const auto* constants : {&table.HLMDic, &table.DLMDic, &table.IPDLMDic, &table.IMDLMDic, &table.PCLMDic,
                                &table.MCLMDic, &table.PCMLMDic, &table.MCMLMDic}) {
    first.push_back(constants->at(1));
    second.push_back(constants->at(2));
  }
  EXPECT_THAT(first, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
  EXPECT_THAT(second, ElementsAre(11, 12, 0, 0, 0, 0, 0, 0));
  EXPECT_EQ(table.HRLMDic.at(-100), 0.5f);
  EXPECT_EQ(table.SPHRLMDic.at(-98), 0.25f);
  EXPECT_EQ(table.CRLMDic.at(-98), 0.75f);
  std::vector<float> moduli;
  for (const auto* each : {&table.PDMDic, &table.MDMDic, &table.PDEFMDic, &table.MDEFMDic, &table.HMDic})
    moduli.push_back(each->at(4));
  EXPECT_THAT(moduli, ElementsAre(1, 2, 3, 4, 5));
  EXPECT_EQ(table.COMSPELL.at(1), 72);
  EXPECT_EQ(HitRandom::table().at({30, 5}).initRate, 0.1f);
  EXPECT_EQ(EntityPool::GetInstance().Relation(0, 1), CampRelationship::Enemy);
  EXPECT_EQ(EntityPool::GetInstance().Relation(1, 0), CampRelationship::Friendly);
}

TEST_F(RequestTable, ALoadInThatIsRefusedFailsTwice) {
  const auto refusal = Reply<actionmod::ErrorProto>("Error: 'us#E5' CheckString: 'no reply'");
  Check({{Make<GetMobInfoLogic>("501"), "instanceid=501&roleid=7", refusal, "refusal E5, failure E5, failure -100"},
         {Make<GetConstTableLogic>(), "roleid=7", refusal, "refusal E5, failure E5"}});
}

TEST_F(RequestTable, ATeamWithoutWeaponsIsNotSent) {
  for (const std::vector<int64_t>& weapons : {std::vector<int64_t>{5}, {}}) {
    auto request = std::make_shared<GetRoleInfoLogic>(501, std::vector<int64_t>(2 * weapons.size()), weapons);
    std::string told;
    request->OnFailedDelegate += [&](const std::string& why) { told = why; };
    ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
    session.Arrive();
    EXPECT_EQ(told, "-100");
    EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
  }
  EXPECT_TRUE(session.server.Requests().empty());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
