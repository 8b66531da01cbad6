#include "battle/units/hero/HeroEntity.h"

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/Builder.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/hud/BattleUI.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/hero/HeroOnField.h"
#include "battle/units/input/HitBox.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "core/GlobalVariable.h"
#include "engine/base/Random.h"
#include "proto/combat_info.pb.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class HeroTest : public HeroOnField {
 protected:
  static Vec3 At(float distance, float degrees) { return engine::Euler({0, degrees, 0}) * Vec3(0, 0, distance); }
  static void AddHud() {
    const Ref<SceneObject> hud = SceneObject::Create("hud");
    hud->Add<BattleScreenPanel>();
    hud->Add<BattleUI>();
  }
  static void StoreDash() {
    TestCombat::StoreRows(R"(SpellInfos { ID: 903 SpellType: 1 TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1
                                          DistanceType: 3 MaxDistanceCast: 700 SpellD: 9000 ChannelTime: 100 })");
    auto role = TestCombat::Role();
    role.mutable_svcombatinfo(0)->set_roledashatkid(903);
    BattleDataStore::GetInstance().StoreRoleCombatInfo(role);
  }
  void Stun() { hero->stateMngr.stateMngrOOC.addState(CLStateOOC::stun); }
  void EndStun() { hero->stateMngr.stateMngrOOC.subState(CLStateOOC::stun); }
  float DistanceTo(const Ref<Entity>& unit) const { return glm::distance(hero->feetPosition(), unit->feetPosition()); }
};

// --- Targets

TEST_F(HeroTest, RanksEnemiesByDistanceAndAngle) {
  EnterHero();
  const Ref<Entity> first = field.AddUnit({}, TestField::kMonsterGroup);
  const Ref<Entity> second = field.AddUnit({}, TestField::kMonsterGroup);
  const struct {
    const char* rule;
    Vec3 first, second;
    bool firstIsInRound;
  } cases[] = {
      {"both near and ahead: the nearer", At(2, 50), At(2.5f, 0), true},
      {"both near, one behind: the smaller angle", At(2.5f, 10), At(2, 170), true},
      {"only one near", At(2.8f, 180), At(3, 0), true},
      {"middle distance: the one ahead", At(5, 20), At(3, 90), true},
      {"the cone that ranks is wider than the one that picks", At(5, 60), At(4, 90), false},
      {"neither ahead within the far radius: the nearer", At(6, 100), At(10, 0), false},
      {"however far", At(100, 0), At(101, 0), false},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.rule);
    first->Owner()->SetPosition(each.first);
    second->Owner()->SetPosition(each.second);
    EXPECT_LT(HeroEntity::ICompareEntity::Compare(*first, *second), 0);
    EXPECT_GT(HeroEntity::ICompareEntity::Compare(*second, *first), 0);
    EXPECT_EQ(hero->Search(HeroEntity::MAX_SEARCH_DIST), first);
    EXPECT_EQ(static_cast<bool>(hero->Search(HeroEntity::NORMAL_SEARCH_DIST)), each.firstIsInRound);
  }
}

TEST_F(HeroTest, WalksToATappedMonsterStrikesAgainAndAgainAndThenTurnsToTheNext) {
  EnterHero();
  const Ref<Entity> tapped = field.AddMonster({0, 0, -9});
  const Ref<Entity> other = field.AddMonster({20, 0, 0});
  field.Steps(kSecond);
  ASSERT_THAT(casts, testing::IsEmpty());

  hero->OnTapUnit(tapped);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, tapped);
  EXPECT_LT(DistanceTo(tapped), 2.5f);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, tapped);
  EXPECT_TRUE(hero->isEnergyRegenActived());

  tapped->SetHP(0);
  EXPECT_TRUE(field.StepUntil([&] { return casts.back().target == other; }));
}

TEST_F(HeroTest, DashesFromDashDistance) {
  StoreDash();
  EnterHero();
  const Ref<Entity> monster = field.AddMonster({0, 0, 15});

  hero->OnTapUnit(monster);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().skillID, 903);
  EXPECT_NEAR(DistanceTo(monster), 7, 0.5f) << "the dash's own range, not the tuning value";
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().skillID, TestCombat::kBlow) << "the dash is cooling down";
}

