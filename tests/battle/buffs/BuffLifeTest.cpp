// What all buffs share: life, ticks, interrupts, stacking, replacement and attached buffs.
#include <gmock/gmock.h>

#include "battle/buffs/BuffGroup.h"
#include "battle/skills/StateVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

constexpr int kMark = 99;

class BuffLife : public TestDuel {
 protected:
  int StepsUntilGone(const BuffUtil::Buff& buff) {
    int steps = 0;
    for (; !buff->isDestroy && steps < 200; ++steps) field.Steps(1);
    return steps;
  }
  size_t Count() const { return defender->buffs.size() + defender->buffCache.size(); }
};

TEST_F(BuffLife, TicksAndEndsOnItsFramesAndIsThenFreed) {
  Define(1, kMark, {}, "MaxDuration: 2500 PeriodicTime: 1000 BuffTriggerTick: 11 BuffTriggerEnd: 12");
  const std::weak_ptr<BuffEntity> buff = Add(1, defender);
  std::map<int, std::string> eventsByStep;
  for (int step = 0; step < 100; ++step) {
    if (!defender->events.empty()) eventsByStep[step] = std::exchange(defender->events, "");
    field.Steps(1);
  }
  EXPECT_EQ(eventsByStep,
            (std::map<int, std::string>{{0, "Buff1:1 "}, {31, "Buff1:2 "}, {62, "Buff1:2 "}, {76, "Buff1:4 "}}));
  ASSERT_EQ(defender->casts.size(), 3u);
  EXPECT_EQ(defender->casts[2].skillId, 12);
  EXPECT_NEAR(defender->casts[1].values.buffPassedTime, 62'000 / 30.0, 0.01);
  EXPECT_TRUE(buff.expired());
}

TEST_F(BuffLife, ThePassedTimeOfAnEndlessBuffCountsFromItsStart) {
  Define(1, kMark, {}, "PeriodicTime: 1000 BuffTriggerTick: 11");
  field.Steps(50);
  Add(1, defender);
  field.Steps(31);
  EXPECT_NEAR(defender->casts.at(0).values.buffPassedTime, 31'000 / 30.0, 0.01);
}

TEST_F(BuffLife, APauseDoesNotShortenIt) {
  Define(1, kMark, {}, "MaxDuration: 1000");
  const auto buff = Start(1, defender);
  PausePool::PauseSkill();
  field.Steps(50);
  PausePool::ResumeSkill();
  EXPECT_EQ(StepsUntilGone(buff), 30);
}

TEST_F(BuffLife, ABuffThatMayNotTickDoesNotEndEither) {
  Define(1, kMark, {}, "MaxDuration: 100 PeriodicTime: 50 TickInactiveOutOfBattle: 1");
  Define(2, kMark, {}, "MaxDuration: 500 PeriodicTime: 50");
  const auto peaceful = Start(1, defender), over = Start(2, attacker);
  BuffUtil::PauseAllBuffs(*attacker);
  field.Steps(30);
  EXPECT_FALSE(peaceful->isDestroy || over->isDestroy);
  TestField::BeginFight();
  EXPECT_EQ(StepsUntilGone(peaceful), 1);
}

TEST_F(BuffLife, AUnitTakesNoMoreThanTwoHundred) {
  engine::TestLog log;
  Define(1, kMark, {}, "StackType: 3 PeriodicTime: 100 BuffTriggerTick: 11");
  defender->onCast = [this] { Add(1, defender); };
  Add(1, defender);
  field.Steps(40);  // each tick doubles them
  EXPECT_EQ(Count(), 200u);
  EXPECT_EQ(log.Count("no more than 200 buffs"), 1);
}

TEST_F(BuffLife, InterruptBits) {
  const Ref<HeroEntity> hero = field.AddHero({9, 0, 0});
  TestCombat::StoreRows("SpellInfos { ID: 701 SpellType: 2 }");
  Define(50, 4, {{4, 5}}, "MaxDuration: 100");
  using Act = std::function<void()>;
  const auto raise = [this](auto event) -> Act { return [=, this] { defender->RunDelegate(event); }; };
  const auto setHP = [this](int hp) -> Act { return [=, this] { defender->SetHP(hp); }; };
  const auto hitBy = [&](Ref<Entity> unit, bool isMiss, int tag) {
    HitEvent event(unit, true, isMiss);
    event.defencer = defender;
    event.valueParam.damageTag = tag;
    return raise(event);
  };
  const auto startOf = [&](int64_t skill) {
    SkillEvent event(skill, SkillEvent::TYPE_SKILL_START);
    event.source = defender;
    return raise(event);
  };
  const Act hit = hitBy(attacker, false, 8), strike = [this] { Strike(1); };
  const Act attack = [this] { PackUtil::CreateDamagePack(defender, attacker, {}, {.damageTag = 16}); };

  // The last act of each row interrupts, and none before it.
  const std::pair<const char*, std::vector<Act>> cases[] = {
      {"4", {raise(BattleStateEvent(1)), raise(BattleStateEvent(2))}},
      {"8", {raise(WeaponSharpEvent()), raise(WeaponEvent(0, 2))}},
      {"16 InterruptedByHit: 3", {hit, hitBy(attacker, true, 0), hit, hit}},
      {"16", {attack, raise(HitEvent())}},
      {"32", {hit, [this] { Add(50, defender); }}},
      {"128 InterruptedByAttack: 2", {attack, raise(AttackEvent()), attack}},
      {"256 InterruptedByDamage: 2", {strike, hit, strike}},
      {"512", {raise(WeaponEvent(0, 2)), raise(WeaponSharpEvent())}},
      {"1024 InterruptedByPlayerNormalAttack: 2",
       {hit, hitBy(hero, false, 8), hitBy(hero, false, 0), hitBy(hero, true, 8)}},
      {"4096 InterruptedByHpForwardThreshold: 500", {setHP(500), setHP(499)}},
      {"2048 InterruptedByHpBackwardThreshold: 700", {setHP(700), setHP(701)}},
      {"8192", {startOf(kSkill), startOf(404), startOf(701)}},
      {"16384 MaxStack: 3 StackType: 2", {[this] { Add(13, defender); }, [this] { Add(13, defender); }}},
      {"1", {strike, setHP(0)}},
  };
  int64_t id = 0;
  for (const auto& [fields, acts] : cases) {
    Define(++id, kMark, {}, std::string("BuffTriggerInterrupt: 11 InterruptType: ") + fields);
    const auto buff = Start(id, defender);
    defender->casts.clear();
    for (const Act& act : acts) {
      EXPECT_FALSE(buff->isDestroy) << fields;
      act();
      field.Steps(2);
    }
    EXPECT_TRUE(buff->isDestroy) << fields;
    EXPECT_EQ(defender->casts.size(), 1u) << fields;
  }
}

TEST_F(BuffLife, DeathSparesOnlyRunningBuffsWithoutItsBit) {
  Define(1, kMark);
  Define(2, kMark);
  const auto running = Start(1, defender), waiting = Add(2, defender);
  defender->SetHP(0);
  EXPECT_FALSE(running->isDestroy);
  EXPECT_TRUE(waiting->isDestroy);
  EXPECT_EQ(Add(2, defender), nullptr);
}

TEST_F(BuffLife, OneThatFinishesInItsOwnStartLeavesNothingBehind) {
  Define(1, 10, {{4, -5000}}, R"(InterruptType: 16384 BuffGroup: "3")");
  EXPECT_TRUE(Add(1, defender)->isDestroy);
  EXPECT_EQ(Count(), 0u);
  EXPECT_EQ(Strike(100), 100);
}

TEST_F(BuffLife, StackingRules) {
  const struct {
    int rule, layers;
    size_t buffs;
    int stepsLeft;
  } cases[] = {{1, 3, 1, 31}, {2, 5, 1, 31}, {3, 3, 2, 11}, {4, 4, 1, 11}, {9, 3, 2, 11}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.rule);
    Define(each.rule, kMark, {}, fmt::format("MaxDuration: 1000 MaxStack: 5 StackType: {}", each.rule));
    Add(each.rule, defender, 4);
    field.Steps(20);
    const auto result = Add(each.rule, defender, 3);
    EXPECT_EQ(result->layerCount(), each.layers);
    EXPECT_EQ(Count(), each.buffs);
    EXPECT_EQ(StepsUntilGone(result), each.stepsLeft);  // two of one id leave together
    EXPECT_EQ(Count(), 0u);
  }
}

TEST_F(BuffLife, EachApplicationMakesAtMostOneBuff) {
  Define(1, 4, {{7, 2}}, "StackType: 3");
  Start(1, defender);
  Add(1, defender);
  Add(1, defender);
  EXPECT_EQ(defender->GetState().isPhysicDamageImmue, 3);
  BuffUtil::RemoveBuff(1, *defender);
  EXPECT_EQ(defender->GetState().isPhysicDamageImmue, 0);
}

TEST_F(BuffLife, AFamilyKeepsItsHighestLevelAndOfEqualsTheNewest) {
  for (const auto& [id, level] : {std::pair{1, 5}, {2, 4}, {3, 5}})
    Define(id, kMark, {}, fmt::format("ReplaceType: 7 ReplaceLevel: {}", level));
  const auto first = Start(1, defender);
  EXPECT_EQ(Add(2, defender), first);
  EXPECT_EQ(Add(3, defender)->ID(), 3);
  EXPECT_EQ(defender->events, "Buff1:1 Buff1:3 Buff3:1 ");
  EXPECT_EQ(Count(), 1u);
}

TEST_F(BuffLife, AttachedBuffsFollowAndMayNameEachOther) {
  Define(1, kMark, {}, "AttachedBuff1: 2 AttachedBuff3: 404 MaxDuration: 500");
  Define(2, kMark, {}, "AttachedBuff1: 1");
  auto owner = Start(1, defender, 3);
  owner->SubLayer(1);
  EXPECT_EQ(std::pair(owner->layerCount(), BuffUtil::GetBuff(2, *defender)->layerCount()), std::pair(2, 2));
  owner->OnInterupt();
  EXPECT_EQ(std::exchange(defender->events, ""), "Buff1:1 Buff2:1 Buff2:3 Buff1:3 ");

  StepsUntilGone(Start(1, defender));
  EXPECT_EQ(defender->events, "Buff1:1 Buff2:1 Buff1:4 ");  // at the end they go silently
  EXPECT_EQ(Count(), 0u);
}

TEST_F(BuffLife, ObstaclesKeepOutBuffsThatLackTheirBit) {
  const auto boss = field.AddMonster({5, 0, 0});
  boss->monsterVO->monsterType = MonsterVO::MONSTER_TYPE_BOSS;
  defender->GetState().isStunImmue = 1;
  attacker->GetState().isBuffNagtiveImmue = 1;
  const std::tuple<const char*, Ref<Entity>, bool> cases[] = {
      {"AddCondition: 383", boss, false},  {"AddCondition: 128", boss, true},  {"AddCondition: 503", defender, false},
      {"AddCondition: 8", defender, true}, {"IsPositive: 1", attacker, false}, {"IsPositive: 0", attacker, true},
  };
  int64_t id = 0;
  for (const auto& [fields, unit, accepted] : cases) {
    Define(++id, kMark, {}, fields);
    EXPECT_EQ(Add(id, unit) != nullptr, accepted) << fields;
  }
}

TEST_F(BuffLife, BrokenRecordsMakeNoBuffOrReadZero) {
  engine::TestLog log;
  Define(1, 5);
  TestCombat::StoreRows("BuffInfos { ID: 2 BuffType: 1 PeriodicTime: 50 }");
  EXPECT_EQ(Add(1, defender), nullptr);
  EXPECT_EQ(Add(404, defender), nullptr);
  EXPECT_EQ(Add(2, nullptr), nullptr);
  Add(2, defender);
  Add(2, attacker);
  field.Steps(10);
  EXPECT_EQ(defender->property.HP, 1000);
  EXPECT_EQ(log.Count("Buff 2 has no arguments"), 1);
}

}  // namespace
}  // namespace Tolvane
