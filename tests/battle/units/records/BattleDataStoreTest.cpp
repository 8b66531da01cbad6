#include "battle/units/records/BattleDataStore.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "battle/buffs/BuffProperty.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/triggers/TriggerVO.h"
#include "battle/units/HitRandom.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/records/AgentVO.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MonsterVO.h"
#include "battle/units/records/ServantVO.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "proto/Reading.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"
#include "support/TestCombat.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr float kNoFloatLimit = std::numeric_limits<float>::max();
constexpr int kNoIntLimit = std::numeric_limits<int>::max();

constexpr const char* kRole = R"(
  RoleLv: 12 FashionSerial: 2
  CommonAttr: [900, 1, 2, 3, 4, 0.5, 0.25, 7, 8, 9, 10, 11, 12]
  SpawnBuff: [31, 32, 33] SpawnBuffLayer: [4]
  SummonBuff: [34] SummonBuffLayer: [2]
  TriggerList: [41, 49]
  PlayerAttr: [5, 6]
  CombatConst { Char: [1, 250, 4] WpMDL: [1, 0.5, 0.75] DmgPkgMDL: [0, 0, 0, 0, 0, 2] TSP: [70, 60] MobExtraHealModulus: [1.5] }
  SvCombatInfo {
    SvCardID: 1001 SvWeaponCardID: 101 CurSkin: 2 ActiveSpellID: 21 RoleNormalAtkIDs: [0, 22, 0, 23] TriggerList: 42
    WeaponPAtk: 120 EnergyCombo: [5000, 2500, 10000, 20000] WeaponSharpInfo { SharpMax: 100 SharpConsumeIn: 5 }
  }
  SvCombatInfo { SvCardID: 1002 SvWeaponCardID: 103 CurSkin: 1 EnergyCombo: [0, 0, 0, 0] }
  Unit { SpellInfos { ID: 21 Level: 9 } TriggerInfos { ID: 41 } TriggerInfos { ID: 42 } })";

constexpr const char* kBasket = R"(
  EffectArgumentInfos { ID: 11 Argument0: "text" Argument1: 5000000000 Argument4: -4 Argument30: 30 }
  SpellInfos { ID: 24 SpellEffectArgu: 11 MaxDistance: 350 MaxDistanceCast: 1200 ChargeTime: 250 SpellD: 2000
               RangeArgu1: 300 TargetArgu5: -1 HasSpecialAnimation: 2 LinkSpell10: 25 }
  SpellInfos { ID: 25 SpellEffectArgu: 404 }
  BuffInfos { ID: 31 IsPositive: 1 PeriodicTime: 500 BuffScriptId: "burn" BuffEffectArgu: 11 BuffPrefabLoop: 61
              BuffPrefabEnd: 404 InterruptedByHpForwardThreshold: 70 AttachedBuff3: 32 BuffTriggerSublayer: 24 }
  BuffInfos { ID: 32 MaxDuration: 1500 }
  TriggerInfos { ID: 43 TimerTime: 1500 Rate: 2500 RestrictPeriod: 250 TriggerConditionTargetType: 2
                 InactivateCondition1: 7 InactivateCondition1Argu1: 5000000000 InactivateCondition1Argu5: 5 }
  BehaviorTreeArgumentInfos { ID: 51 Name: "melee" Argument0: 24 Argument40: 40 }
  MobTypeInfos { ID: 71 BehaviorTreeId: 51 MobSpell2: 24 MobSpell3: 404 MobSpell10: 25 BuffId2: 31 AttackIntervalUpper: 3 }
  MobInfos { ID: 7 Level: 3 MobTypeInfoNormal: 71 MobTypeInfoElite: 71 MobTypeInfoBoss: 71 Hp: 5000
             PhysicalCritical: 1500 FollowMaster: 2 FollowDistance: 150 SummonMob1: 8 SummonNum1: 2 CombatConstType: 1 }
  AgentInfos { ID: 81 Radius: 250 MaxDistance: 700 DestroyByHitTime: 3 CombatConstType: 1 })";