TEST_F(HeroTest, ARootHoldsItOnItsWayToADash) {
  StoreDash();
  EnterHero();
  const Ref<Entity> monster = field.AddMonster({0, 0, 15});
  hero->OnTapUnit(monster);
  field.Steps(15);
  const float start = hero->feetPosition().z;
  EXPECT_GT(start, 0.5f);

  hero->stateMngr.stateMngrOOC.addState(CLStateOOC::imprisoned);
  hero->OnTapUnit(monster);
  field.Steps(kSecond);
  EXPECT_NEAR(hero->feetPosition().z, start, 0.2f);
  hero->stateMngr.stateMngrOOC.subState(CLStateOOC::imprisoned);
  EXPECT_TRUE(StepUntilCast());
}

TEST_F(HeroTest, ADeathElsewhereBreaksOffNoCast) {
  EnterHero();
  const Ref<Entity> target = field.AddMonster({0, 0, 5});
  field.AddMonster({0, 0, -2});
  const Ref<Entity> dying = field.AddMonster({20, 0, 0});
  hero->currentTarget = target;
  Gauges().ReleaseSkill(kServants[0]);
  const auto cast = hero->activeSkill;
  ASSERT_TRUE(cast);

  dying->SetHP(0);
  EXPECT_EQ(hero->activeSkill, cast);
  EXPECT_EQ(hero->currentTarget, target);
  EXPECT_TRUE(hero->stateMngr.Is(CLState::CastingSkill));
}

TEST_F(HeroTest, OnlyATauntChangesItsTarget) {
  EnterHero();
  const Ref<Entity> monster = field.AddMonster({20, 0, 0});
  hero->ExecHatredChange(monster, ConstTable::Instance().TARGET_SELECT_POWER_PRIORITY);
  EXPECT_FALSE(hero->currentTarget);
  hero->ExecHatredChange(monster, ConstTable::Instance().TARGET_SELECT_POWER_TAUNT);
  EXPECT_EQ(hero->currentTarget, monster);
}

// --- Commands while it cannot act

TEST_F(HeroTest, OfTwoCommandsDuringAStunTheLastRunsAfterIt) {
  EnterHero();
  // The hero takes the near one for its current target by itself, which must not decide the matter.
  const Ref<Entity> near = field.AddMonster({0, 0, 2});
  const Ref<Entity> left = field.AddMonster({-8, 0, 0});
  const Ref<Entity> right = field.AddMonster({8, 0, 0});
  for (const auto& [earlier, last] : {std::pair{left, right}, {right, left}, {near, left}, {left, near}}) {
    Stun();
    hero->ExecBreakSkill();
    hero->Owner()->SetPosition(Vec3(0));
    field.Steps(2);
    casts.clear();
    hero->OnTapUnit(earlier);
    field.Steps(2);
    hero->OnTapUnit(last);
    field.Steps(kSecond);
    ASSERT_THAT(casts, testing::IsEmpty());

    EndStun();
    ASSERT_TRUE(field.StepUntil([&] { return !casts.empty(); }));
    EXPECT_EQ(casts.front().target, last);
  }
}

TEST_F(HeroTest, OfTwoWeaponChangesDuringAStunOnlyTheLastIsMade) {
  EnterHero();
  Stun();
  Gauges().ChangeWeapon(kServants[1]);
  Gauges().ChangeWeapon(kServants[2]);
  EXPECT_EQ(hero->currWpServantCardID, kServants[0]);
  EndStun();
  EXPECT_EQ(hero->currWpServantCardID, kServants[2]);
  EXPECT_EQ(Gauges().GetWeaponSharp(kWeapons[1]), 100) << "it was never taken up";
}

TEST_F(HeroTest, AWeaponChangeDuringASkillIsMadeAlsoWhenThatSkillEndsTheFight) {
  EnterHero();
  hero->currentTarget = field.AddMonster({0, 0, 2});
  Gauges().ReleaseSkill(kServants[0]);
  Gauges().ChangeWeapon(kServants[1]);
  ASSERT_EQ(hero->currWpServantCardID, kServants[0]);
  Mirel::Level::ZoneState::isAnyZoneInFight() = false;
  field.Steps(kSecond);
  EXPECT_EQ(hero->currWpServantCardID, kServants[1]);
}

