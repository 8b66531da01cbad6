#include <set>

#include "battle/fx/AnimatorController.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/paths/Paths.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using enum AITreeType;
using enum CLState;
using testing::ElementsAre;
using testing::IsEmpty;

class MovementTest : public testing::Test {
 protected:
  static AITreePool::AITreePoolData& SlotOf(const Entity& unit) { return *AITreePool::instance().Item(unit.Owner()); }
  void Expect(AITreeType kind) {
    SlotOf(*unit_).done(kind);
    SlotOf(*unit_).addListener(kind, [this](bool success) { reports_.push_back(success); });
  }
  void WalkTo(Vec3 point) {
    Expect(moveToPosition);
    unit_->execAITree(moveToPosition, point);
  }
  bool StepsInto(CLState state) {
    return field_.StepUntil([&] { return unit_->stateMngr.Is(state); });
  }
  bool StepsUntilReported() {
    return field_.StepUntil([&] { return !reports_.empty(); });
  }
  void DashAt(Ref<Entity> target) {
    unit_->currentTarget = target;
    unit_->ExecDashAttack();
    unit_->animatorController->PlayAnima("dash");
  }
  void Shift(Vec3 velocity, int steps) {
    for (int i = 0; i < steps; ++i) {
      field_.Steps(1);
      unit_->AppendVector3(velocity);
    }
  }

  TestField field_;
  Ref<TestUnit> unit_ = field_.AddUnit(Vec3(0));
  std::vector<bool> reports_;
};

TEST_F(MovementTest, AnimationEventsAloneCarryAUnitThroughItsLife) {
  const Ref<Entity> enemy = field_.AddUnit({4, 0, 6}, TestField::kMonsterGroup);
  field_.playsSpawn = true;
  unit_ = field_.AddUnit({0, 0, -3});
  ASSERT_TRUE(StepsInto(Spawn));
  EXPECT_TRUE(unit_->cannotChoose() && unit_->collider()->Trigger());
  ASSERT_TRUE(StepsInto(Wait4SpawnFinish));
  EXPECT_FALSE(unit_->cannotChoose() || unit_->collider()->Trigger());
  ASSERT_TRUE(StepsInto(StandByAndGuard));

  WalkTo({4, 0, 0});
  ASSERT_TRUE(StepsInto(Run2Target));
  EXPECT_EQ(unit_->animatorController->animLabel(), "run");
  ASSERT_TRUE(StepsInto(StandByAndGuard));
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(4, 0, 0), 0.08f));
  EXPECT_THAT(unit_->fixedForward(), IsAt(Vec3(0.8f, 0, 0.6f), 0.05f));

  DashAt(enemy);
  ASSERT_TRUE(StepsInto(CastingRushForward));
  ASSERT_TRUE(StepsInto(StandStill));
  EXPECT_NEAR(glm::distance(unit_->feetPosition(), enemy->feetPosition()), 1.1f, 0.02f);

  unit_->ExecKnockIntoAir({0, 0, -2}, 3);
  field_.Steps(13);
  EXPECT_NEAR(unit_->feetPosition().y, 1, 0.15f);
  ASSERT_TRUE(StepsInto(Forced2Ground));
  EXPECT_EQ(unit_->feetPosition().y, 0);
  ASSERT_TRUE(StepsInto(StandByAndGuard));
  EXPECT_NEAR(unit_->feetPosition().z, 4.9f - 1.8f, 0.2f);

  unit_->property.HP = 0;
  ASSERT_TRUE(StepsInto(DeadOnGround));
  EXPECT_TRUE(field_.StepUntil([&] { return !unit_; }));
  EXPECT_EQ(EntityPool::GetInstance().GetAllEntities().size(), 2u);
}

// --- Commands

TEST_F(MovementTest, AReachedPointIsReportedOnceAsNotSucceeded) {
  WalkTo({9, 0, 9});
  field_.Steps(5);
  WalkTo({2, 0, 0});
  field_.Steps(120);
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(2, 0, 0), 0.08f));
  EXPECT_THAT(reports_, ElementsAre(false)) << "and the replaced command not at all";
  EXPECT_EQ(SlotOf(*unit_).type(), Null);
}

TEST_F(MovementTest, ACommandThatTheSlotDoesNotExpectMovesNothing) {
  Expect(moveToRandom);
  unit_->execAITree(moveToPosition, Vec3(5, 0, 0));
  field_.Steps(30);
  EXPECT_FALSE(unit_->isAITree(moveToPosition));
  EXPECT_EQ(unit_->feetPosition(), Vec3(0));
}