class BattleDataStoreTest : public testing::Test {
 protected:
  BattleDataStoreTest() {
    UseTables({{"Constant", "ID,value1\nSPEED_CONF,101:0.5|102:1.1|junk|x:y|101:0.9"},
               {"Fashion", "ID,prefab\n70000002,player_102"},
               {"Effect", "ID,effect_name\n61,effects/buff"},
               {"Servant", "ID,client_id\n1001,5"},
               {"ServantClient", "ID,prefab,head\n5,sv_12,Head12"},
               {"ServantWeapon", "ID,weapon_type,weapon_prefab\n101,3,wp_4\n103,1,wp_5"}});
    ConstTable::Instance().Store(TestCombat::Table());
  }
  void StoreRole(const std::string& text) {
    store.StoreRoleCombatInfo(MessageOf<combatmod::RoleCombatInfoProto>(text));
  }
  static const SkillProperty& Skill(int64_t id) { return SkillTPLManager::GetInstance().GetSkillTPL(id)->property; }
  std::vector<std::string> MonsterKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, monster] : store.monsters) keys.push_back(key);
    return keys;
  }

  engine::World world;
  engine::TestLog log;
  BattleDataStore& store = BattleDataStore::GetInstance();
};

TEST_F(BattleDataStoreTest, ARoleBecomesTheHeroAndItsServantsHoweverOftenItIsSent) {
  for (int time = 0; time < 2; ++time) {
    StoreRole(kRole);
    const HeroVO& hero = *store.GetHeroVO();
    EXPECT_EQ(hero.level, 12);
    EXPECT_EQ(hero.fashionPrefab, "player_102");
    EXPECT_THAT(hero.spawnBuffs, ElementsAre(31, 32, 33));
    EXPECT_THAT(hero.spawnBuffsLayer, ElementsAre(4, 1, 1));
    EXPECT_THAT(hero.summonBuffsLayer, ElementsAre(2));
    EXPECT_THAT(hero.triggers, ElementsAre(store.GetTrigger(41), store.GetTrigger(42)));
    EXPECT_THAT(hero.playerAttr, ElementsAre(5, 6, 0, 0, 0));
    const PropertiesVO& p = hero.property;
    EXPECT_THAT((std::vector{p.HP, p.BHP.GetValue(), p.BMATK.GetValue(), p.BDR.GetValue(), p.BMCM.GetValue(),
                             p.ERIM.GetValue(), p.HM}),
                ElementsAre(900, 900, 2, 0.25f, 12, 10000, 1));

    ASSERT_EQ(store.GetServatns().size(), 2u);
    const ServantVO& first = *store.GetServantByWeaponID(101);
    EXPECT_THAT(first.normalAttackArr, ElementsAre(22, 23));
    EXPECT_THAT((std::vector{first.ERT, first.ERKT, first.ERA, first.ERI}), ElementsAre(0.5f, 0.25f, 1, 2));
    EXPECT_EQ(first.normalSpeedRate, 0.9f) << "the later of its two rates";
    EXPECT_EQ(first.builderPrefabURL(), "characters/unit_12/wp_4_s/3_b_wr");
    EXPECT_EQ(first.sharpInfo->sharpConsumeIn, 5);
    EXPECT_EQ(store.GetServant(1002)->normalSpeedRate, 0.77f);
    EXPECT_FALSE(store.GetServant(1002)->sharpInfo);
    EXPECT_EQ(store.averageServantLevel, 4.5f);
  }
  const ConstTable& constants = ConstTable::Instance();
  EXPECT_EQ(constants.TARGET_SELECT_POWER_PRIORITY, 60);
  EXPECT_EQ(constants.TARGET_SELECT_POWER_NEAREST, 0) << "the list was too short";
  EXPECT_EQ(constants.DSPHR, 2);
  EXPECT_THAT(constants.MEHMArr, ElementsAre(1.5f));
  EXPECT_EQ(Mirel::GlobalVariable::Instance()._hero_dashMinDist, 2.5f);
  EXPECT_EQ(log.Count("wrong length"), 0);
}

