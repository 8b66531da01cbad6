#include "battle/fx/AnimatorController.h"
#include "battle/skills/StateVO.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using enum CLState;
using enum CLStateOOC;

class CharacterBaseTest : public testing::Test {
 protected:
  CLState State() const { return unit_->stateMngr.GetCurrLogicState(); }
  void Add(CLStateOOC condition) { unit_->stateMngr.stateMngrOOC.addState(condition); }
  void Sub(CLStateOOC condition) { unit_->stateMngr.stateMngrOOC.subState(condition); }
  void Hear(std::string_view event) { unit_->onEvent(event, unit_->Owner()); }

  TestField field_;
  Ref<TestUnit> unit_ = field_.AddUnit(Vec3(0));
};

// --- The logic state

TEST_F(CharacterBaseTest, TheStateDecidesWhatAUnitMayDo) {
  const std::pair<CLState, std::string> cases[] = {
      {Spawn, "skipped"},
      {RelifeWait, "skipped dead"},
      {Forced2Air, "ooc stunned"},
      {Forced2Stun, "ooc"},
      {DeadOnGround, "dead ooc"},
      {CastingSkill, "casting rooted"},
      {CastingDashATk, "casting"},
      {AdjustingPosDir, "casting moving commandable"},
      {RunToDir_Hero, "moving"},
      {Wait4SpawnFinish, ""},
      {Run2Target, "moving commandable free"},
      {Attacked, "commandable free"},
  };
  const CharacterStateManager& states = unit_->stateMngr;
  for (const auto& [state, expected] : cases) {
    unit_->SwitchLogicState(state);
    std::vector<std::string> holds;
    const std::pair<const char*, bool> queries[] = {{"skipped", states.isSkipped()},
                                                    {"dead", unit_->isDead()},
                                                    {"ooc", states.IsInOOC()},
                                                    {"stunned", states.IsStuned()},
                                                    {"casting", states.IsInSkillTime()},
                                                    {"rooted", states.IsInSkillTimeWithOutMoveing()},
                                                    {"moving", states.IsInMove()},
                                                    {"commandable", states.IsAllow2TakePlayerCMDNow()},
                                                    {"free", unit_->isFree()}};
    for (const auto& [name, answer] : queries) {
      if (answer) holds.push_back(name);
    }
    EXPECT_EQ(fmt::format("{}", fmt::join(holds, " ")), expected) << static_cast<int>(state);
  }
}

TEST_F(CharacterBaseTest, TheTimeSlotStaysOpenOnlyThroughCastingStates) {
  unit_->SwitchLogicState(CastingSkill);
  unit_->stateMngr.OpenCallBackEventTimeSlot();
  unit_->SwitchLogicState(CastingRushForward);
  EXPECT_TRUE(unit_->isFree());
  unit_->SwitchLogicState(Wait4SpawnFinish);
  EXPECT_FALSE(unit_->isFree());
}

TEST_F(CharacterBaseTest, StunsAreCounted) {
  Add(stun);
  Add(stun);
  Sub(stun);
  EXPECT_EQ(State(), Forced2Stun);
  EXPECT_EQ(unit_->stateMngr.GetStunedCounter(), 1);
  Sub(stun);
  EXPECT_EQ(State(), StandByAndGuard);

  Add(modfinypost);
  Add(stun);
  EXPECT_EQ(State(), PostPull) << "a shift that stuns keeps its posture";
  Sub(modfinypost);
  EXPECT_EQ(State(), Forced2Stun);
  Sub(stun);
  EXPECT_EQ(State(), StandByAndGuard);
}

TEST_F(CharacterBaseTest, AStunInTheAirShowsWhenTheUnitHasGotUp) {
  unit_->ExecKnockIntoAir(Vec3(0), 1);
  Add(stun);
  EXPECT_EQ(State(), Forced2Air);
  EXPECT_TRUE(field_.StepUntil([&] { return State() == Forced2Stun; }));
}

TEST_F(CharacterBaseTest, ImprisonmentStopsARunAndSilenceNothing) {
  unit_->SwitchLogicState(Run2Target);
  Add(silence);
  EXPECT_EQ(State(), Run2Target);
  Add(imprisoned);
  EXPECT_EQ(State(), StandByAndGuard);
}