TEST_F(MovementTest, WhoeverHearsOfAnEndMayGiveTheNextCommand) {
  const Ref<Entity> other = field_.AddUnit({0, 0, 5});
  WalkTo({1, 0, 0});
  SlotOf(*unit_).addListener(moveToPosition, [&](bool) {
    Expect(moveToTargetNear);
    unit_->execAITree(moveToTargetNear, other, AITreeData::kEdgeToEdge, 1);
  });
  ASSERT_TRUE(StepsUntilReported());
  EXPECT_THAT(reports_, ElementsAre(true));
  EXPECT_NEAR(glm::distance(unit_->feetPosition(), other->feetPosition()), 2, 0.08f);
}

TEST_F(MovementTest, AChaseNeverEndsByItself) {
  const Ref<Entity> prey = field_.AddUnit({0, 0, 5});
  Expect(moveToTarget);
  unit_->execAITree(moveToTarget, prey, AITreeData::kFromTargetEdge, 1);
  field_.Steps(90);
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(0, 0, 3.5f), 0.05f));
  EXPECT_TRUE(unit_->stateMngr.Is(StandByAndGuard));
  prey->Owner()->SetPosition({0, 0, 9});
  field_.Steps(90);
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(0, 0, 7.5f), 0.05f));
  prey->Remove();
  field_.Steps(5);
  EXPECT_THAT(reports_, IsEmpty());
}

TEST_F(MovementTest, AWalkWaitsOutAStunAndGivesUpAfterTenSeconds) {
  unit_->speeds().SetSpeedMove(0.1f);
  WalkTo({25, 0, 0});
  unit_->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
  field_.Steps(400);
  EXPECT_EQ(unit_->feetPosition(), Vec3(0));
  unit_->stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
  field_.Steps(295);
  EXPECT_TRUE(unit_->stateMngr.Is(Run2Target));
  field_.Steps(10);
  EXPECT_TRUE(unit_->stateMngr.Is(StandByAndGuard));
  EXPECT_NEAR(unit_->feetPosition().x, 0.5f * 5 / 6 * 10, 0.2f) << "drag takes a sixth of the speed";
  EXPECT_TRUE(unit_->isAITree(moveToPosition));
}

TEST_F(MovementTest, FollowsWayPoints) {
  Expect(moveToPosition);
  unit_->execAITreePath({{6, 0, 0}, {6, 0, 6}, {0, 0, 6}});
  EXPECT_TRUE(field_.StepUntil([&] { return unit_->feetPosition().x > 4; }));
  ASSERT_TRUE(StepsUntilReported());
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(0, 0, 6), 0.08f));
}

// --- Paths

TEST_F(MovementTest, WalksRoundWallsOfAnyThickness) {
  for (const float thickness : {0.1f, 0.5f, 2.0f}) {
    const Ref<SceneObject> wall = field_.AddWall({0, 0, 3}, {6, thickness});
    EXPECT_FALSE(engine::Paths::IsFree({1, 0, 0}, {1, 0, 6}));
    EXPECT_TRUE(engine::Paths::IsFree({5, 0, 0}, {5, 0, 6}));
    unit_ = field_.AddUnit({1, 0, 0});
    reports_.clear();
    WalkTo({1, 0, 6});
    EXPECT_TRUE(StepsUntilReported()) << thickness;
    EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(1, 0, 6), 0.08f)) << thickness;
    engine::DestroyNow(wall);
  }
}

TEST_F(MovementTest, AGoalInsideAWallLeadsToItsEdge) {
  field_.AddWall({0, 0, 10}, {12, 12});
  WalkTo({0, 0, 7});
  field_.Steps(90);
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(0, 0, 3.4f), 0.3f));
}

TEST_F(MovementTest, ButtonsAreNoWalls) {
  const Ref<SceneObject> button = field_.AddWall({0, 0, 2}, {6, 1}, "block button");
  button->SetLayer(engine::LayerNumber("BattleUI"));
  unit_->currentTarget = field_.AddUnit({0, 0, 6});
  EXPECT_TRUE(unit_->isRayDash());
  WalkTo({0, 0, 4});
  EXPECT_TRUE(StepsUntilReported());
}

TEST_F(MovementTest, AdjustingForACastEndsInReachOfTheTarget) {
  unit_->currentTarget = field_.AddUnit({0, 0, 6});
  unit_->currSkillReleaseRange = 2;
  unit_->ExecAdjustPosAndDir();
  unit_->actionMngr->UpdateReachedRange();
  EXPECT_TRUE(field_.StepUntil([&] {
    unit_->actionMngr->sqrDist = std::pow(6 - unit_->feetPosition().z, 2.0f);
    return unit_->isFree();
  }));
  EXPECT_NEAR(unit_->feetPosition().z, 4.2f, 0.2f);
  EXPECT_EQ(unit_->actionMngr->currentSpeed(), Vec3(0));
}

// --- Shifts and walls

