// What the kinds do to a unit, and that they give it all back.
#include <gmock/gmock.h>

#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/buffs/kinds/CountingBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/fx/GEffectLine.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "support/TestDuel.h"

namespace Tolvane {
namespace {

constexpr int kTag = 4;  // a condition of attribute additions

// All that a buff may borrow from a unit, with numbers cut to three decimals.
std::string Belongings(Entity& unit) {
  std::string text;
  const auto add = [&text](std::string_view name, auto value) {
    const int64_t thousandths = std::llround(static_cast<double>(value) * 1000);
    if (thousandths != 0) text += fmt::format("{}={} ", name, thousandths);
  };
  for (int index = 1; index <= PropertiesVO::kAttributeCount; ++index) {
    add(fmt::format("base{}", index), unit.GetProperty()->GetValue(index));
    add(fmt::format("tagged{}", index), unit.GetProperty()->GetInteralValue(index, kTag));
  }
  const StateVO& s = unit.GetState();
  for (const int counter : {s.isBuffNagtiveImmue, s.isPhysicDamageImmue, s.isMagicDamageImmue, s.isHealImmue,
                            s.isStunImmue, s.isSilenceImmue, s.isNoMoveImmue, s.isPassiveShiftImmue, s.isDeathImmue,
                            s.isNoDeath, s.isAllImmue, s.isNotStunPassiveShiftImmue, s.isCannotChangeWeaponSharp})
    add("state", counter);
  add("holds", unit.stateMngr.stateMngrOOC.stateOOC().size());
  add("revival", unit.factorArr[Entity::FACTOR_DEATH_IMMUE]);
  add("move", unit.speeds().speedMove());
  add("animation", unit.speeds().speedAnim());
  add("stopped", unit.speeds().speedPause());
  add("shields", unit.GetShieldBuffDic() != nullptr);
  add("buffs", unit.buffs.size() + unit.buffCache.size());
  for (int group = 1; group <= BuffGroup::GROUP_COUNT; ++group)
    add("group", unit.buffGroup->GetBuffGroup(static_cast<BuffGroup::Name>(group)).size());
  return text;
}

using Kinds = TestDuel;

// Arguments with which each kind does the most. Kinds without an entry read 1500 everywhere.
const std::multimap<int, std::map<int, int64_t>> kLoadedArguments = {
    {3, {{4, 1}, {5, 2}, {6, 2}, {7, 1000}, {8, 50}, {13, 18}, {16, 500}, {18, 300}, {21, 4}, {24, 7}, {28, kTag}}},
    {3, {{4, 2}, {5, 15}, {8, 5000}, {13, 14}, {16, 2000}, {21, 16}, {24, 1000}, {28, kTag}}},
    {4, {{4, 3}, {5, 1}, {6, 1}}},
    {4, {{7, 16383 - 256 - 512}}},
    {14, {{4, 3000}}},
    {14, {{4, -3000}, {5, 1}}},
    {22, {{4, 3}, {5, 5000}, {6, 900}}},
    {23, {{4, 2}, {9, 2}, {12, 3}, {14, 5000}, {17, 999}}},
};

TEST_F(Kinds, EachGivesBackWhatItTookHoweverItEnds) {
  using Ending = std::function<void(Entity&, int64_t id)>;
  const auto dispel = [](bool silently) -> Ending {
    return [silently](Entity& unit, int64_t id) {
      for (const int layers : {1, 9})
        PackUtil::CreateDispelPack({{id}, {layers}, 0, true, silently}, &unit, &unit, 1, true);
    };
  };
  const Ending interrupt = [](Entity& unit, int64_t) { unit.RunDelegate(BattleStateEvent(2)); };
  const std::tuple<const char*, int, Ending> endings[] = {
      {"time", 2, [this](Entity&, int64_t) { field.Steps(10); }},
      {"interrupt", 1, interrupt},
      {"dispel", 2, dispel(false)},
      {"silent dispel", 2, dispel(true)},
      {"death", 2, [](Entity& unit, int64_t) { unit.SetHP(0); }},
      {"replacement", 2, [this](Entity& unit, int64_t) { Add(1, &unit)->OnDestory(); }},
      {"a second buff of its id", 3, interrupt},
      {"the battle's end", 3, [](Entity& unit, int64_t) { BuffUtil::RemoveAllBuffs(unit); }},
  };
  Define(1, 99, {}, "ReplaceType: 1");
  Arguments ordinary;
  for (int number = 4; number <= 30; ++number) ordinary[number] = 1500;
  std::multimap<int, Arguments> variants = kLoadedArguments;
  int kinds = 0;
  for (int kind = -1; kind <= 100; ++kind) {
    if (!BuffUtil::GetBuffByType(kind)) continue;
    ++kinds;
    if (!variants.contains(kind)) variants.emplace(kind, ordinary);
  }
  EXPECT_EQ(kinds, 33);

  int64_t id = 1;
  for (const auto& [kind, arguments] : variants) {
    for (const auto& [how, stackType, end] : endings) {
      if (kind == 29 && how == std::string_view("time")) continue;  // it has no life
      Define(++id, kind, arguments,
             fmt::format(R"(StackType: {} MaxDuration: 300 InterruptType: 5 ReplaceType: 1 BuffGroup: "2|3|5|6|12")",
                         stackType));
      defender = AddFighter({9, 0, 9}, TestField::kMonsterGroup);
      const std::string before = Belongings(*defender);
      Start(id, defender, 2);
      Add(id, defender, 3);
      Strike(1, kPhysical, 0);
      ASSERT_FALSE(defender->buffs.empty()) << "kind " << kind;
      end(*defender, id);
      field.Steps(1);
      EXPECT_EQ(Belongings(*defender), before) << "kind " << kind << " after " << how;
      defender->Remove();
    }
  }
}

TEST_F(Kinds, AnAttackSpeedThatOutlivesItsUnitIsNotTakenBackTwice) {
  Define(1, 15, {{4, 5000}});
  const auto haste = Start(1, defender);
  defender->SetHP(0);
  haste->OnDestory();
  EXPECT_EQ(defender->speeds().speedAnim(), 1);
}

TEST_F(Kinds, AttributesFollowTheLayers) {
  constexpr int kAttack = 2, kDodge = 15, kCrit = 18;
  const struct {
    const char* what;
    Arguments arguments;
    int index, tag;
    float start;
    std::array<float, 3> at2Then3Then1;
  } cases[] = {
      {"flat, by level", {{4, 1}, {5, kAttack}, {8, 30}, {9, 10}}, kAttack, 0, 1000, {1100, 1150, 1050}},
      {"bounded", {{4, 1}, {5, kAttack}, {8, 50}, {10, 30}}, kAttack, 0, 1000, {1060, 1090, 1030}},
      {"a share of another", {{4, 1}, {5, kAttack}, {6, 1}, {7, 100}}, kAttack, 0, 0, {20, 30, 10}},
      {"a rate, in the third group", {{4, 1}, {13, kAttack}, {21, kCrit}, {24, 1000}}, kCrit, 0, 0, {.2f, .3f, .1f}},
      {"under a tag", {{4, 1}, {5, kAttack}, {8, 50}, {12, kTag}}, kAttack, kTag, 7, {107, 157, 57}},
      {"chances to dodge", {{4, 2}, {5, kDodge}, {8, 5000}}, kDodge, 0, .2f, {.8f, .9f, .6f}},
      {"chances on their own", {{4, 2}, {5, kCrit}, {8, 2500}}, kCrit, 0, 0, {.5f, .75f, .25f}},
  };
  int64_t id = 0;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    const auto value = [&] { return defender->property.GetInteralValue(each.index, each.tag); };
    defender->property.SetValue(each.index, each.start, each.tag);
    Define(++id, 3, each.arguments, "StackType: 2");
    const auto buff = Add(id, defender, 2);
    EXPECT_NEAR(value(), each.at2Then3Then1[0], 1e-4);
    Add(id, defender);
    EXPECT_NEAR(value(), each.at2Then3Then1[1], 1e-4);
    buff->SubLayer(2);
    EXPECT_NEAR(value(), each.at2Then3Then1[2], 1e-4);
    buff->OnDestory();
    EXPECT_NEAR(value(), each.start, 1e-4);
  }
}

TEST_F(Kinds, BorrowedHitPointsDoNotTakeTheOthersAlong) {
  Define(1, 3, {{4, 1}, {5, 99}, {8, 50}});
  Add(1, defender)->OnDestory();
  EXPECT_EQ(defender->property.HP, 1000);
}

TEST_F(Kinds, AnAbsorbedAttributeIsCappedForEachUnit) {
  constexpr int kCurrentTarget = 1;
  Define(1, 23, {{4, kCurrentTarget}, {9, 2}, {12, 4}, {14, 5000}, {15, 5}, {17, 40}, {18, 5}});
  defender->currentTarget = attacker;
  Add(1, defender);
  EXPECT_EQ(defender->property.BPDEF.GetValue(), 50);
}

TEST_F(Kinds, SpeedsCountTheLayersOrNot) {
  Define(1, 14, {{4, 2500}}, "StackType: 2");
  Define(2, 14, {{4, 1250}, {5, 1}}, "StackType: 2");
  Define(3, 15, {{4, -1250}}, "StackType: 2");
  for (const int id : {1, 2, 3, 1, 2, 3}) Add(id, defender, 2);
  EXPECT_EQ(defender->speeds().speedMove(), 2.125f);
  EXPECT_EQ(defender->speeds().speedAnim(), 0.5f);
}

TEST_F(Kinds, HoldsAreCountedAndImmunitiesRefuseThem) {
  Define(1, 4, {{4, 5}, {5, 1}});
  Define(2, 4, {{4, 3}});
  const auto first = Add(1, defender);
  auto timeStop = Add(2, defender);
  EXPECT_TRUE(defender->speeds().speedPause());
  timeStop->OnDestory();
  EXPECT_TRUE(defender->stateMngr.IsStuned() && defender->stateMngr.IsSilenced());

  defender->GetState().isStunImmue = 1;
  timeStop = Add(2, defender);
  EXPECT_FALSE(defender->speeds().speedPause());
  timeStop->OnDestory();
  EXPECT_EQ(defender->stateMngr.GetStunedCounter(), 1);  // it lifts no hold that it did not place
  first->OnDestory();
  EXPECT_FALSE(defender->stateMngr.IsStuned());
}

TEST_F(Kinds, AStunThatBeginsOrEndsWhileTimeStandsStillShowsAfterwards) {
  Define(1, 16);
  auto& conditions = defender->stateMngr.stateMngrOOC;
  for (const auto& [condition, stunned] :
       {std::pair{CLStateOOC::stun, CLState::Forced2Stun}, {CLStateOOC::modfinypost, CLState::PostPull}}) {
    SCOPED_TRACE(static_cast<int>(condition));
    const auto pause = Add(1, defender);
    conditions.addState(condition);
    pause->OnDestory();
    EXPECT_TRUE(defender->stateMngr.Is(stunned));
    const auto next = Add(1, defender);
    conditions.subState(condition);
    next->OnDestory();
    EXPECT_TRUE(defender->stateMngr.Is(CLState::StandByAndGuard));
  }
}

TEST_F(Kinds, AKnockUpThrowsEvenTheImmuneAwayFromTheCaster) {
  Define(1, 4, {{4, 4}}, "MaxDuration: 600");
  defender->GetState().isStunImmue = 1;
  Add(1, defender);
  field.Steps(8);
  EXPECT_TRUE(defender->stateMngr.IsFlying());
  EXPECT_EQ(defender->stateMngr.GetStunedCounter(), 0);
  EXPECT_GT(defender->feetPosition().z, 3.1f);
}

TEST_F(Kinds, ASecondLifeIsNotCounted) {
  Define(1, 4, {{7, 256 | 512}, {8, 100}, {9, 15}});
  Define(2, 4, {{7, 256 | 512}, {8, 130}});
  const auto first = Add(1, defender);
  EXPECT_EQ(defender->factorArr[Entity::FACTOR_DEATH_IMMUE], 130);
  Add(2, defender);
  first->OnDestory();
  EXPECT_EQ(std::pair(defender->GetState().isDeathImmue, defender->GetState().isNoDeath), std::pair(0, 1));
  EXPECT_EQ(defender->factorArr[Entity::FACTOR_DEATH_IMMUE], 0);
}

TEST_F(Kinds, AttackIntervalsStayChanged) {
  Define(1, 20, {{4, 5000}, {5, 500}, {6, 1}});
  const auto monster = field.AddMonster({5, 0, 0});
  monster->monsterVO->attack_interval_upper = 4;
  Add(1, monster)->OnDestory();
  EXPECT_EQ(monster->monsterVO->attack_interval_upper, 8.5f);
}

TEST_F(Kinds, TheDrainingShield) {
  Define(1, 22, {{6, 5}, {8, 30}});
  const auto draining = Start(1, defender);
  EXPECT_EQ(defender->GetShieldBuffDic()->begin()->second, 4);
  PausePool::PauseSkill();
  field.Steps(4);
  EXPECT_TRUE(draining->isDestroy);

  Define(2, 22, {{10, 1}, {11, 1000}, {13, 2}, {14, 5000}, {15, 1}}, "StackType: 1");
  attacker->property.BPATK.SetBasicValue(60);
  const auto shield = std::static_pointer_cast<BuffReduceAbsorbShield>(Add(2, defender, 2));
  EXPECT_EQ(shield->absorbValue, 60);
  Add(2, defender, 2);
  EXPECT_EQ(shield->absorbValue, 100 + 30);
}

TEST_F(Kinds, APoisonUsesItsCasterThenTheSnapshotThenNothing) {
  Define(1, 1, {{4, 1000}, {14, 1}, {15, 1}}, "PeriodicTime: 100");
  const Ref<Fighter> other = AddFighter({5, 0, 0}, TestField::kMonsterGroup);
  BuffUtil::AddBuff(1, defender, attacker, BuffSourcePropDTO::CreateBuffSourceWrapper(attacker->property, 1, 0), 3);
  Add(1, other, 3);
  attacker->property.BPATK.SetBasicValue(200);
  field.Steps(4);
  EXPECT_EQ(std::pair(defender->property.HP, other->property.HP), std::pair(940.f, 940.f));
  attacker->Remove();
  field.Steps(4);
  EXPECT_EQ(std::pair(defender->property.HP, other->property.HP), std::pair(910.f, 940.f));
}

TEST_F(Kinds, HealsOverTime) {
  Define(1, 2, {{4, 1000}, {6, 50}, {8, 1}}, "PeriodicTime: 100");
  Define(2, 28, {{4, 500}}, "PeriodicTime: 100");
  attacker->property.HP = defender->property.HP = 100;
  Add(1, attacker, 2);
  Add(2, defender, 2);
  field.Steps(4);
  EXPECT_EQ(std::pair(attacker->property.HP, defender->property.HP), std::pair(130.f, 100.f));
  defender->battleStateDelegate(BattleStateEvent(BattleStateEvent::TYPE_ENTER));
  field.Steps(4);
  EXPECT_EQ(defender->property.HP, 200);
}

TEST_F(Kinds, ADamageCounterCastsForEachThresholdPassed) {
  const struct {
    const char* what;
    int threshold, flush, blow, type;
    size_t casts;
    float rest;
  } cases[] = {
      {"keeps the rest", 100, 1, 350, kPhysical, 3, 50},
      {"or not", 100, 0, 350, kPhysical, 1, 0},
      {"must pass it", 100, 1, 100, kPhysical, 0, 100},
      {"true damage too", 100, 1, 200, kTrue, 1, 100},
      {"no magic", 100, 1, 350, kMagical, 0, 0},
      {"no threshold", 0, 1, 350, kPhysical, 1, 0},
      {"a hundred at most", 1, 1, 350, kPhysical, 100, 250},
  };
  int64_t id = 0;
  for (const auto& each : cases) {
    Define(++id, 18, {{1, kSkill}, {4, 2}, {5, 1}, {8, each.threshold}, {11, each.flush}, {12, 2}});
    const auto counter = std::static_pointer_cast<BuffDamageTotal>(Start(id, defender));
    defender->property.HP = TestField::kHP;
    defender->casts.clear();
    Strike(each.blow, each.type);
    EXPECT_EQ(defender->casts.size(), each.casts) << each.what;
    EXPECT_EQ(counter->total, each.rest) << each.what;
    counter->OnDestory();
  }
}

TEST_F(Kinds, AnAttackCounterHearsSummonsAndDoesNotFeedOnItsOwnCasts) {
  Define(1, 18, {{1, kSkill}, {4, 1}, {5, 1}, {8, 10}, {12, 2}});
  const Ref<Fighter> master = AddFighter({5, 0, 0}, TestField::kHeroGroup);
  attacker->SetMaster(master);
  Start(1, attacker);
  Start(1, master);
  master->onCast = [this] { Throw(20); };
  Throw(20);
  EXPECT_EQ(std::pair(attacker->casts.size(), master->casts.size()), std::pair(0ul, 1ul));
}

TEST_F(Kinds, ALinkLineStaysUntilItsMarkGoes) {
  Define(1, 99);
  Define(2, 53, {{1, 1}, {2, 404}});  // its line effect is missing
  const Ref<Fighter> other = AddFighter({5, 0, 0}, TestField::kMonsterGroup);
  const auto mark = Start(1, defender), unlinked = Start(1, other);
  const Ref<GEffectLine> line = mark->effectLine = SceneObject::Create("line")->Add<GEffectLine>();
  Start(2, attacker)->OnDestory();
  EXPECT_TRUE(line && mark->effectLine == line && !unlinked->effectLine);
  line->_typeLineAnimEnd = GEffectLineAnim::None;  // or it would retract first
  mark->OnDestory();
  EXPECT_FALSE(line);
}

class LinkKinds : public TestDuel {
 protected:
  LinkKinds() : TestDuel({.shippedTables = true}) {}
};

TEST_F(LinkKinds, EachMarkedUnitButItsOwnHasOneLine) {
  constexpr int64_t kLine = 9810000007;
  Define(1, 99);
  Define(2, 53, {{1, 1}, {2, kLine}});
  const auto mark = Start(1, defender), own = Start(1, attacker);
  Start(2, attacker);
  field.Steps(1);
  const Ref<GEffectLine> line = mark->effectLine;
  EXPECT_TRUE(line && !own->effectLine);
  field.Steps(1);
  EXPECT_EQ(mark->effectLine, line);
  line->destroy();
  field.Steps(2);
  EXPECT_TRUE(mark->effectLine) << "a lost line is drawn anew";

  defender->Remove();
  field.Steps(30);
  EXPECT_THAT(engine::FindAll<GEffectLine>(), testing::IsEmpty()) << "it goes with its unit";
}

class WeaponKinds : public TestDuel {
 protected:
  static constexpr int64_t kResting = TestCombat::kWeapons[1];