// --- The body

TEST_F(CharacterBaseTest, TakesItsSizeFromItsCollider) {
  const Ref<SceneObject> crate = SceneObject::Create("crate");
  crate->SetLocalScale(Vec3(2));
  crate->Add<engine::BoxCollider>()->SetSize({1, 2, 1});
  const Ref<TestUnit> unit = crate->Add<TestUnit>();
  EXPECT_EQ(crate->Get<engine::BoxCollider>()->Center(), Vec3(0, 1, 0));
  EXPECT_EQ(unit->headTopPosition(), Vec3(0, 4, 0));
  EXPECT_EQ(unit->radius, 1);

  EXPECT_EQ(unit_->centerPosition(), Vec3(0, 1, 0));
  EXPECT_THAT(unit_->fixedForward(), IsAt(Vec3(0, 0, 1), 1e-5f));
  EXPECT_THAT(unit_->fixedLeft(), IsAt(Vec3(-1, 0, 0), 1e-5f));
}

TEST_F(CharacterBaseTest, AUnitWithoutPartsTakesEveryAction) {
  const Ref<TestUnit> bare = SceneObject::Create("bare")->Add<TestUnit>();
  bare->property.HP = 1;
  field_.Steps(1);
  for (const char* event : {"spawn_end_0", "spawn_end", "dash_start", "dash_end", "free_play", "action_end", "relife"})
    bare->onEvent(event, bare->Owner());
  bare->ExecStuned();
  bare->ExecKnockIntoAir(Vec3(1), 1);
  bare->AppendVector3({1, 0, 0});
  bare->execAITree(AITreeType::moveToPosition, Vec3(1));
  field_.Steps(2);
  bare->ExecKillMe();
  bare->onEvent("autodestruct", bare->Owner());
  EXPECT_FALSE(bare);
}

TEST_F(CharacterBaseTest, ATimedKnockUpLandsAfterABoundedFlight) {
  for (const auto& [asked, flight] : {std::pair(1.0f, 0.41f), {2.8f, 0.71f}, {5.0f, 0.91f}}) {
    unit_->ExecKnockIntoAir({1, 99, 0}, asked);
    EXPECT_THAT(unit_->body()->velocity, IsAt(Vec3(1, 9.81f * flight / 2, 0), 1e-3f));
  }
  unit_->Owner()->SetPosition({0, 50, 0});
  unit_->ExecKnockIntoAir(Vec3(0), 1);
  EXPECT_EQ(unit_->body()->velocity, Vec3(0)) << "never downwards";
}

TEST(ConstData, BringsAnglesIntoOneTurn) {
  for (const auto& [angle, standard] : {std::pair(180, 180), {-180, 180}, {540, 180}, {-190, 170}, {190, -170}})
    EXPECT_FLOAT_EQ(ConstData::StandardAngle(angle), standard);
}

// --- Hatred

TEST_F(CharacterBaseTest, OnlyAMoreUrgentTargetReplacesTheCurrentOne) {
  const Ref<Entity> first = field_.AddUnit({3, 0, 0}, TestField::kMonsterGroup);
  const Ref<Entity> second = field_.AddUnit({5, 0, 0}, TestField::kMonsterGroup);
  const Ref<Entity> ally = field_.AddUnit({7, 0, 0});
  const struct {
    Ref<Entity> offered;
    int hatred;
    Ref<Entity> expected;
  } steps[] = {{first, 50, first},    {second, 50, first}, {ally, 100, first},
               {second, 100, second}, {first, 79, second}, {first, 80, first}};
  for (const auto& step : steps) {
    unit_->ExecHatredChange(step.offered, step.hatred);
    EXPECT_EQ(unit_->currentTarget.Id(), step.expected.Id()) << step.hatred;
  }

  unit_->SwitchLogicState(CastingSkill);
  unit_->ExecHatredChange(second, 100);
  EXPECT_TRUE(unit_->currentTarget == first) << "not in the middle of a cast";
  Hear("action_end");
  EXPECT_TRUE(unit_->currentTarget == second);
}