TEST_F(BattleDataStoreTest, OfTheWeaponsOfAServantTheChosenOneGoesIntoTheFight) {
  for (const int64_t weapon : {6, 7}) {
    const Mirel::Level::BattlePlayerSettingManager::SvUIInfo team[] = {{12, weapon}, {56, 9}};
    Mirel::Level::BattlePlayerSettingManager::GetInstance().SetAllServants(team);
    store.ClearData();
    StoreRole(R"(SvCombatInfo { SvCardID: 12 SvWeaponCardID: 6 WeaponPAtk: 60 }
                 SvCombatInfo { SvCardID: 12 SvWeaponCardID: 7 WeaponPAtk: 70 }
                 SvCombatInfo { SvCardID: 34 SvWeaponCardID: 8 WeaponPAtk: 80 }
                 SvCombatInfo { SvCardID: 56 SvWeaponCardID: 10 WeaponPAtk: 100 })");
    EXPECT_EQ(store.GetServant(12)->weaponPATK, 10 * weapon);
    EXPECT_EQ(store.GetServant(34)->weaponPATK, 80) << "nobody chose for him";
    EXPECT_EQ(store.GetServant(56)->weaponPATK, 100) << "the chosen one did not come";
  }
}

TEST_F(BattleDataStoreTest, RowsAreScaledAndZeroLimitsMeanNone) {
  TestCombat::StoreRows(kBasket);

  const SkillProperty& skill = Skill(24);
  EXPECT_THAT(
      (std::vector{skill.distanceMax, skill.distanceMaxCast, skill.chargeTime, skill.cd, skill.chargeRangeArg1}),
      ElementsAre(3.5f, 12, 0.25f, 2, 300));
  EXPECT_EQ(skill.targetArg5, -1);
  EXPECT_FALSE(skill.hasSepcialAnimation);
  EXPECT_EQ(skill.linkSkill[9], 25);
  EXPECT_EQ(Skill(25).distanceMax, kNoFloatLimit);
  EXPECT_EQ(Skill(25).distanceMaxCast, static_cast<float>(kNoIntLimit));

  const BuffProperty& buff = *store.GetBuffByID(31);
  EXPECT_FALSE(buff.isPositive);
  EXPECT_TRUE(store.GetBuffByID(32)->isPositive);
  EXPECT_THAT((std::vector{buff.maxDuration, buff.triggerDuration, store.GetBuffByID(32)->maxDuration}),
              ElementsAre(kNoFloatLimit, 0.5f, 1.5f));
  EXPECT_EQ(buff.buffPrefabLoop + "|" + buff.buffPrefabEnd, "effects/buff|");
  EXPECT_EQ(buff.interrupted_by_hp_forward_threshold, 70);
  EXPECT_EQ(buff.triggerSubLayerSkillID, 0);
  EXPECT_THAT(buff.attached_buff, ElementsAre(0, 0, 32));

  const TriggerVO& trigger = *store.GetTrigger(43);
  EXPECT_THAT((std::vector{trigger.maxTimes, trigger.TimerTimes, trigger.count}), testing::Each(kNoIntLimit));
  EXPECT_THAT((std::vector{trigger.time, trigger.rate, trigger.CycleValue}), ElementsAre(1.5f, 2500, 0.25f));
  EXPECT_THAT(trigger.inActiveCondition1, testing::FieldsAre(7, 5000000000, 0, 0, 0, 5));
  EXPECT_EQ(trigger.inActiveCondition.type, 0);
  EXPECT_EQ(store.GetTreeArgu(51)->arguments.back(), 40);

  const AgentVO& agent = *store.GetAgent(81);
  EXPECT_THAT((std::vector{agent.radius, agent.life_time, agent.property.PDM}), ElementsAre(2.5f, kNoFloatLimit, 1));
  EXPECT_THAT((std::vector{agent.max_distance, agent.destroy_by_hit_num, agent.destroy_by_hit_time}),
              ElementsAre(700, kNoIntLimit, 3));
}

TEST_F(BattleDataStoreTest, SkillsAndBuffsShareTheirArguments) {
  TestCombat::StoreRows(kBasket);
  const ParamsVO& script = store.GetBuffByID(31)->script;
  EXPECT_EQ(script.paramDic, Skill(24).param.paramDic);
  EXPECT_EQ(script.At(1), Value(int64_t{5000000000}));
  EXPECT_EQ(script.At(*ParamsVO::NumberOf("Argument4")), Value(-4));
  EXPECT_THAT(script.ToString(), testing::StartsWith("burnArgument0: text, Argument1: 5000000000, Argument2: 0, "));
  EXPECT_THAT(script.ToString(), testing::EndsWith("Argument30: 30, "));
  EXPECT_FALSE(ParamsVO::NumberOf("Argument31"));
  EXPECT_EQ(script.Int(31), 0);
  EXPECT_TRUE(Skill(25).param.At(1).IsNone()) << "its arguments were never sent";
}

