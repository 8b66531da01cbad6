#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorController.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillField.h"
#include "battle/skills/retired/SkillVO.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/ai/AITreePool.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/TestCombat.h"

namespace Tolvane {
namespace {

using Property = SkillProperty;

const std::string kAllPoints =
    On("StartPoint", Mark("S")) + OnRelease(Mark("R")) + On("EndPoint", Mark("N")) + On("InterruptPoint", Mark("I"));

std::string Effects(int count, int spacing, const std::string& more = "") {
  return On("EffectPoint", Mark("e") + Mark("@SKILL_EFFECT_POINT_COUNT_RUN") + more,
            fmt::format("RepeatNum='{}' Delay='{{{}*@SKILL_EFFECT_POINT_COUNT_LIST}}'", count, spacing));
}

std::string AtPoint(int number, const std::string& tags) {
  return fmt::format("<Condition Type='==' Value1='@SKILL_EFFECT_POINT_COUNT_RUN' Value2='{}'>{}</Condition>", number,
                     tags);
}

std::string JumpTo(int number) {
  return fmt::format("<AdjustProcess AdjustType='3' AdjustArgu1='{}' AdjustArgu2='1'/>", number);
}

struct EndListener : engine::Object, ISkillEndCallBack {
  void CallBack(Ref<Entity>) override { ++ends; }
  int ends = 0;
};

TEST(SkillCast, PointsComeOnExactSteps) {
  const std::string once = "RepeatNum='1' ";
  const std::string atOnce = On("PerformancePoint", Mark("p"), once) + On("PerformancePoint2", Mark("q"), once) +
                             On("EffectPoint", Mark("e"), once) + On("EffectPoint", Mark("never"));
  const std::string performances =
      On("PerformancePoint", Mark("p"), "RepeatNum='4' Delay='{250*@SKILL_PERFORMANCE_POINT_LIST}'");
  struct Case {
    const char* name;
    std::string functions;
    float chargeTime, channelTime;
    const char* story;
  };
  const Case cases[] = {
      {"no charge, no channel", "", 0, 0, "0:SR 2:N."},
      {"a charge and a channel", "", 1, 0.5f, "0:S 31:R 47:N."},
      {"repeats", Effects(3, 200), 0, 1, "0:SR 6:e1 12:e2 18:e3 31:N."},
      {"entries beyond the channel", Effects(3, 200), 0, 0.3f, "0:SR 6:e1 10:N."},
      {"entries without delay", atOnce, 0, 0, "0:SqRep 2:N."},
      {"a charge has no second performance", atOnce, 0.1f, 0, "0:S 4:Rep 5:N."},
      {"two entries of one frame", Effects(1, 200) + On("EffectPoint", Mark("f"), once + "Delay='210'"), 0, 0.2f,
       "0:SR 6:e1f 7:N."},
      {"a jump", Effects(4, 200, AtPoint(1, JumpTo(3))), 0, 1, "0:SR 6:e1 7:e3 13:e4 20:N."},
      {"two jumps", Effects(5, 200, AtPoint(1, JumpTo(3)) + AtPoint(3, JumpTo(5))), 0, 1.2f,
       "0:SR 6:e1 7:e3 8:e5 15:N."},
      {"a jump takes the performances along", Effects(4, 200, AtPoint(1, JumpTo(3))) + performances, 0, 1,
       "0:SR 6:e1 7:e3 11:p 13:e4 19:p 20:N."},
      {"jumps back and too far", Effects(3, 200, AtPoint(1, JumpTo(9)) + AtPoint(2, JumpTo(1))), 0, 0.6f,
       "0:SR 6:e1 12:e2 18:e3 19:N."},
      {"the script interrupts", Effects(3, 200, "<AdjustProcess AdjustType='1'/>"), 0, 1, "0:SR 6:e1I."},
      {"the script ends it", Effects(3, 200, "<AdjustProcess AdjustType='4' AdjustArgu1='3'/>"), 0, 1, "0:SR 6:e1N."},
      {"the script releases again", Effects(2, 200, AtPoint(1, "<AdjustProcess AdjustType='4' AdjustArgu1='2'/>")), 0,
       0.4f, "0:SR 6:e1R 12:e2 18:e3 19:N."},
  };
  SkillField field;
  int64_t id = 0;
  for (const Case& each : cases) {
    SkillTPL& tpl = field.Define(kAllPoints + each.functions,
                                 {.id = ++id, .chargeTime = each.chargeTime, .channelTime = each.channelTime});
    EXPECT_EQ(field.Play(tpl.CreateSkillInstance(field.caster)), each.story) << each.name;
    EXPECT_TRUE(field.caster->skills.empty());
  }
}

TEST(SkillCast, APassiveSkillChargesBesideWhatItsCasterDoes) {
  SkillField field;
  const auto cast = field.Define(kAllPoints, {.chargeTime = 0.1f}).CreateSkillInstance(field.caster);
  EXPECT_TRUE(field.caster->isFree());
  field.Play(cast);
  EXPECT_TRUE(field.caster->isFree());
}

TEST(SkillCast, AnimationEventsDriveItsPoints) {
  SkillField field;
  SkillTPL& tpl = field.Define(kAllPoints + On("EffectPoint", Mark("a"), "RepeatNum='1'") +
                                   On("EffectPoint", Mark("b"), "RepeatNum='1' Delay='5000'"),
                               {.SpellType = Property::TYPE_ACTIVE, .channelStart = "attack"});
  tpl.property.isDriveByAnimation = true;
  EXPECT_THAT(field.Play(field.caster->ReleaseSkill(1)), testing::MatchesRegex("0:SR [345]:a [789]:N\\."));
  EXPECT_EQ(field.caster->activeSkill, nullptr);

  tpl.property.chargeTime = 0.1f;
  auto cast = tpl.CreateSkillInstance(field.caster);
  cast->OnEffectPoint();  // still charging
  field.StepUntil([&] { return cast->stage == Skill::STAGE_CHANNEL; });
  for (int event = 0; event < 3; ++event) cast->OnEffectPoint();
  EXPECT_EQ(Marks(*cast), "SRab");
}

// A stun, a push or a script may do that.
TEST(SkillCast, AnotherAnimationDrivesItOnOrBreaksItOff) {
  struct Case {
    const char *own, *other, *story;
  };
  const Case cases[] = {
      {"attack", "skill_01", "0:SR [789]:N\\."},
      {"attack", "attacked", "0:SR [456]:I\\."},  // has events, but none that ends a cast
      {"attack", "stun", "0:SR 2:I\\."},
      {"stun", "stun", "0:SR"},  // its own loop runs until something else ends it
      {"", "attack", "0:SR [789]:N\\."},
      {"", "stun", "0:SR 2:I\\."},
  };
  for (const Case& each : cases) {
    SkillField field;
    SkillTPL& tpl = field.Define(kAllPoints, {.SpellType = Property::TYPE_ACTIVE, .channelStart = each.own});
    tpl.property.isDriveByAnimation = true;
    const auto cast = field.caster->ReleaseSkill(1);
    field.caster->animatorController->ReplayAnima(each.other, true);
    EXPECT_THAT(field.Play(cast), testing::MatchesRegex(each.story)) << each.other;
  }
}

TEST(SkillCast, ALaterOneWithoutAPoseLeavesNobodyInThatOfTheEarlierOne) {
  for (const bool endsInTimeStop : {false, true}) {
    SkillField field;
    TestCombat::StoreRows("BuffInfos { ID: 41 BuffType: 16 MaxStack: 1 AddCondition: 65535 MaxDuration: 500 }");
    field.Define("", {.id = 1, .SpellType = Property::TYPE_ACTIVE, .channelTime = 0.3f, .channelStart = "stun"});
    field.Define("", {.id = 2, .SpellType = Property::TYPE_ACTIVE, .channelTime = 1});
    field.caster->ReleaseSkill(1);
    field.Steps(2);
    field.caster->ReleaseSkill(2);
    if (endsInTimeStop) BuffUtil::AddBuff(41, field.caster, field.caster, nullptr, 1);
    field.Steps(60);
    EXPECT_TRUE(field.caster->isFree()) << endsInTimeStop;
  }
}

TEST(SkillCast, ATriggeredSkillThatLosesItsAnimationSetsItsCasterFree) {
  SkillField field;
  SkillTPL& tpl = field.Define("", {.channelStart = "attack"});
  tpl.property.isDriveByAnimation = true;
  const auto cast = tpl.CreateSkillInstance(field.caster);
  EXPECT_FALSE(field.caster->isFree());
  field.caster->animatorController->ReplayAnima("stun", true);
  field.Play(cast);
  EXPECT_TRUE(field.caster->isFree());
}

// Although the stun also takes its animation away.
TEST(SkillCast, ATriggeredSkillThatAStunInterruptsRunsItsFunctionForThat) {
  SkillField field;
  SkillTPL& tpl = field.Define(kAllPoints, {.channelStart = "attack", .channelInteruptSelf = 2});
  tpl.property.isDriveByAnimation = true;
  const auto cast = tpl.CreateSkillInstance(field.caster);
  field.caster->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
  EXPECT_EQ(field.Play(cast), "0:SR 2:I.");
}

TEST(SkillCast, StatesOfCasterAndTargetInterruptByTheirBits) {
  using Act = std::function<void(SkillField&)>;
  auto lay = [](CLStateOOC state) -> Act {
    return [state](SkillField& field) { field.caster->stateMngr.stateMngrOOC.addState(state); };
  };
  const Act killTarget = [](SkillField& field) { field.target->ExecDeath(); };
  const Act destroyTarget = [](SkillField& field) { engine::Destroy(field.target->Owner()); };
  const Act walk = [](SkillField& field) {
    field.target->Owner()->SetPosition({1, 0, 20});
    field.caster->ExecRun2Target();
  };
  struct Case {
    Property property;
    Act act;
    const char* story;
  };
  constexpr int kFeetToFeet = Skill::DISTANCE_CHECK_POINT_TO_POINT;
  const Case cases[] = {
      {{.chargeTime = 1, .chargeInteruptTarget = 1}, killTarget, "0:S 1:I."},
      {{.chargeTime = 1, .chargeInteruptTarget = 1}, destroyTarget, "0:S 1:I."},
      {{.chargeTime = 0.2f, .chargeInteruptTarget = 6}, killTarget, "0:S 5:R 6:N."},
      {{.channelTime = 1, .channelInteruptSelf = 2}, lay(CLStateOOC::stun), "0:SR 1:I."},
      {{.channelTime = 0.2f, .channelInteruptSelf = 4}, lay(CLStateOOC::stun), "0:SR 5:N."},
      {{.channelTime = 1, .channelInteruptSelf = 4}, lay(CLStateOOC::silence), "0:SR 1:I."},
      {{.channelTime = 1, .channelInteruptSelf = 8}, lay(CLStateOOC::imprisoned), "0:SR 1:I."},
      {{.channelTime = 1, .channelInteruptSelf = 1}, walk, "0:SR 1:I."},
      // Still out of range: it would wait for ever.
      {{.SpellType = Property::TYPE_ACTIVE, .distanceType = kFeetToFeet, .distanceMaxCast = 1}, killTarget, "1:."},
      {{.SpellType = Property::TYPE_ACTIVE, .distanceType = kFeetToFeet, .distanceMaxCast = 1}, destroyTarget, "1:."},
      {{.distanceType = kFeetToFeet, .distanceMaxCast = 1}, walk, "0:."},  // a passive skill does not wait
  };
  for (const Case& each : cases) {
    SkillField field;
    auto cast = field.Define(kAllPoints, each.property).CreateSkillInstance(field.caster);
    field.Steps(2);
    each.act(field);
    EXPECT_EQ(field.Play(cast), each.story) << "case " << &each - cases;
  }
}

TEST(SkillCast, OnlyACastThatReachesItsEndReportsSuccess) {
  SkillField field;
  Ref<HeroEntity> hero = field.AddHero({9, 0, 9});
  std::string heard;
  field.caster->skillDelegate += [&](const SkillEvent& event) { heard += std::to_string(event.type); };
  hero->skillDelegate += [&](const SkillEvent& event) { heard += event.target == field.target ? "h" : "?"; };
  AITreePool::instance().Item(field.caster->Owner())->addListener(AITreeType::releaseSkill, [&](bool success) {
    heard += success ? "+" : "-";
  });
  SkillTPL& tpl = field.Define(On("EndPoint", "<AdjustProcess AdjustType='4' AdjustArgu1='3'/>") +
                                   On("InterruptPoint", Mark("I") + "<AdjustProcess AdjustType='1'/>"),
                               {.SpellType = Property::TYPE_ACTIVE});
  EndListener listener;
  auto start = [&] {
    AITreePool::instance().Item(field.caster->Owner())->done(AITreeType::releaseSkill);
    return tpl.CreateSkillInstance(field.caster, {}, nullptr, &listener);
  };

  auto ended = start();
  EXPECT_FALSE(field.caster->actionMngr->rotateWhenAct);
  field.Play(ended);
  ended->OnInteruptPoint();
  EXPECT_EQ(std::exchange(heard, ""), "1h2h+");
  EXPECT_TRUE(field.caster->actionMngr->rotateWhenAct);

  auto interrupted = start();
  interrupted->OnInteruptPoint();
  interrupted->OnEndPoint();
  EXPECT_EQ(std::exchange(heard, "") + Marks(*interrupted), "1h-I");

  field.caster->currentTarget = nullptr;
  EXPECT_TRUE(start()->isDestroy());
  EXPECT_EQ(heard, "-");
  EXPECT_EQ(listener.ends, 1);
  EXPECT_TRUE(field.caster->skillCache.empty());
}

TEST(SkillCast, StartsOnlyInRange) {
  SkillField field;  // the units are 2 m apart and 0.5 m in radius
  SkillTPL& tpl = field.Define("");
  for (auto [type, least] : {std::pair(1, -0.25f), {2, 1.25f}, {3, 1.75f}, {4, 0.75f}, {0, 1.75f}}) {
    tpl.property.distanceType = type;
    for (float range : {least, least - 0.01f}) {
      tpl.property.distanceMaxCast = range;
      EXPECT_EQ(tpl.CreateSkillInstance(field.caster)->isStarted, range == least) << type;
    }
  }
}

TEST(SkillCast, WaitsForItsTargetAndTurnsToIt) {
  SkillField field;
  field.target->Owner()->SetPosition({9, 0, 1});
  field.Define(kAllPoints, {.SpellType = Property::TYPE_ACTIVE, .distanceMaxCast = 2, .isFaceToTarget = true});
  auto cast = field.caster->ReleaseSkill(1);
  field.Steps(2);
  EXPECT_EQ(Marks(*cast), "");
  field.caster->Owner()->SetPosition({9, 0, 3});
  field.Steps(1);
  EXPECT_EQ(Marks(*cast), "SR");
  EXPECT_GT(glm::dot(field.caster->fixedForward(), Vec3(0, 0, -1)), 0.99f);
}

TEST(SkillCast, ControlStatesRefuseUnlessTheSkillAllowsThem) {
  using enum CLStateOOC;
  for (auto [state, mask, allowed] : {std::tuple(stun, 0, false),
                                      {stun, 1, true},
                                      {silence, 1, false},
                                      {silence, 2, true},
                                      {imprisoned, 2, false},
                                      {imprisoned, 3, true}}) {
    SkillField field;
    field.caster->stateMngr.stateMngrOOC.addState(state);
    EXPECT_EQ(field.Define("", {.SpellCanCastType = mask}).CreateSkillInstance(field.caster) != nullptr, allowed)
        << static_cast<int>(state) << " " << mask;
  }
}

// The blow that kills a unit can still set off a skill.
TEST(SkillCast, ACorpseCastsWithoutGettingUp) {
  for (const float chargeTime : {0.0f, 0.5f}) {
    SkillField field;
    int deaths = 0;
    field.caster->OnDead += [&] { ++deaths; };
    SkillTPL& tpl =
        field.Define(kAllPoints, {.chargeTime = chargeTime, .chargeStart = "attack", .channelStart = "attack"});
    field.caster->SetHP(0);
    const auto cast = tpl.CreateSkillInstance(field.caster);
    EXPECT_EQ(Marks(*cast), chargeTime > 0 ? "S" : "SR");
    EXPECT_TRUE(field.StepUntil([&] { return !field.caster; }, 30));
    EXPECT_EQ(deaths, 1);
  }
}

TEST(SkillCast, WhoCastsInTheAirComesDown) {
  for (const float chargeTime : {0.0f, 0.3f}) {
    SkillField field;
    SkillTPL& tpl = field.Define("", {.SpellType = Property::TYPE_ACTIVE,
                                      .SpellCanCastType = 3,
                                      .chargeTime = chargeTime,
                                      .chargeStart = "attack",
                                      .channelStart = "attack"});
    tpl.property.isDriveByAnimation = true;
    field.caster->ExecKnockIntoAir({0, 5, 0});
    field.Steps(5);
    EXPECT_TRUE(field.caster->ReleaseSkill(1));
    EXPECT_TRUE(field.StepUntil([&] { return field.caster->isFree() && !field.caster->activeSkill; }));
    EXPECT_THAT(field.caster->feetPosition(), IsAt(Vec3(1, 0, 1)));
  }
}

TEST(SkillCast, CoolDownsAreByUnitRunInAPauseAndRestInDeath) {
  SkillField field;
  SkillTPL& tpl = field.Define("", {.chargeTime = 0.1f, .cd = 0.49f});
  field.target->currentTarget = field.caster;
  auto cast = tpl.CreateSkillInstance(field.caster);
  EXPECT_TRUE(tpl.CheckCDValid(field.caster)) << "it starts at the release";
  field.StepUntil([&] { return cast->stage == Skill::STAGE_CHANNEL; });
  EXPECT_TRUE(tpl.CheckSkillReleaseValid(field.target));

  PausePool::PauseSkill();
  field.Steps(14);
  EXPECT_EQ(tpl.CreateSkillInstance(field.caster), nullptr);
  field.Steps(1);
  EXPECT_TRUE(tpl.CheckCDValid(field.caster));
  PausePool::ResumeSkill();

  tpl.SetCDTime(field.caster, 1);
  field.caster->ExecDeath();
  field.Steps(3);
  EXPECT_EQ(tpl.GetCDTime(field.caster), 1);
  engine::Destroy(field.caster->Owner());
  field.Steps(1);
  EXPECT_EQ(tpl.GetCDTime(field.caster), 0);
}

TEST(SkillCast, APauseHoldsIt) {
  SkillField field;
  SkillTPL& tpl = field.Define(kAllPoints + Effects(1, 200), {.channelTime = 0.2f});
  auto running = tpl.CreateSkillInstance(field.caster);
  field.Steps(2);
  PausePool::PauseSkill();
  auto waiting = tpl.CreateSkillInstance(field.caster);
  field.Steps(20);
  EXPECT_EQ(Marks(*waiting), "");
  PausePool::ResumeSkill();
  EXPECT_EQ(field.Play(running), "0:SR 4:e1 5:N.");
  EXPECT_TRUE(waiting->isStarted);
}

TEST(SkillCast, TheHerosAttackFinishesItsSwingAndPaysForAnInterrupt) {
  SkillField field;
  Ref<HeroEntity> hero = field.AddHero({1, 0, 5});
  field.Steps(1);
  hero->currentTarget = field.target;
  SkillTPL& tpl = field.Define(
      OnRelease("<OpenTimer/><SetRealTimeInfo Serial='5' Value='2'/>"),
      {.SpellType = Property::TYPE_COMMON, .channelTime = 5, .channelInteruptTarget = 1, .attackTime = 0.5f});
  auto cast = tpl.CreateSkillInstance(hero);
  cast->TriggerInterupt();  // nothing is deferred yet
  field.target->ExecDeath();
  field.Steps(4);
  EXPECT_TRUE(cast->shouldInterupt && !cast->isDestroy());
  cast->TriggerInterupt();
  EXPECT_TRUE(cast->isDestroy());
  EXPECT_NEAR(tpl.GetCDTime(hero), 2 * 0.5f - 3 / 30.0f, 1e-4);
}

TEST(SkillCast, EndsOutsideCombatAndLeavesNothingBehind) {
  SkillField field;
  SkillTPL& tpl = field.Define(kAllPoints, {.channelTime = 9, .cd = 0.01f});
  std::weak_ptr<SkillTPL> weakTemplate = tpl.weak_from_this();
  std::weak_ptr<Skill> first = tpl.CreateSkillInstance(field.caster);
  field.Steps(1);
  auto second = tpl.CreateSkillInstance(field.caster);
  Skill::RemoveSkills(*field.caster);
  EXPECT_TRUE(first.expired() && second->isDestroy());
  EXPECT_EQ(Marks(*std::exchange(second, nullptr)), "SR");

  field.Steps(1);
  std::weak_ptr<Skill> third = tpl.CreateSkillInstance(field.caster);
  SkillTPLManager::GetInstance().Clear();
  EXPECT_EQ(SkillTPLManager::GetInstance().GetSkillTPL(1), nullptr);
  field.Steps(2);
  EXPECT_FALSE(third.expired()) << "a running cast keeps its template";
  Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = nullptr;
  field.Steps(1);
  EXPECT_TRUE(third.expired() && weakTemplate.expired());
}

TEST(SkillCast, ACastThatOutlivesItsCasterDoesNothing) {
  SkillField field;
  auto cast = field.Define(kAllPoints, {.SpellType = 1, .channelTime = 9}).CreateSkillInstance(field.caster);
  engine::DestroyNow(field.caster->Owner());
  cast->Update();
  cast->OnEffectPoint();
  cast->OnEndPoint();
  cast->OnInteruptPoint();
  cast->DestroyControl();
  EXPECT_TRUE(cast->isDestroy());
}

TEST(SkillRecords, LinksAndOrder) {
  Property property{.linkSkill = {0, 0, 7, 8}};
  EXPECT_EQ(property.GetLinkSpell(), 7);
  EXPECT_EQ(property.GetLinkSpell(10), 0);
  SkillVO small{.ID = 1}, large{.ID = (int64_t{1} << 32) + 1};
  EXPECT_LT(large.CompareTo(&small), 0);
  EXPECT_GT(small.CompareTo(&large), 0);
}

}  // namespace
}  // namespace Tolvane