// --- Animation events

class EventRecorder : public TestUnit {
 public:
  void CallCast() override { calls += "cast "; }
  void CallActionEnd() override { calls += "end "; }
  void CallSpawnImmuEnd(float) override { calls += "solid "; }
  void CallSpawn() override { calls += "spawn "; }
  void CallSpawnEnd() override { calls += "ready "; }
  void CallDeadEnd() override { calls += "deadEnd "; }
  void ExecDashEnd() override { calls += "dashEnd "; }
  void ExecStuned() override { calls += "stun "; }
  void ExecRushForward(float seconds, float distance) override {
    calls += fmt::format("rush {} {} ", seconds, distance);
  }
  float GetDashAbsDist() override { return 7; }
  void Remove() override { calls += "remove "; }

  std::string calls;
};

TEST_F(CharacterBaseTest, EveryEventDoesItsOneThing) {
  engine::TypeRegistry::Instance().Add<EventRecorder>("Test.EventRecorder");
  const Ref<EventRecorder> unit = SceneObject::Create("recorder")->Add<EventRecorder>();
  const auto callsOn = [&](std::string_view event) {
    unit->onEvent(event, unit->Owner());
    return std::exchange(unit->calls, {});
  };
  const std::pair<const char*, const char*> cases[] = {
      {"atk", "cast "},
      {"skill", "cast "},
      {"action_end", "end "},
      {"action_end_2", "end "},
      {"step_end", ""},
      {"spawn_end_0.5", "solid spawn "},
      {"spawn_end", "ready "},
      {"dash_start", "rush 0.2 7 "},
      {"dsh_0.5", "rush 0.5 7 "},
      {"dsh_0.5_3", "rush 0.5 3 "},
      {"dash_end", "dashEnd "},
      {"relife", "deadEnd "},
      {"autodestruct", "remove "},
  };
  for (const auto& [event, expected] : cases) EXPECT_EQ(callsOn(event), expected) << event;
  for (const char* broken : {"", "Atk", "spawn_end_", "spawn_end_x", "dsh_", "dsh_1_x", "dsh_nan", "snd:", "snd:|x|",
                             "flash", "flash_a_x_1", "eff_", "mov:x", "rot:"})
    EXPECT_EQ(callsOn(broken), "") << broken;

  unit->SwitchLogicState(Attacked);
  EXPECT_EQ(callsOn("step_end"), "end ");
  unit->stateMngr.stateMngrOOC.addState(stun);
  unit->calls.clear();
  EXPECT_EQ(callsOn("action_end_standup"), "end stun ");
  EXPECT_EQ(callsOn("dash_start") + callsOn("dash_end"), "") << "out of control";

  const Ref<SceneObject> effect = SceneObject::Create("effect", unit->Owner());
  unit->onEvent("autodestruct", effect);
  EXPECT_FALSE(effect);
  EXPECT_EQ(unit->calls, "");
}

TEST_F(CharacterBaseTest, ADashThatNoScriptHasAimedGoesAtTheMonstersTarget) {
  const Ref<Entity> monster = field_.AddMonster({10, 0, 10});
  monster->currentTarget = field_.AddUnit({10, 0, 20});
  monster->onEvent("dsh_0.5", monster->Owner());
  field_.Steps(20);
  EXPECT_THAT(monster->feetPosition(), IsAt(Vec3(10, 0, 18), 1));
}

TEST_F(CharacterBaseTest, AMoveEventCarriesItToTheFirstFreeSideOfTheHero) {
  field_.AddHero({10, 0, 0});
  field_.AddWall({10, 0, 1}, {0.1f, 0.2f});
  Hear("mov:9");
  Hear("mov:1");
  field_.Steps(15);
  const Vec3 goal = Vec3(10, 0, 0) + Turned({0, 0, 2}, -5);
  EXPECT_THAT(unit_->feetPosition(), IsAt(goal / 2.0f, 0.01f));
  field_.Steps(16);
  EXPECT_THAT(unit_->feetPosition(), IsAt(goal, 0.01f));
}