TEST_F(MovementTest, AShiftSlidesAlongAWallAndStopsInACorner) {
  field_.AddWall({0, 0, 2.5f}, {20, 1});
  field_.AddWall({6.5f, 0, 0}, {1, 20});
  Shift({3, 0, 5.2f}, 20);
  EXPECT_NEAR(unit_->feetPosition().z, 1.5f, 0.1f);
  EXPECT_NEAR(unit_->feetPosition().x, 3.2f, 0.1f) << "eight steps to the wall, twelve along it at the full 6 m/s";
  Shift({3, 0, 5.2f}, 60);
  EXPECT_THAT(unit_->feetPosition(), IsAt(Vec3(5.5f, 0, 1.5f), 0.2f));
}

TEST_F(MovementTest, TheRaysInFrontDecideHowAShiftGoesOn) {
  field_.Steps(1);
  bool isModified = true;
  const auto corrected = [&] { return unit_->rayModfiny(Vec3(0), {0, 7, 3}, isModified); };
  field_.AddWall({0, 0, 0.6f}, {0.1f, 0.2f}, "crate");
  EXPECT_EQ(corrected(), Vec3(0, 0, 3));
  EXPECT_FALSE(isModified);
  field_.AddWall({0, 0, 0.6f}, {0.1f, 0.2f}, "block_post");
  EXPECT_THAT(corrected(), IsAt(Vec3(3, 0, 0), 1e-4f)) << "both sides free";
  field_.AddWall({0.5f, 0, 0.6f}, {1, 0.2f});
  EXPECT_THAT(corrected(), IsAt(Vec3(-3, 0, 0), 1e-3f)) << "away from the closed side";
  field_.AddWall({-0.5f, 0, 0.6f}, {1, 0.2f});
  EXPECT_EQ(corrected(), Vec3(0));
  EXPECT_TRUE(isModified);
}

TEST_F(MovementTest, AShiftIsLostOnARunningUnitAndWhenItIsNoNumber) {
  Shift(Vec3(std::numeric_limits<float>::quiet_NaN()), 1);
  unit_->SwitchLogicState(Run2Target);
  unit_->AppendVector3({9, 0, 0});
  EXPECT_EQ(unit_->feetPosition(), Vec3(0));
}

TEST_F(MovementTest, SummonsBehindAWallArePulledToTheirMaster) {
  field_.AddWall({0, 0, 3.5f}, {4, 1});
  field_.AddWall({10.5f, 0, 0}, {1, 4});
  field_.AddWall({-3, 0, 0}, {1, 4}, "block_fence");
  const auto summonAt = [&](Vec3 position, Ref<Entity> master) {
    const Ref<Entity> summon = field_.AddUnit(position);
    summon->SetMaster(master);
    return summon;
  };
  const Ref<Entity> near = summonAt({0, 0, 8}, unit_);
  const Ref<Entity> far = summonAt({15, 0, 0}, unit_);
  const Ref<Entity> fenced = summonAt({-8, 0, 0}, unit_);
  const Ref<Entity> grandchild = summonAt({20, 0, 0}, far);
  unit_->ExecSummonBlockChange();
  EXPECT_THAT(near->feetPosition(), IsAt(Vec3(0, 0, 2.5f), 1e-3f));
  EXPECT_THAT(far->feetPosition(), IsAt(Vec3(6, 0, 0), 1e-3f));
  EXPECT_THAT(grandchild->feetPosition(), IsAt(Vec3(9.5f, 0, 0), 1e-3f));
  EXPECT_EQ(fenced->feetPosition(), Vec3(-8, 0, 0));
}

// --- Acts

TEST_F(MovementTest, ADashNeedsAClearLineAndATarget) {
  EXPECT_FALSE(unit_->isRayDash());
  DashAt(field_.AddUnit({0, 0, 9}));
  EXPECT_TRUE(unit_->isRayDash());
  ASSERT_TRUE(StepsInto(CastingRushForward));
  field_.AddWall({0, 0, 7}, {2, 0.2f}, "crate");
  EXPECT_FALSE(unit_->isRayDash());
  unit_->currentTarget = nullptr;
  field_.Steps(1);
  EXPECT_LT(unit_->actionMngr->dashAct.dashTimer, 0);
}

TEST_F(MovementTest, ADashWaitsWhileTheUnitsTimeStandsStill) {
  const Ref<Entity> enemy = field_.AddUnit({0, 0, 6}, TestField::kMonsterGroup);
  DashAt(enemy);
  ASSERT_TRUE(StepsInto(CastingRushForward));
  unit_->speeds().SetSpeedPause(true);
  field_.Steps(1);
  const Vec3 place = unit_->feetPosition();
  field_.Steps(30);
  EXPECT_EQ(unit_->feetPosition(), place);
  unit_->speeds().SetSpeedPause(false);
  ASSERT_TRUE(StepsInto(StandStill));
  EXPECT_NEAR(glm::distance(unit_->feetPosition(), enemy->feetPosition()), 1.1f, 0.02f);
}

