// Passive triggers, their random sequences, and the value sources of behaviour trees.
#include <gmock/gmock.h>

#include "battle/skills/CLRMath.h"
#include "battle/skills/ValueParam.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "battle/skills/triggers/RandomValues.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/base/Random.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

constexpr int kConstant = TriggerVO::TRIGGER_TYPE_CONST, kTimer = TriggerVO::TRIGGER_TYPE_TIMER,
              kEvent = TriggerVO::TRIGGER_TYPE_EVENT;

// Events of the buffs "a", "b" and "c" serve as signals.
constexpr TriggerVO::Condition On(char signal) { return {.type = static_cast<int>(EventKind::Buff), .arg1 = signal}; }

class Triggers : public TestDuel {
 protected:
  void Install(const std::vector<TriggerVO>& records) {
    defender->InitTriggers();
    for (const TriggerVO& record : records) defender->triggerManager->AddTrigger(record);
    defender->triggerManager->OnStart();
  }

  // Plays signals, and "." for half a second, "(" and ")" for a battle pause. Marks each that fired with "!".
  std::string Play(std::string_view script) {
    std::string outcome;
    for (const char step : script) {
      defender->casts.clear();
      if (step == '.')
        field.world.Steps(8, 1 / 16.0);  // exact in binary
      else if (step == '(')
        PausePool::PauseButton();
      else if (step == ')')
        PausePool::ResumeButton();
      else
        defender->buffDelegate(BuffEvent(step, BuffEvent::TYPE_BUFF_START));
      outcome += step + std::string(defender->casts.size(), '!');
    }
    return outcome;
  }
};

TEST_F(Triggers, FireAsTheirRecordsSay) {
  const auto timer = [](int times) {
    return TriggerVO{.type = kTimer,
                     .inActiveCondition = On('c'),
                     .time = 1,
                     .TimerTimes = times,
                     .timerStartCondition = On('a'),
                     .timerStopCondition = On('b')};
  };
  const std::pair<TriggerVO, std::string> cases[] = {
      {{.type = kConstant, .activeCondition1 = On('a')}, "ba!a!"},
      {{.type = kEvent, .triggerCondition = On('a')}, "a!ba!"},
      {{.type = kEvent, .maxTimes = 2, .triggerCondition = On('a')}, "a!a!a"},
      {{.type = kEvent, .triggerCondition = On('a'), .count = 3}, "aaa!aaa!"},
      {{.type = kEvent,
        .activeCondition = On('b'),
        .inActiveCondition1 = On('c'),
        .triggerCondition = On('a'),
        .count = 2},
       "aabaa!acabaa!"},
      {{.type = kEvent, .triggerCondition = On('a'), .CycleValue = 2, .CycleTime = 1}, "a!.a..a.a!a!"},
      {{.type = kEvent, .triggerCondition = On('a'), .CycleValue = 2, .CycleTime = 2}, "a!.a!a"},
      {{.type = kEvent, .triggerCondition = On('a'), .isRate = 1, .rateType = 1, .triggerSureTimes = 3}, "aaa!aaa!"},
      {timer(2), "..a..!..!..()..a..!"},  // the pause does not restart it
      {timer(9), "a.(...).!"},
      {timer(9), "a.b..()..a.!"},  // a stop condition keeps the elapsed time
      {timer(9), "a.c()...a.."},
      {{.type = 4}, "a"},
  };
  HitRandom::GenTableRow(0, 3, -1, 0);
  for (auto [record, expected] : cases) {
    record.id = 1;
    record.skillID = kSkill;
    Install({record});
    std::string script = expected;
    std::erase(script, '!');
    EXPECT_EQ(Play(script), expected);
  }
}

TEST_F(Triggers, AConstantOneFiresAtTheSpawnAndItsLimitRemovesAllOfItsId) {
  Install({{.id = 1, .type = kConstant, .skillID = kSkill, .maxTimes = 1},
           {.id = 2, .type = kEvent, .skillID = kSkill},
           {.id = 1, .type = kConstant, .skillID = kSkill, .maxTimes = 1}});
  EXPECT_EQ(defender->casts.size(), 1u);
  ASSERT_EQ(defender->triggerManager->GetTriggers().size(), 1u);
  EXPECT_EQ(defender->triggerManager->GetTriggers()[0]->ToString(), "[EventTrigger:2]");
}

TEST_F(Triggers, ARefusedSkillIsNotCounted) {
  Install({{.type = kEvent, .skillID = 404, .maxTimes = 1, .triggerCondition = On('a')}});
  EXPECT_EQ(Play("aa"), "a!a!");
}

TEST_F(Triggers, ASkillThatFiresItsOwnTriggerKeepsTheLimit) {
  Install({{.type = kEvent, .skillID = kSkill, .maxTimes = 2, .triggerCondition = On('a')}});
  defender->onCast = [&] { defender->buffDelegate(BuffEvent('a')); };
  EXPECT_EQ(Play("aa"), "a!!a");
}