TEST_F(CharacterBaseTest, ALeapRestsWithItsTimeAndEndsWithItsLife) {
  field_.AddHero({10, 0, 0});
  Hear("mov:1");
  field_.Steps(15);
  const Vec3 halfway = unit_->feetPosition();
  unit_->speeds().SetSpeedPause(true);
  field_.Steps(15);
  EXPECT_EQ(unit_->feetPosition(), halfway);
  unit_->speeds().SetSpeedPause(false);
  field_.Steps(5);
  const Vec3 end = unit_->feetPosition();
  EXPECT_GT(end.x, halfway.x + 1);
  unit_->SetHP(0);
  field_.Steps(5);
  EXPECT_THAT(unit_->feetPosition(), IsAt(end, 0.01f));
}

TEST_F(CharacterBaseTest, ATurnEventTakesEffectInItsLastSecond) {
  field_.AddHero({10, 0, 0});
  Hear("rot:3");
  field_.Steps(59);
  EXPECT_THAT(unit_->fixedForward(), IsAt(Vec3(0, 0, 1), 1e-3f));
  field_.Steps(32);
  EXPECT_THAT(unit_->fixedForward(), IsAt(Vec3(1, 0, 0), 1e-3f));
}

TEST_F(CharacterBaseTest, StateAnimationsFallBackToTheOldest) {
  const auto label = [&] { return unit_->animatorController->animLabel(); };
  for (const char* animation : {"stun", "dash", "attack"}) unit_->ExecJustAnimState(animation);
  unit_->ExecJustAnimStateEnd("dash");
  EXPECT_EQ(label(), "attack");
  unit_->ExecJustAnimState("leave");
  unit_->ExecJustAnimStateEnd("stun");
  EXPECT_EQ(label(), "attack");
}

TEST_F(CharacterBaseTest, AChargeSwitchesAnimationWhenItsTimeIsUp) {
  unit_->ChargeLoopAnimation(AnimatorState::CHARGE_START_01, AnimatorState::CHARGE_END_01, 0.49f);
  field_.Steps(14);
  EXPECT_EQ(unit_->animatorController->animLabel(), "charge_start_01");
  field_.Steps(1);
  EXPECT_EQ(unit_->animatorController->animLabel(), "charge_end_01");
}

// --- Death and revival

TEST_F(CharacterBaseTest, OnlyAForcedKillEndsAUnitThatCannotDie) {
  unit_->SetCanNotDieFlag(true);
  unit_->state->isDeathImmue = 1;
  unit_->property.HP = 0;
  field_.Steps(3);
  EXPECT_FALSE(unit_->isDead());
  unit_->ExecKillMe();
  EXPECT_TRUE(field_.StepUntil([&] { return !unit_; }));
}

TEST_F(CharacterBaseTest, ADeathImmuneMonsterComesBackWithAtLeastOneHitPoint) {
  for (const auto& [promised, expected] : {std::pair(300, 300), {0, 1}}) {
    const Ref<unit::MonsterEntity> monster = field_.AddMonster({5, 0, 0});
    monster->state->isDeathImmue = 1;
    monster->factorArr[Entity::FACTOR_DEATH_IMMUE] = promised;
    monster->SetHP(0);
    monster->state->isDeathImmue = 0;  // its buff ends with the death
    EXPECT_TRUE(monster->isDead());
    ASSERT_TRUE(field_.StepUntil([&] { return !monster || monster->stateMngr.Is(StandByAndGuard); }));
    ASSERT_TRUE(monster);
    EXPECT_EQ(monster->GetProperty()->HP, expected);
    EXPECT_EQ(monster->Owner()->Get<engine::CapsuleCollider>()->Axis(), 1);
  }
}

TEST_F(CharacterBaseTest, NothingLiftsACorpse) {
  unit_->SetHP(0);
  unit_->ExecKnockIntoAir(Vec3(0), 1);
  unit_->ExecBeCatchBegin(SceneObject::Create("hand"));
  unit_->ExecJustAnimState("stun");
  EXPECT_TRUE(unit_->isDead());
  EXPECT_TRUE(field_.StepUntil([&] { return !unit_; }));
}

}  // namespace
}  // namespace Tolvane