// The push's animation takes the place of the blow's, and with it the event that would have ended the blow.
TEST_F(HeroTest, APushWithAnAnimationOfItsOwnEndsTheBlow) {
  EnterHero();
  hero->OnTapUnit(field.AddMonster({0, 0, 2}));
  for (const int type : {VectorPack::STACK_TYPE_NAGETIVE, VectorPack::STACK_TYPE_POSITIVE}) {
    ASSERT_TRUE(StepUntilCast());
    field.Steps(3);
    PackUtil::CreateVectorPack(hero, 0.2f, {0, 0, -1}, 1, 1, type, nullptr, true)->performance = "stun";
    field.Steps(1);
    EXPECT_TRUE(StepUntilCast());
  }
}

// When the first of them ends, the animation of the second plays again, by now over the next blow.
TEST_F(HeroTest, TwoPushesWithAnimationsEndTheNextBlowToo) {
  EnterHero();
  hero->OnTapUnit(field.AddMonster({0, 0, 2}));
  ASSERT_TRUE(StepUntilCast());
  for (const float seconds : {0.3f, 0.6f})
    PackUtil::CreateVectorPack(hero, seconds, {0, 0, -1}, 0, 1, VectorPack::STACK_TYPE_NAGETIVE, nullptr, true)
        ->performance = "stun";
  field.Steps(1);
  ASSERT_TRUE(StepUntilCast());
  field.Steps(kSecond);
  EXPECT_TRUE(StepUntilCast());
}

TEST_F(HeroTest, NoCommandGetsItOutOfTheAir) {
  EnterHero();
  field.AddMonster({0, 0, 2});
  hero->ExecKnockIntoAir({0, 5, 0});
  hero->AdvExecPressAtkBtn();
  hero->SearchAndStartAttack();
  hero->OnSlidingStart({1, 0, 0});
  EXPECT_TRUE(hero->stateMngr.Is(CLState::Forced2Air));
}

TEST_F(HeroTest, TheWinPoseWaitsForTheStunToEndAndTheDefeatPoseDoesNot) {
  EnterHero();
  Stun();
  hero->AdvExecShowFailedPose();
  hero->AdvExecShowWinPose();
  field.Steps(kSecond);
  EXPECT_TRUE(hero->stateMngr.Is(CLState::Forced2Stun));
  EndStun();
  field.Steps(7);
  EXPECT_TRUE(hero->stateMngr.Is(CLState::QuestWin_Player));
}

TEST_F(HeroTest, AChargeThatBreaksOffWhileItsTimeStandsStillLeavesItFree) {
  TestCombat::StoreRows("BuffInfos { ID: 41 BuffType: 16 MaxStack: 1 AddCondition: 65535 }");
  EnterHero();
  SkillProperty& skill = SkillTPLManager::GetInstance().GetSkillTPL(TestCombat::kSkill)->property;
  skill.chargeTime = 2;
  skill.chargeStart = "charge_loop_01";
  hero->currentTarget = field.AddMonster({0, 0, 2});
  Gauges().ReleaseSkill(kServants[0]);
  ASSERT_TRUE(hero->stateMngr.Is(CLState::CastingCharge));
  const BuffUtil::Buff timeStop = BuffUtil::AddBuff(41, hero, hero, nullptr, 1);
  hero->CallInteruptCurrentSkill();
  timeStop->OnDestory();
  EXPECT_TRUE(hero->isFree());
}

TEST_F(HeroTest, ASkillThatItChargesWithoutAPoseLeavesItFree) {
  EnterHero();
  SkillTPLManager::GetInstance().GetSkillTPL(TestCombat::kSkill)->property.chargeTime = 0.5f;
  hero->currentTarget = field.AddMonster({0, 0, 2});
  Gauges().ReleaseSkill(kServants[0]);
  ASSERT_TRUE(hero->stateMngr.Is(CLState::CastingCharge));
  EXPECT_TRUE(field.StepUntil([&] { return hero->isFree(); }));
}

TEST_F(HeroTest, ATimeStopLeavesATriggeredSkillItsAnimation) {
  TestCombat::StoreRows(R"(
    BuffInfos { ID: 41 BuffType: 16 MaxStack: 1 AddCondition: 65535 BuffTriggerEnd: 905 }
    SpellInfos { ID: 904 SpellType: 3 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
                 ChannelTime: 1000 ChannelPrefabStart: "skill_03" }
    SpellInfos { ID: 905 SpellType: 3 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
                 ChannelTime: 1000 ChannelPrefabStart: "skill_02" })");
  EnterHero();
  hero->ReleaseSkill(904);
  field.Steps(2);
  BuffUtil::AddBuff(41, hero, hero, nullptr, 1)->OnDestory();
  EXPECT_EQ(hero->animatorController->animLabel(), "skill_03");

  field.Steps(2 * kSecond);
  BuffUtil::AddBuff(41, hero, hero, nullptr, 1)->OnEnd();  // and casts one itself
  EXPECT_EQ(hero->animatorController->animLabel(), "skill_02");
}