TEST_F(BattleDataStoreTest, EachUnitGetsItsOwnCopyOfAMonster) {
  TestCombat::StoreRows(kBasket);
  EXPECT_THAT(MonsterKeys(), ElementsAre("7-1-3", "7-2-3", "7-3-3"));
  const auto elite = store.GetMonsterByID("7-2-3", true);
  EXPECT_EQ(elite->uuid, "7-2-3");
  EXPECT_THAT((std::vector{elite->property.HP, elite->property.BPCR.GetValue(), elite->followDistance,
                           elite->attack_interval_upper}),
              ElementsAre(5000, 0.15f, 1.5f, 3));
  EXPECT_THAT(elite->skillIds, ElementsAre(24, 404, 25));
  EXPECT_THAT(elite->GetSkillProperties(), ElementsAre(&Skill(25), &Skill(24)));
  EXPECT_EQ(elite->SummonMob1, 0);

  elite->property.HP = 1;
  EXPECT_EQ(store.__GetMob__("7-2")->property.HP, 5000);
  EXPECT_THAT(store.GetMonsterByID("7-2-3", false)->uuid, IsEmpty());
  EXPECT_EQ(store.GetBTPath("7-3"), "behavior/ext/melee");
}

TEST_F(BattleDataStoreTest, ARepeatedIdKeepsTheFirstRow) {
  TestCombat::StoreRows(kBasket);
  const auto buff = store.GetBuffByID(31);
  TestCombat::StoreRows(R"(
    EffectArgumentInfos { ID: 11 } SpellInfos { ID: 24 } SpellInfos { ID: 26 SpellEffectArgu: 11 } BuffInfos { ID: 31 }
    TriggerInfos { ID: 43 } BehaviorTreeArgumentInfos { ID: 51 } MobTypeInfos { ID: 71 } AgentInfos { ID: 81 }
    MobInfos { ID: 7 Level: 3 CurType: 2 MobTypeInfoElite: 71 })");
  EXPECT_EQ(Skill(24).cd, 2);
  EXPECT_EQ(Skill(26).param.Int(30), 30);
  EXPECT_EQ(store.GetBuffByID(31), buff);
  EXPECT_EQ(store.GetTrigger(43)->time, 1.5f);
  EXPECT_EQ(store.GetTreeArgu(51)->name, "melee");
  EXPECT_EQ(store.GetGroupByID(71)->behaviorTreeId, 51);
  EXPECT_EQ(store.GetAgent(81)->radius, 2.5f);
  EXPECT_EQ(store.__GetMob__("7-2")->property.HP, 5000);
  for (const char* line :
       {"Info.ID存在重复11", "重复的buffID:31", "重复的Trigger:43", " .ID存在重复51", "重复的agent：81"})
    EXPECT_EQ(log.Count(line), 1) << line;
}

TEST_F(BattleDataStoreTest, WhatIsMissingIsLoggedAndLeftOut) {
  TestCombat::StoreRows(R"(
    MobTypeInfos { ID: 72 BehaviorTreeId: 404 }
    MobInfos { ID: 1 CurType: 1 MobTypeInfoNormal: 404 } MobInfos { ID: 2 CurType: 9 }
    MobInfos { ID: 3 CurType: 1 MobTypeInfoNormal: 72 Model: "nameless" CombatConstType: 8 })");
  EXPECT_THAT(MonsterKeys(), ElementsAre("3-1-0"));
  EXPECT_FALSE(store.GetBTPath("3-1"));
  EXPECT_FALSE(store.GetBTPath("8-1"));
  EXPECT_FALSE(store.GetMonsterByID("", true));
  EXPECT_FALSE(store.GetBuffByID(5));
  store.InitBTTreePool({{"3-1", 2}, {"8-1", 2}});
  for (const char* line :
       {"UNFIND groupID = 404", "怪物类型解析 bug", "常量类型信息不存在 type=8", "Can not find mob 8-1", "!!!5"})
    EXPECT_GT(log.Count(line), 0) << line;

  StoreRole(R"(CommonAttr: [nan, 1e300] SpawnBuffLayer: [1, 2] PlayerAttr: [1, 2, 3, 4, 5, 6])");
  EXPECT_EQ(log.Count("wrong length"), 1);
  EXPECT_EQ(store.hero->property.HP + store.hero->property.BPATK.GetValue() + store.averageServantLevel, 0);
  EXPECT_THAT(store.hero->spawnBuffsLayer, IsEmpty());
}