TEST_F(MovementTest, ADashEventWithoutADashPointGoesNowhere) {
  unit_->currentTarget = field_.AddUnit({0, 0, 9});
  unit_->ExecDashEnd();
  unit_->onEvent("dash_start", unit_->Owner());
  field_.Steps(10);
  EXPECT_EQ(unit_->feetPosition(), Vec3(0));
}

TEST_F(MovementTest, AUnitKilledInTheAirFallsToTheZonesFloor) {
  Mirel::GlobalVariable::Instance().floor_height = 2;
  unit_->ExecKnockIntoAir({0, 4, 0});
  EXPECT_EQ(unit_->feetPosition().y, 2) << "lifted from below the floor";
  field_.Steps(5);
  unit_->SetHP(0);
  EXPECT_TRUE(unit_->stateMngr.Is(DeadInAir));
  ASSERT_TRUE(StepsInto(DeadOnGround));
  EXPECT_EQ(unit_->feetPosition().y, 2);
}

TEST_F(MovementTest, ACarriedUnitHangsAtTheBoneAndIsDropped) {
  const Ref<SceneObject> carrier = SceneObject::Create("carrier");
  const Ref<SceneObject> hand = SceneObject::Create("hand", SceneObject::Create("arm", carrier));
  hand->SetPosition({2, 3, 0});
  unit_->ExecBeCatchBegin(hand);
  field_.Steps(1);
  EXPECT_EQ(unit_->feetPosition(), Vec3(2, 2, 0));
  EXPECT_THAT(unit_->fixedForward(), IsAt(Vec3(-1, 0, 0), 1e-4f));
  unit_->ExecBeCatchEnd();
  EXPECT_THAT(unit_->body()->velocity, IsAt(Vec3(-1, 2.1f, 0), 1e-4f));
  ASSERT_TRUE(StepsInto(StandByAndGuard));
  EXPECT_EQ(unit_->feetPosition().y, 0);
}

TEST_F(MovementTest, ACarriedUnitFallsWhenItsCarrierIsGone) {
  const Ref<SceneObject> hand = SceneObject::Create("hand");
  hand->SetPosition({2, 3, 0});
  unit_->ExecBeCatchBegin(hand);
  field_.Steps(1);
  engine::Destroy(hand);
  ASSERT_TRUE(StepsInto(StandByAndGuard));
  EXPECT_EQ(unit_->feetPosition().y, 0);
}

TEST_F(MovementTest, AnAttackBrakesToAFullStop) {
  unit_->body()->drag = 0;
  unit_->body()->velocity = {1, 0, 0};
  unit_->SwitchLogicState(CastingWeaponAtk);
  field_.Steps(2);
  EXPECT_FLOAT_EQ(unit_->body()->velocity.x, 0.64f);
  field_.Steps(17);
  EXPECT_EQ(unit_->body()->velocity, Vec3(0));
}

TEST_F(MovementTest, AFreeMonsterWandersButKeepsItsDistance) {
  const auto monster = field_.AddMonster({0, 0, 6});
  monster->currentTarget = unit_;
  monster->actionMngr->setTarget(unit_->Owner());
  unit_->currentTarget = monster;
  SlotOf(*monster).done(moveToRandom);
  monster->execAITree(moveToRandom);
  field_.Steps(60);
  EXPECT_EQ(monster->feetPosition(), Vec3(0, 0, 6)) << "its record must allow it";

  monster->monsterVO->typeFreeAI = 1;
  std::set<std::string> played;
  for (int i = 0; i < 1500; ++i) {
    field_.Steps(1);
    played.insert(monster->animatorController->animLabel());
    ASSERT_GT(glm::length(monster->feetPosition()), 1.2f);
  }
  EXPECT_THAT(played, ElementsAre("forward", "left", "right", "standby")) << "it never backs away from its attacker";

  monster->speeds().SetSpeedPause(true);
  field_.Steps(1);
  const Vec3 place = monster->feetPosition();
  field_.Steps(300);
  EXPECT_EQ(monster->feetPosition(), place) << "its time stands still";
  monster->speeds().SetSpeedPause(false);

  ASSERT_TRUE(field_.StepUntil([&] { return monster->animatorController->animLabel() == "left"; }, 600));
  monster->stateMngr.stateMngrOOC.addState(CLStateOOC::imprisoned);
  EXPECT_EQ(monster->animatorController->animLabel(), "standby") << "a root holds it, too";
}

}  // namespace
}  // namespace Tolvane