TEST_F(HeroTest, StrikesOnAfterASkillThatItsAnimationEnds) {
  TestCombat::StoreRows(R"(SpellInfos { ID: 904 SpellType: 2 TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1
                                        DistanceType: 1 DriveByAnimation: 1 ChannelPrefabStart: "skill_03" })");
  EnterHero();
  hero->OnTapUnit(field.AddMonster({0, 0, 2}));
  ASSERT_TRUE(StepUntilCast());
  hero->CallInteruptCurrentSkill();
  hero->ReleaseSkill(904);
  ASSERT_EQ(casts.back().skillID, 904);
  EXPECT_TRUE(StepUntilCast());
}

TEST_F(HeroTest, ASkillThatTheEndOfAnotherCastsKeepsItsPose) {
  TestCombat::StoreRows(R"(
    SpellInfos { ID: 904 SpellType: 2 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
                 DriveByAnimation: 1 ChannelPrefabStart: "skill_03" }
    SpellInfos { ID: 905 SpellType: 2 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
                 DriveByAnimation: 1 ChannelPrefabStart: "skill_02" })");
  EnterHero();
  hero->skillDelegate += [this](const SkillEvent& event) {
    if (event.type == SkillEvent::TYPE_SKILL_END && event.skillID == 904) hero->ReleaseSkill(905);
  };
  hero->ReleaseSkill(904);
  ASSERT_TRUE(StepUntilCast());
  field.Steps(3);
  EXPECT_EQ(hero->animatorController->animLabel(), "skill_02");
  EXPECT_TRUE(field.StepUntil([&] { return hero->isFree(); }));
}

TEST_F(HeroTest, StrikesOnAfterAReactionThatAScriptPlaysOverItsBlow) {
  EnterHero();
  hero->OnTapUnit(field.AddMonster({0, 0, 2}));
  ASSERT_TRUE(StepUntilCast());
  hero->animatorController->ReplayAnima("attacked", true);
  EXPECT_TRUE(StepUntilCast());
}

// --- Weapons

TEST_F(HeroTest, AHundredWeaponChangesLeaveItsAttackRight) {
  auto role = TestCombat::Role();
  role.mutable_svcombatinfo(2)->set_svweaponcardid(2201);  // another servant's, whose folder has no model of it
  BattleDataStore::GetInstance().StoreRoleCombatInfo(role);
  EnterHero();
  engine::TestLog log;

  int inHand = 0, failures = 0;
  for (int change = 0; change < 100; ++change) {
    const int asked = engine::Random::Shared().Int(0, 3);
    Gauges().ChangeWeapon(kServants[asked]);
    field.Steps(1);
    if (asked == 2) ++failures;
    if (asked != 2) inHand = asked;
    ASSERT_EQ(hero->currWpServantCardID, kServants[inHand]);
    ASSERT_EQ(hero->GetCurrentWeaponType(), inHand == 0 ? WeaponType::TwoHand : WeaponType::DualWield);
    ASSERT_EQ(hero->GetProperty()->BPATK.GetValue(), 110 + 10 * inHand);
    ASSERT_EQ(hero->GetProperty()->BMATK.GetValue(), 101 + inHand);
  }
  EXPECT_GT(failures, 10);
  EXPECT_EQ(log.Count("武器资源加载失败"), failures);
  EXPECT_EQ(hero->Owner()->GetAllInChildren<Builder>().size(), 1u);
  EXPECT_EQ(hero->currentBuild->effects.front()->Owner()->Parent()->Name(), "Bip001 R Hand");
}

TEST_F(HeroTest, BurningWeaponLightsStayBehindAndDarkOnesStayWithIt) {
  EnterHero();
  std::string pool;
  const Ref<SceneObject> lights = hero->CreateBuildEff(pool);
  ASSERT_TRUE(lights);
  hero->ChangeEffParent(pool);
  EXPECT_EQ(hero->CreateBuildEff(pool), lights);

  lights->Child(0)->SetActive(true);
  hero->ChangeEffParent(pool);
  EXPECT_FALSE(lights->Parent());
  EXPECT_NE(hero->CreateBuildEff(pool), lights);
}