TEST_F(Triggers, TheSkillReceivesTheUnitAndTheValuesOfTheEvent) {
  const TriggerVO::Condition anyDamage{.type = static_cast<int>(EventKind::Damage), .arg1 = 3};
  const auto filtered = [&](int filter) {
    return TriggerVO{.type = kEvent, .skillID = kSkill, .targetEventType = filter, .triggerCondition = anyDamage};
  };
  Install({filtered(PassiveTrigger::EVENT_TARGET_TYPE_TARGET_IS_SELF),
           filtered(PassiveTrigger::EVENT_TARGET_TYPE_SOURCE_IS_SELF)});
  Strike(25);
  ASSERT_EQ(defender->casts.size(), 1u);
  EXPECT_EQ(defender->casts[0].eventEntity, attacker);
  EXPECT_EQ(defender->casts[0].values.physicDamage, 25);
}

TEST_F(Triggers, TheTimerOfADeadUnitRests) {
  Install({{.type = kTimer, .skillID = kSkill, .time = 0.05f, .timerStartCondition = On('a')}});
  Play("a");
  defender->SetHP(0);
  field.Steps(5);
  EXPECT_TRUE(defender->casts.empty());
}

TEST(HeroTriggers, TheChanceDependsOnTheWeaponInHand) {
  TestField field({.shippedTables = true});
  TestCombat::Store();
  TestCombat::StoreRows("SpellInfos { ID: 700 SpellType: 3 TargetTypeNominal: 2 }");
  HitRandom::GenTableRow(0, 2, -1, 0);
  const Ref<HeroEntity> hero = TestCombat::EnterHero();
  field.Steps(60);
  ASSERT_EQ(hero->GetCurrentWeaponType(), WeaponType::TwoHand);

  const auto trigger = std::make_shared<EventTrigger>(TriggerVO{.id = 1,
                                                                .type = kEvent,
                                                                .skillID = 700,
                                                                .triggerCondition = On('a'),
                                                                .isRate = 1,
                                                                .rateType = 2,
                                                                .triggerSureTimesTwoHanded = 2});
  hero->triggerManager->AddTrigger(trigger);
  trigger->OnInit(*hero, *hero->triggerManager);
  for (int i = 0; i < 6; ++i) hero->buffDelegate(BuffEvent('a'));
  EXPECT_EQ(trigger->triggerCount, 3);
}

TEST(RandomSequences, RefillWithoutAGapAndRepeatWithTheSeed) {
  const auto draw = [](uint32_t seed) {
    engine::World world({.seed = seed});
    std::vector<float> values;
    CLRMath::AddRandomValue(7);
    for (int i = 0; i < 250; ++i) {
      CLRMath::AddRandomValue(7);  // keeps its sequence
      values.push_back(CLRMath::RandomValue(7));
    }
    return values;
  };
  const std::vector<float> values = draw(1);
  EXPECT_EQ(values, draw(1));
  EXPECT_NE(values, draw(2));
  EXPECT_FALSE(std::equal(values.begin(), values.begin() + 100, values.begin() + 100));
  EXPECT_THAT(values, testing::Each(testing::AllOf(testing::Ge(0), testing::Lt(1))));
}

TEST(RandomSequences, UnknownIdsAreLogged) {
  engine::World world;
  engine::TestLog log;
  CLRMath::AddRandomValue(0);
  EXPECT_EQ(CLRMath::RandomValue(5), 0);
  EXPECT_EQ(log.Count("randomID is error!") + log.Count("Can not find this random : 5"), 2);
}

using ValueParams = TestDuel;

TEST_F(ValueParams, ReadTheirSource) {
  const auto monster = field.AddMonster({5, 0, 0});
  monster->monsterVO->first_attack_interval_upper = 8;
  constexpr int kSelf = 2, kOwnPlace = 101;
  using enum ValueParam::Type;
  const std::pair<ValueParam, float> cases[] = {
      {{.valueType = TYPE_VALUE, .val = 3}, 3},
      {{.valueType = TYPE_BLACKBOARD, .val = 3, .blackBoardAtrr1 = 4}, 4},
      {{.valueType = TYPE_TARGET, .pm = {kSelf}, .valueIndex = 99, .entity = attacker}, 1000},
      {{.valueType = TYPE_TARGET, .pm = {kOwnPlace}, .valueIndex = 99, .entity = attacker}, -1},
      {{.valueType = TYPE_TARGET, .pm = {kSelf}}, -1},
      {{.valueType = TYPE_TARGET_FACTOR_VALUE, .val = 2.5f, .entity = monster}, 8},
      {{.valueType = TYPE_TARGET_FACTOR_VALUE, .val = 5, .entity = monster}, -1},
      {{.valueType = TYPE_TARGET_FACTOR_VALUE, .val = 2, .entity = attacker}, -1},
  };
  for (const auto& [source, value] : cases) EXPECT_EQ(source.GetValue(), value) << static_cast<int>(source.valueType);
}

}  // namespace
}  // namespace Tolvane
