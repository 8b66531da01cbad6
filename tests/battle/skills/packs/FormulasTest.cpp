// The damage, heal and rate formulas, and the rolls made with them.
#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "support/TestDuel.h"

namespace Tolvane {
namespace {

using Values = std::vector<std::pair<PropertyValue PropertiesVO::*, float>>;
using P = PropertiesVO;

class Formulas : public TestDuel {
 protected:
  static void Set(Fighter& unit, const Values& values) {
    for (const auto& [attribute, value] : values) (unit.property.*attribute).SetBasicValue(value);
  }
  Combatant Attacker() const { return *Combatant::Of(attacker); }
  Combatant Defender() const { return *Combatant::Of(defender); }

  // The share of so many rolls for which `counts` holds.
  template <class Counts>
  float Share(const DamageOrder& order, Counts counts) {
    constexpr int kRolls = 4000;
    int count = 0;
    for (int i = 0; i < kRolls; ++i) count += counts(PackUtil::CalulateParam(attacker, defender, order));
    return static_cast<float>(count) / kRolls;
  }
};

TEST_F(Formulas, Damage) {
  ConstTable::Instance().IPDLMDic[7] = 400;
  defender->level = 7;
  const NumericParam full{.SPPDmgP = 1, .SPMDmgP = 1};
  const struct {
    const char* what;
    Values attacker, defender;
    NumericParam terms;
    int type;
    PackParam outcome;
    NumericResult expected;
  } cases[] = {
      {"equal defence halves", {}, {{&P::BPDEF, 100}}, full, kPhysical, {}, {50}},
      {"a crit", {{&P::BPCM, 1.5f}}, {{&P::BPDEF, 100}}, full, kPhysical, {.isPhasicCrit = true}, {75}},
      {"crits are by type", {{&P::BPCM, 2}, {&P::BMCM, 3}}, {}, full, 3, {.isMagicCrit = true}, {100, 300}},
      {"all defence ignored", {{&P::BIPDR, 1.4f}}, {{&P::BPDEF, 100}}, full, kPhysical, {}, {100}},
      {"a rating at the defender's level", {{&P::AIPDV, 200}}, {{&P::BPDEF, 200}}, full, kPhysical, {}, {50}},
      {"a rating without a divisor", {{&P::AIMDV, 200}}, {{&P::BMDEF, 100}}, full, kMagical, {}, {0, 50}},
      {"shares, then flats", {{&P::APAP, .5f}}, {}, {.SPPAP = .5f, .BFPAV = 20, .BFPDmgP = 2}, kPhysical, {}, {440}},
      {"modifiers", {{&P::APDmgM, 20}, {&P::APDmgPM, .5f}}, {{&P::DPPDmgPM, .25f}}, full, kPhysical, {}, {150}},
      {"no percentage, no damage", {}, {}, {}, 3, {}, {}},
      {"true damage", {}, {{&P::DPCDmgPM, .2f}}, {.SPCDmg = 300}, kTrue, {}, {0, 0, 240}},
      {"no attack against no defence", {{&P::BPATK, 0}}, {}, full, kPhysical, {}, {}},
      {"an overflow", {{&P::BPATK, 1e30f}}, {}, full, kPhysical, {}, {}},
  };
  const PropertiesVO plain = attacker->property;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    attacker->property = defender->property = plain;
    Set(*attacker, each.attacker);
    Set(*defender, each.defender);
    const NumericResult result = NumberCalulater::DoDamage(attacker, defender, each.terms, each.type, 1, each.outcome);
    EXPECT_FLOAT_EQ(result.physicBlood, each.expected.physicBlood);
    EXPECT_FLOAT_EQ(result.magicBlood, each.expected.magicBlood);
    EXPECT_FLOAT_EQ(result.nullBlood, each.expected.nullBlood);
  }
}

TEST_F(Formulas, ASnapshotStandsInForTheAttacker) {
  const BuffSourcePropDTO snapshot{attacker->property};
  Set(*attacker, {{&P::BPATK, 5}});
  EXPECT_EQ(NumberCalulater::DoDamage(attacker, defender, {.SPPDmgP = 1}, kPhysical, 2, {}, &snapshot).Total(), 200);
  EXPECT_EQ(NumberCalulater::DoDamage(nullptr, defender, {.SPPDmgP = 1}, kPhysical, 2, {}).Total(), 0);
}

TEST_F(Formulas, Heals) {
  Set(*attacker, {{&P::BMATK, 300}, {&P::AHealPM, .5f}});
  const NumericParam terms{.SPMHP = 1, .SPMHV = 100, .SPHealP = 1};
  defender->property.HM = 2;
  EXPECT_FLOAT_EQ(NumberCalulater::DoHeal(attacker, defender, terms, 2), 1.5f * (300 + 100) * 2);
  defender->property.HM = 0;  // counts as 1
  EXPECT_FLOAT_EQ(NumberCalulater::DoHeal(attacker, defender, terms, 1), 1.5f * (600 + 100));

  const Ref<Entity> monster = field.AddMonster({5, 0, 0});
  const auto modulusAt = [&](int level) { return NumericCombinParam::HealP({}, {}, terms, monster, level); };
  EXPECT_EQ(modulusAt(1), 1);
  ConstTable::Instance().MEHMArr = {2, 3};
  EXPECT_EQ((std::array{modulusAt(0), modulusAt(1), modulusAt(2), modulusAt(99)}), (std::array{2.f, 2.f, 3.f, 3.f}));
}

TEST_F(Formulas, RatesLeaveEachOtherRoom) {
  Set(*attacker, {{&P::BHR, 1.2f}, {&P::BPCR, 0.9f}});
  Set(*defender, {{&P::BDR, 0.3f}});
  EXPECT_NEAR(NumberCalulater::FDR(Attacker(), Defender(), {}, 1), 0.1f, 1e-6);
  EXPECT_NEAR(NumberCalulater::FPCR(Attacker(), Defender(), {}, 1), 0.7f, 1e-6);  // the defender against itself
  Set(*attacker, {{&P::BHR, 0.2f}});
  EXPECT_NEAR(NumberCalulater::FMR(Attacker(), Defender(), {}, 1), 0.8f, 1e-6);
  EXPECT_NEAR(NumberCalulater::FDR(Attacker(), Defender(), {}, 1), 0.2f, 1e-6);
}

TEST_F(Formulas, LevelDifferencesSpareTheSideOfABeginner) {
  const Ref<HeroEntity> hero = field.AddHero({5, 0, 0});
  hero->heroVO->level = 10;
  EXPECT_EQ(NumberCalulater::LevelDifference(0, 30, 12), std::nullopt);
  EXPECT_EQ(NumberCalulater::LevelDifference(1, 30, 12), 2);
  hero->heroVO->level = 11;
  EXPECT_EQ(NumberCalulater::LevelDifference(0, 30, 12), 1);
  EXPECT_EQ(NumberCalulater::LevelDifference(0, 4, 12), 8);

  ConstTable::Instance().HRLMDic[11] = -0.25f;
  EXPECT_EQ(NumberCalulater::FMR(Attacker(), Defender(), {}, 12), 0.25f);
}

TEST_F(Formulas, OnlyCommonAttacksMissAndEachTypeRollsAgain) {
  Set(*attacker, {{&P::BHR, 0.8f}, {&P::BPCR, 0.25f}});
  Set(*defender, {{&P::BDR, 0.3f}, {&P::BHR, 1}});
  const auto hit = [](PackParam outcome) { return outcome.isHit; };
  const auto dodge = [](PackParam outcome) { return outcome.isDodge; };
  const auto crit = [](PackParam outcome) { return outcome.isPhasicCrit; };
  const auto common = [](int type) { return DamageOrder{.type = type, .isSkill = true, .isCommonAtk = true}; };
  constexpr float kNoise = 0.03f;

  EXPECT_NEAR(Share(common(kPhysical), hit), 0.5f, kNoise);
  EXPECT_NEAR(Share(common(kPhysical), dodge), 0.3f, kNoise);
  EXPECT_NEAR(Share(common(kPhysical), crit), 0.25f, kNoise);
  EXPECT_NEAR(Share(common(kPhysical | kTrue), hit), 0.75f, kNoise);
  EXPECT_NEAR(Share(common(kPhysical | kTrue), dodge), 0.09f, kNoise);
  EXPECT_NEAR(Share(common(kPhysical | kTrue), crit), 0.25f, kNoise);
  EXPECT_EQ(Share({.type = kPhysical | kTrue, .isSkill = true}, hit), 1);
  EXPECT_NEAR(Share({.type = kPhysical | kTrue, .isSkill = true}, crit), 0.4375f, kNoise);
  EXPECT_EQ(Share({.type = kPhysical, .isCommonAtk = true}, crit), 0);  // a buff's tick
  EXPECT_EQ(PackUtil::CalulateParam(attacker, defender, common(0)), PackParam());
}

TEST_F(Formulas, ASureHitStaysDodged) {
  Set(*defender, {{&P::BDR, 1}});
  const auto pack = PackUtil::CreateDamagePack(
      attacker, defender, {},
      {.type = kPhysical, .isSkill = true, .isCommonAtk = true, .damage = 9, .isMustHit = true});
  EXPECT_EQ(pack->param, (PackParam{.isHit = true, .isDodge = true}));
  field.Steps(1);
  EXPECT_EQ(defender->property.HP, 1000);
}

TEST_F(Formulas, PacksWithoutDamageRollOnlyAgainstEnemies) {
  ConstTable::Instance().DSPHR = 0;
  EXPECT_FALSE(PackUtil::CreatePackParamByNonDamageType(attacker, *defender, 1, false).isHit);
  EXPECT_TRUE(PackUtil::CreatePackParamByNonDamageType(attacker, *defender, 1, true).Lands());
  EXPECT_TRUE(PackUtil::CreatePackParamByNonDamageType(attacker, *attacker, 1, false).Lands());
  ConstTable::Instance().DSPHR = 1;
  EXPECT_TRUE(PackUtil::CreatePackParamByNonDamageType(attacker, *defender, 1, false).Lands());

  ConstTable::Instance().DSPHR = 0;
  ConstTable::Instance().campList = {{0, 1, 2}};  // neither friends nor enemies
  EntityPool::GetInstance().CreateTable();
  EXPECT_TRUE(PackUtil::CreatePackParamByNonDamageType(attacker, *defender, 1, false).Lands());
}

TEST_F(Formulas, CritStarsAreSpentOnlyWhenTheySuffice) {
  Define(1, 17, {{4, 1000}}, R"(BuffGroup: "12" StackType: 2)");
  const auto star = Start(1, attacker, 2);
  const auto rate = [&](int type, int tag) {
    return PackUtil::CheckCritStarBuffs(*attacker, {.75f, 0}, type, tag).physical;
  };
  EXPECT_EQ(rate(kPhysical, 8), 0.75f);
  Add(1, attacker, 2);
  EXPECT_EQ(rate(kPhysical, 0), 0.75f);             // no common attack
  EXPECT_EQ(rate(kPhysical | kMagical, 8), 0.75f);  // its layers are worth no magical chance
  PackUtil::CalulateParam(attacker, defender, {.type = kPhysical, .isSkill = true, .damageTag = 8 | 1024});
  EXPECT_EQ(star->layerCount(), 4);
  EXPECT_EQ(rate(kPhysical, 8), 1);
  EXPECT_EQ(star->layerCount(), 1);
}

TEST_F(Formulas, DodgeStarsBuyASureDodgeUnlessBarred) {
  Define(1, 30, {{4, 2500}}, R"(BuffGroup: "13")");
  Define(2219900005, 99);
  const auto star = Start(1, defender, 3), bar = Start(2219900005, defender);
  EXPECT_EQ(PackUtil::CheckDodgeStarBuffs(*defender, 0.1f, 0.2f), 0.2f);
  bar->OnDestory();
  EXPECT_EQ(PackUtil::CheckDodgeStarBuffs(*defender, 0.1f, 0.2f), 0.9f);
  EXPECT_TRUE(star->isDestroy);
}

TEST_F(Formulas, OnlyTheHerosCommonAttacksTakeTheHighCritRate) {
  Define(1, 19, {{4, 8000}}, R"(BuffGroup: "12")");
  const Ref<HeroEntity> hero = field.AddHero({5, 0, 0});
  Add(1, hero);
  Add(1, attacker);
  EXPECT_EQ(PackUtil::CheckCritHighBuffs(*hero, 0.1f, true), 0.8f);
  EXPECT_EQ(PackUtil::CheckCritHighBuffs(*hero, 0.1f, false), 0.1f);
  EXPECT_EQ(PackUtil::CheckCritHighBuffs(*attacker, 0.1f, true), 0.1f);
}

}  // namespace
}  // namespace Tolvane