TEST_F(HeroTest, ARestartBringsADeadHeroBackAsItBegan) {
  EnterHero();
  Gauges().ChangeWeapon(kServants[2]);
  hero->SetHP(0);
  hero->AdvExecShowWinPose();
  field.Steps(3 * kSecond);
  ASSERT_TRUE(hero && hero->isDead());

  engine::TestLog log;
  hero->OnRestart();
  hero->ResetToPos({0, 0, 0, 180});
  hero->Init_OnEnterInitalArea();
  field.Steps(kSecond);
  EXPECT_TRUE(hero->stateMngr.Is(CLState::StandByAndGuard));
  EXPECT_EQ(hero->GetProperty()->HP, 1000);
  EXPECT_EQ(hero->GetProperty()->BPATK.GetValue(), 110);
  EXPECT_EQ(Gauges().GetWeaponSharp(kWeapons[2]), 100) << "the weapon of the last run no longer wears";
  hero->OnTapUnit(field.AddMonster({0, 0, 8}));
  EXPECT_TRUE(StepUntilCast());
}

TEST_F(HeroTest, AfterARestartItWaitsForAnOrder) {
  EnterHero();
  const Ref<Entity> struck = field.AddMonster({0, 0, 2});
  hero->OnTapUnit(struck);
  ASSERT_TRUE(StepUntilCast());
  engine::Destroy(struck->Owner());

  hero->OnRestart();
  hero->ResetToPos({0, 0, 0, 180});
  hero->Init_OnEnterInitalArea();
  field.AddMonster({0, 0, 8});
  field.Steps(3 * kSecond);
  EXPECT_THAT(hero->feetPosition(), IsAt(Vec3(0), 0.01f));
}

TEST_F(HeroTest, TheBlowThatKilledItDoesNotPushItOnAfterARestart) {
  EnterHero();
  PackUtil::CreateVectorPack(hero, 10, {1, 0, 0}, 3, 1, VectorPack::STACK_TYPE_POSITIVE, nullptr, false)->isStun = true;
  field.Steps(2);
  ASSERT_TRUE(hero->stateMngr.IsStuned());
  hero->SetHP(0);

  hero->OnRestart();
  hero->ResetToPos({0, 0, 0, 180});
  hero->Init_OnEnterInitalArea();
  field.Steps(kSecond);
  EXPECT_FALSE(hero->stateMngr.IsStuned());
  EXPECT_THAT(hero->feetPosition(), IsAt(Vec3(0), 0.01f));
}

TEST_F(HeroTest, ARestartTakesBackWhatCastsAndScriptsHaveLeft) {
  EnterHero();
  SkillTPL& blow = *SkillTPLManager::GetInstance().GetSkillTPL(TestCombat::kBlow);
  blow.SetCDTime(hero, 90);
  hero->factorArr[7] = 1;
  hero->controllerStack = {"animations/PlayerEx"};
  hero->SetCanNotDieFlag(true);
  hero->OnRestart();
  hero->Init_OnEnterInitalArea();
  EXPECT_TRUE(blow.CheckCDValid(hero));
  EXPECT_EQ(hero->factorArr[7], 0);
  EXPECT_THAT(hero->controllerStack, testing::IsEmpty());
  hero->SetHP(0);
  EXPECT_TRUE(hero->isDead());
}

TEST_F(HeroTest, ASecondHeroIsRefused) {
  EnterHero();
  HeroEntity::CreateBodyByFightFashion();
  EXPECT_EQ(engine::FindAll<HeroEntity>().size(), 1u);
}

TEST_F(HeroTest, AsksTheHudForItsHealthBar) {
  Ref<Entity> shown;
  Mirel::Level::Battle2DUIManager::GetInstance().ShowHeroBar = [&](Ref<Entity> unit) { shown = unit; };
  EnterHero();
  ASSERT_TRUE(field.StepUntil([&] { return bool(shown); }));
  EXPECT_EQ(shown, hero);
}

// --- Jumps