  WeaponKinds() : TestDuel({.shippedTables = true}) {
    TestCombat::Store();
    hero = TestCombat::EnterHero({-5, 0, -5});
    field.Steps(60);
  }
  BuildPowerAndSharp& Gauges() const { return hero->GetBuildPowerAndSharp(); }

  Ref<HeroEntity> hero;
};

TEST_F(WeaponKinds, SharpnessChangesFromTheFirstStackingOnAndComesBack) {
  Define(1, 29, {{4, 5000}, {7, 3}}, "StackType: 2 MaxDuration: 100");
  const auto buff = Start(1, hero);
  EXPECT_EQ(Gauges().GetWeaponSharpMax(kResting), 100);
  Add(1, hero);
  Add(1, hero);
  field.Steps(10);
  EXPECT_EQ(Gauges().GetWeaponSharpMax(kResting), 150);
  EXPECT_EQ(Gauges().GetSharpvalue().Find(kResting)->recovery, 4 + 3);
  buff->OnInterupt();
  EXPECT_EQ(Gauges().GetWeaponSharpMax(kResting), 100);
  EXPECT_EQ(Gauges().GetSharpvalue().Find(kResting)->recovery, 4);
}

TEST_F(WeaponKinds, TheSharpnessLockLastsAsLongAsItsBuff) {
  Define(1, 4, {{7, 8192}}, "StackType: 1 MaxDuration: 4000");
  const auto lock = Add(1, hero);
  EXPECT_EQ(hero->getWeaponSharpLockTime(hero->currWpServantCardID, 3), 1);
  Add(1, hero);  // a second application renews both
  EXPECT_EQ(hero->getWeaponSharpLockTime(hero->currWpServantCardID, 0), 4);
  lock->OnDestory();
  EXPECT_EQ(hero->getWeaponSharpLockTime(hero->currWpServantCardID, 0), 0);
}

TEST_F(WeaponKinds, ARestingWeaponReportsWholeHundredsAndAllAtItsMaximum) {
  Gauges().ChangeSharpvalue({{kResting, {.sharpMax = 290, .recovery = -4}}});
  Define(1, 51, {{1, kResting}}, "PeriodicTime: 100 BuffTriggerTick: 700");
  const auto buff = Add(1, hero);
  for (const auto& [sharpness, reported] : {std::pair{350, 200}, {380, 0}, {390, 90}}) {
    buff->valueParam.weaponSharpChangeValue = 0;
    Gauges().ChangeWeaponSharp(kResting, sharpness);
    field.Steps(4);
    EXPECT_EQ(buff->valueParam.weaponSharpChangeValue, reported) << sharpness;
  }
}

TEST_F(WeaponKinds, AnInterruptRaisesAMonsterWithAShareOfTheCaster) {
  TestCombat::StoreRows(
      R"(MobInfos { ID: 9001 Level: 2 CurType: 1 MobTypeInfoNormal: 9101 Model: "mob_slime" Hp: 1 })");
  Define(1, 52, {{1, 9001}, {4, 5}, {5, 5000}, {6, 2000}, {7, 10}, {8, 5}, {9, 5000}});
  Add(1, defender, 2)->OnInterupt();
  const MonsterList raised = EntityPool::GetInstance().GetAllMonsterEntity();
  ASSERT_EQ(raised.size(), 1u);
  EXPECT_EQ(raised[0]->Master(), hero);
  EXPECT_EQ(std::pair(raised[0]->GetProperty()->HP, raised[0]->GetProperty()->BPATK.GetValue()),
            std::pair(220.f, 50.f));

  attacker->Remove();
  field.Steps(1);
  Add(1, defender, 2)->OnInterupt();  // without its caster
  EXPECT_EQ(EntityPool::GetInstance().GetAllMonsterEntity().size(), 1u);
}

}  // namespace
}  // namespace Tolvane