TEST_F(BattleDataStoreTest, MessagesThatAreCutShortCrashNothing) {
  UtilLog::SetLogOpen(false);  // hundreds of complaints are to be expected
  const auto storeEveryPrefix = [&]<class M>(const M& whole, void (BattleDataStore::*save)(const M&)) {
    const std::string bytes = whole.SerializeAsString();
    for (size_t length = 0; length <= bytes.size(); ++length) {
      M part;
      part.ParsePartialFromString(bytes.substr(0, length));  // keeps what it could read
      store.ClearData();
      (store.*save)(part);
    }
  };
  storeEveryPrefix(MessageOf<combatmod::RoleCombatInfoProto>(kRole), &BattleDataStore::StoreRoleCombatInfo);
  EXPECT_EQ(store.GetServatns().size(), 2u);
  storeEveryPrefix(MessageOf<combatmod::Basket>(kBasket), &BattleDataStore::StoreBasket);
  EXPECT_EQ(store.monsters.size(), 3u);
}

TEST_F(BattleDataStoreTest, ClearingLeavesHeldRecordsAlive) {
  StoreRole(kRole);
  TestCombat::StoreRows(kBasket);
  const auto hero = store.GetHeroVO();
  const auto buff = store.GetBuffByID(31);
  store.ClearData();
  EXPECT_EQ(hero->triggers.back()->id, 42);
  EXPECT_EQ(buff->script.Int(30), 30);
  EXPECT_EQ(store.GetHeroVO()->level, 0);
  EXPECT_FALSE(store.GetServant(1001) || store.GetTrigger(41) || store.GetAgent(81) || store.__GetMob__("7"));
  EXPECT_FALSE(SkillTPLManager::GetInstance().GetSkillTPL(24));
}

TEST_F(BattleDataStoreTest, SummonsGetAsManyTreesAsAllTheirSummonersNeed) {
  TestCombat::StoreRows(R"(
    MobTypeInfos {}
    MobInfos { ID: 1 CurType: 1 SummonMob1: 3 SummonNum1: 2 }
    MobInfos { ID: 3 CurType: 1 Level: 1 }
    MobInfos { ID: 2 CurType: 3 SummonMob1: 3 SummonNum1: 3 SummonMob3: 3 SummonNum3: 4 }
    MobInfos { ID: 3 CurType: 1 Level: 2 })");
  EXPECT_TRUE(store.GenHeroMobDic() == BattleDataStore::PoolSizes({{"3-1", 9}}));
}

TEST_F(BattleDataStoreTest, LevelDifferencesRunFromMinusToPlusHundred) {
  combatmod::CombatTable table;
  for (int row = 1; row <= 201; ++row) table.add_levelmodify()->set_hitratelevelmodify(row);
  ConstTable::Instance().Store(table);
  for (const auto& [difference, modifier] : {std::pair{-101, 0}, {-100, 1}, {0, 101}, {100, 201}, {101, 0}})
    EXPECT_EQ(ConstTable::HRLM(difference), modifier) << difference;
  EXPECT_EQ(ConstTable::HLM(0), 0);
  EXPECT_EQ(ConstTable::HLM(1), 1000);
}

TEST_F(BattleDataStoreTest, HitRollsComeFromNumbersOrTheirTexts) {
  BattleDataStore::StoreRandomConst(
      nlohmann::json::parse(R"([[2500, "4", 1250.0, "2500"], [1], 7, [9e99, 2, null, 0]])"));
  EXPECT_THAT(HitRandom::table().at({2500, 4}), testing::FieldsAre(0.125f, 0.25f));
  EXPECT_EQ(log.Count("not a usable number"), 2);
}

}  // namespace
}  // namespace Tolvane