TEST_F(HeroTest, AJumpArcsLandsAndGivesTheControlsBack) {
  AddHud();
  const Ref<HitBox> touchArea = SceneObject::Create("touches")->Add<HitBox>();
  EnterHero();
  const Vec3 ledge{4, 3, 0}, beyond{8, 3, 0};
  int landings = 0;
  const auto jumpOn = [&] {
    ++landings;
    hero->ExecJump2Point(beyond, [&] { ++landings; }, 0.8f);
  };
  hero->ExecJump2Point(ledge, jumpOn, 0.8f);

  float highest = 0;
  ASSERT_TRUE(field.StepUntil([&] {
    highest = std::max(highest, hero->feetPosition().y);
    return landings == 1;
  }));
  EXPECT_NEAR(highest, 4.1f, 0.2f);
  EXPECT_TRUE(touchArea->Lock) << "the callback has begun the next jump";

  ASSERT_TRUE(field.StepUntil([&] { return !hero->IsJump2Point(); }));
  EXPECT_EQ(landings, 2);
  EXPECT_FALSE(touchArea->Lock);
  EXPECT_TRUE(engine::Near(hero->feetPosition(), beyond));
  EXPECT_GT(hero->fixedForward().x, 0.99f);
  EXPECT_EQ(Mirel::GlobalVariable::Instance().floor_height, 3);
}

TEST_F(HeroTest, AJumpEndsWhateverElseWouldMoveIt) {
  EnterHero();
  const Ref<Entity> target = field.AddMonster({0, 0, 2});
  const std::pair<const char*, std::function<void()>> moves[] = {
      {"the walk of automatic play",
       [&] {
         hero->execAITree(AITreeType::moveToPosition, {0, 0, 20});
         AITreePool::instance().Item(hero->Owner())->done(AITreeType::moveToPosition);
       }},
      {"a throw", [&] { hero->ExecKnockIntoAir({0, 0, 1}, 1); }},
      {"a stun", [&] { Stun(); }},
      {"an attack", [&] { hero->OnTapUnit(target); }},
  };
  for (const auto& [name, move] : moves) {
    for (const bool isFirst : {true, false}) {
      SCOPED_TRACE(fmt::format("{}, {} the jump", name, isFirst ? "before" : "during"));
      hero->ResetToPos({0, 0, 0, 180});
      if (isFirst) move();
      field.Steps(5);
      hero->ExecJump2Point({4, 0, 4}, {}, 0.8f);
      field.Steps(5);
      if (!isFirst) move();
      ASSERT_TRUE(field.StepUntil([&] { return !hero->IsJump2Point(); }, 3 * kSecond));
      EXPECT_THAT(hero->feetPosition(), IsAt(Vec3(4, 0, 4), 0.1f));
      EXPECT_EQ(hero->stateMngr.Is(CLState::Forced2Stun), hero->stateMngr.GetStunedCounter() > 0);
      if (hero->stateMngr.GetStunedCounter() > 0) EndStun();
      hero->OnTapUnit(target);
      EXPECT_TRUE(StepUntilCast());
    }
  }
}

TEST_F(HeroTest, AFightThatBeginsDuringAJumpWaitsForItsEnd) {
  EnterHero();
  const Ref<Entity> killed = field.AddMonster({0, 0, 12});
  hero->OnTapUnit(killed);
  field.Steps(1);
  killed->SetHP(0);
  hero->ExecJump2Point({4, 0, 4}, {}, 0.8f);
  field.AddMonster({4, 0, 12});
  EXPECT_TRUE(field.StepUntil([&] { return !hero->IsJump2Point(); }, 3 * kSecond));
  EXPECT_TRUE(StepUntilCast());
}

TEST_F(HeroTest, AJumpThatEndsDuringABossShotLeavesTheHudHidden) {
  AddHud();
  const Ref<CameraControllBoss> shot = SceneObject::Create("shot")->Add<CameraControllBoss>();
  EnterHero();
  hero->ExecJump2Point({4, 0, 4}, {}, 0.8f);
  shot->StartMoveToTarget("boss", {10, 0, 0}, 0.2f);
  ASSERT_TRUE(field.StepUntil([&] { return !hero->IsJump2Point(); }, 3 * kSecond));
  EXPECT_TRUE(BattleUI::Screen()->isHide());
  shot->EndMoveToTarget("boss", 0.2f);
  EXPECT_TRUE(field.StepUntil([&] { return !BattleUI::Screen()->isHide(); }, kSecond));
}

}  // namespace
}  // namespace Tolvane
