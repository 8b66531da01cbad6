#include "battle/units/Acts.h"

#include <algorithm>
#include <array>

#include "battle/fx/AnimatorController.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/Walls.h"
#include "battle/units/records/MonsterVO.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"

namespace Tolvane {
namespace {

// Metres and seconds.
constexpr float kDirectionLength = 10;  // how far ahead a run in a direction aims
constexpr float kRestSpeed = 0.02f;
constexpr float kSlowDownPerStep = 0.8f;

constexpr float kDashLeadSeconds = 1.0f / 15;
constexpr float kDashGap = 0.1f;
constexpr float kDashHaste = 1.2f;  // it runs so much ahead of an even pace, except in its last steps

constexpr float kLandingHeight = 0.03f;
constexpr float kLandingRise = 0.01f;  // a body that rises faster has not landed
constexpr float kReleaseLift = 2.1f;

constexpr int kFreeAIWanders = 1;  // of a monster's `typeFreeAI`
constexpr float kMinWanderSeconds = 1.2f;
constexpr float kSidestepSpeed = 0.5f;
constexpr float kBackSpeed = 1.2f;
constexpr float kForwardSpeed = 1.5f;
constexpr float kWanderGap = 0.3f;      // it walks no nearer to its target
constexpr float kMinForwardWalk = 1;    // a shorter way is not worth a step forward
constexpr float kForwardPlanSpeed = 3;  // gives the time of that step, so that it covers half the way

constexpr std::array kWanderAnimations{AnimatorState::S_WALK_LEFT, AnimatorState::S_WALK_RIGHT,
                                       AnimatorState::S_WALK_BACKWARD, AnimatorState::S_WALK_FORWARD,
                                       AnimatorState::S_STANDBY};  // by StandByAI

std::string_view AnimationOf(StandByAI step) { return kWanderAnimations[static_cast<int>(step)]; }

}  // namespace

Entity& Act::Unit() const { return *mover_.unit; }

// --- Moving

void MoveAct::DoMoveToTarget() {
  mover_.setTarget(Unit().currentTarget ? Unit().currentTarget->Owner() : mover_.target);
  mover_.endPositon = ConstData::EMPTY_POSITION;
  BasicMove();
}

void MoveAct::DoMoveToDir(Vec3 direction, bool isInitMove) {
  mover_.target = nullptr;
  mover_.endDir = direction;
  mover_.endPositon = mover_.GetFeetPosition() + direction * kDirectionLength;
  if (isInitMove) BasicMove();
}

void MoveAct::BasicMove() {
  mover_.speed = speedRun;
  mover_.SetMassState(MassState::Move);
  mover_.rotateWhenAct = true;
  if (Unit().stateMngr.IsInMove())
    mover_.Play(AnimatorState::S_RUN);
  else
    mover_.Replay(AnimatorState::S_RUN);
}

void MoveAct::OnSlowDown() {
  const Vec3 velocity = mover_.currentSpeed();
  mover_.SetVelocity(glm::length(velocity) <= kRestSpeed ? Vec3(0) : velocity * kSlowDownPerStep);
}

void MoveAct::OnNavigateByAI() { mover_.UpdateAIMove(); }

void FollowerAct::Do(Vec3 point) {
  mover_.target = nullptr;
  mover_.SetMassState(MassState::Move);
  changTargetPoisiton(point);
  mover_.Play(AnimatorState::S_RUN);
}

void FollowerAct::changTargetPoisiton(Vec3 point) {
  mover_.endDir = point - mover_.GetFeetPosition();
  mover_.endPositon = point;
  mover_.rotateWhenAct = true;
}

// --- Dashing

void DashAct::BeginRush(float seconds, float distance) {
  if (Unit().stateMngr.IsInOOC() || Unit().stateMngr.IsImprisoned()) return;
  dashTimer = seconds;
  dashFullSpeedPerSec = seconds > kDashLeadSeconds ? distance / (seconds - kDashLeadSeconds) : 0;
  mover_.SetMassState(MassState::Dash);
  OnRush();
}

void DashAct::OnRush() {
  const Entity& unit = Unit();
  if (dashTimer < 0 || !unit.currentTarget || unit.dashTargetPos == ConstData::EMPTY_POSITION) return EndRush();
  if (unit.speeds().speedAnimReal() <= 0) return mover_.Stop();  // its time stands still
  const float step = engine::Time::Delta();
  dashTimer -= step * unit.speeds().speedAnimReal();

  const Entity* other = unit.dashTarget.Get();
  const float contact = std::max(unit.radius + kDashGap, unit.dashDisWeaponStop) + (other ? other : &unit)->radius;
  if (other && glm::distance(unit.feetPosition(), other->feetPosition()) <= contact) {
    dashTimer = -1;
    return mover_.Stop();
  }
  const Vec3 way = unit.dashTargetPos - unit.feetPosition();
  const float evenPace = std::max(0.0f, (glm::length(way) - contact) / std::max(dashTimer, step));
  const Vec3 velocity = engine::Normalize(Flat(way)) * evenPace * std::clamp(dashTimer / step, 1.0f, kDashHaste);
  mover_.RotateTowards(velocity);
  mover_.SetVelocity(velocity);
}

void DashAct::EndRush() {
  dashTimer = -1;
  dashFullSpeedPerSec = 0;
  mover_.SetMassState(MassState::Stand);
}

// --- Flying

void ForceAct::KnockAndFlyIntoAir(Vec3 velocity) { AddAirForce(velocity, AnimatorState::S_FLY_START); }

void ForceAct::AddAirForce(Vec3 velocity, std::string_view animation) {
  mover_.SetVelocity(velocity);
  if (mover_.Owner()->LocalPosition().y < FloorHeight()) Unit().PutOnFloor();
  mover_.Replay(animation);
  mover_.FreePlay();  // an animation that cuts in may swallow the event, and the unit would never get up
  mover_.SetMassState(MassState::Flying);
  mover_.rotateWhenAct = false;
}

void ForceAct::OnFreeFalling() {
  timeFly -= engine::Time::Delta();
  const bool isLow = mover_.Owner()->LocalPosition().y <= FloorHeight() + kLandingHeight;
  engine::Body* body = mover_.body().Get();
  const bool hasLanded = !body || (isLow && body->velocity.y <= kLandingRise);
  if (body) {
    body->useGravity = !hasLanded;
    body->constraints = hasLanded ? ActionMngr::kOnFloor : ActionMngr::kUpright;
  }
  if (!hasLanded) return;
  Unit().PutOnFloor();
  Unit().SafeCallAndExecFallOnGround();
}

void ForceAct::OnFreeFallingGround() {
  timeFly = std::max(timeFly - engine::Time::Delta(), 0.0f);
  const auto animator = Unit().animator();
  if (animator && animator->GetInt(AnimatorController::S_STATE) == AnimatorState::FREE_PLAY)
    mover_.standOGAct.StandUpFromGround();
}

// --- Being carried

void BeCatchAct::Do(Ref<SceneObject> catchPoint) {
  UtilLog::Log(" beCatch do");
  point = catchPoint;
  offsetPost = {0, -Unit().height / 2, 0};
  mover_.Stop();
  mover_.Replay(AnimatorState::S_STANDBY);
}

void BeCatchAct::Update() {
  if (!point) return Unit().ExecBeCatchEnd();  // its carrier is gone, and nobody else would release it
  Vec3 position = point->Position() + offsetPost;
  // The bone may reach through a wall, behind which the unit must not be set down.
  if (const auto holder = point->GetInParents<Entity>())
    position = Walls::BeforeWall(holder->feetPosition(), position, Unit().radius);
  mover_.Owner()->SetPosition(position);
  const Ref<SceneObject> carrier = point->Parent() ? point->Parent()->Parent() : nullptr;
  if (carrier) mover_.Owner()->SetRotation(engine::LookRotation(Flat(position - carrier->Position())));
}

void BeCatchAct::Reset() { Unit().ExecKnockIntoAir(Vec3(0, kReleaseLift, 0) - mover_.Owner()->Forward()); }

// --- Reviving

void RelifeAct::DoRelifeWait() { mover_.Stop(); }
void RelifeAct::Update() { Unit().ExecRelife(); }  // the wait lasts one step

void RelifeAct::DoRelife() {
  Entity& unit = Unit();
  unit.packCombiner->Clear();  // the blow that killed it does not push it on
  mover_.Stop();
  if (const auto animator = unit.animator()) {  // back to its start state
    animator->SetEnabled(false);
    animator->SetEnabled(true);
  }
  if (unit.collider()) unit.collider()->SetEnabled(true);
  unit.ResetCapsuleCollider();
  if (unit.castYY) MeshYYManager::GetInstance().AddYY(unit.Owner());
  mover_.Replay(AnimatorState::S_SPAWN);
  unit.SetHP(std::max(1, unit.factorArr[Entity::FACTOR_DEATH_IMMUE]), true);
  isRelife = false;
}

// --- Standing

void StandOnGroundAct::Stand(bool turns) {
  mover_.Stop();
  mover_.SetMassState(MassState::Stand);
  mover_.rotateWhenAct = turns;
}

void StandOnGroundAct::Guard() {
  Stand(true);
  mover_.Replay(AnimatorState::S_STANDBY);
}

void StandOnGroundAct::Still() {
  Stand(false);
  mover_.Play(AnimatorState::S_STANDBY);
}

void StandOnGroundAct::QuestWin() { Still(); }

void StandOnGroundAct::QuestFailed() {
  Stand(false);
  mover_.Play(AnimatorStateConverter::AnimaOfState(AnimatorState::QUEST_FAILED));
}

void StandOnGroundAct::Spawn() {
  Stand(false);
  mover_.SetMassState(MassState::Skill);
  mover_.Play(AnimatorState::S_SPAWN);
  if (mover_.unitCollider()) mover_.unitCollider()->SetTrigger(true);
}

void StandOnGroundAct::Attacked() {
  Stand(false);
  mover_.Replay(AnimatorState::S_BE_ATTACKED);
}

void StandOnGroundAct::ChargeSkill(int animatorState) {
  mover_.Stop();
  mover_.SetMassState(MassState::Skill);
  mover_.Replay(AnimatorStateConverter::AnimaOfState(animatorState));
  mover_.FreePlay();
}

// The animation's end frees the unit, so one that has run in the air already must run again.
void StandOnGroundAct::StandUpFromGround() {
  Stand(false);
  const auto& animations = mover_.animatorController;
  if (animations && !animations->HasEventsLeft()) return mover_.Replay(AnimatorState::S_FLY_END);
  mover_.Play(AnimatorState::S_FLY_END);
}

void StunOnGroundAct::Do() {
  mover_.Stop();
  mover_.Replay(AnimatorState::S_STUN);
}

// --- Wandering

void StandOnGroundAct::ResetStandByAI() {
  stateAI_ = StandByAI::NONE;
  stateTime_ = -1;
}

void StandOnGroundAct::OnStandByAI() {
  if (!MayWander()) return;
  if (Unit().speeds().speedAnimReal() <= 0) return mover_.Stop();  // its time stands still
  stateTime_ -= engine::Time::Delta();
  if (stateTime_ > 0)
    KeepWandering();
  else
    ChooseNextStep();
}

bool StandOnGroundAct::MayWander() const {
  if (!Unit().isAITree(AITreeType::moveToRandom) || PausePool::DemiPaused() || Unit().isDead()) return false;
  const auto* monster = dynamic_cast<const unit::MonsterEntity*>(&Unit());
  return monster && monster->monsterVO && monster->monsterVO->typeFreeAI == kFreeAIWanders;
}

// How much farther it may walk towards its target; 0 without one.
float StandOnGroundAct::GapToTarget() const {
  const Entity* target = Unit().currentTarget.Get();
  if (!target) return 0;
  return glm::distance(Unit().feetPosition(), target->feetPosition()) - Unit().radius - target->radius - kWanderGap;
}

void StandOnGroundAct::KeepWandering() {
  switch (stateAI_) {
    case StandByAI::LEFT:
      return mover_.SetVelocity(Unit().fixedLeft() * kSidestepSpeed);
    case StandByAI::RIGHT:
      return mover_.SetVelocity(Unit().fixedRight() * kSidestepSpeed);
    case StandByAI::BACK:
      return mover_.SetVelocity(Unit().fixedForward() * -kBackSpeed);
    case StandByAI::FORE:
      return mover_.SetVelocity(Unit().fixedForward() * (GapToTarget() > 0 ? kForwardSpeed : 0));
    default:
      return;
  }
}

void StandOnGroundAct::ChooseNextStep() {
  engine::Random& random = engine::Random::Shared();
  int step = random.Int(0, static_cast<int>(kWanderAnimations.size()));
  while (!Fits(static_cast<StandByAI>(step))) ++step;
  stateAI_ = static_cast<StandByAI>(step);
  stateTime_ = random.Unit() + kMinWanderSeconds;
  if (stateAI_ == StandByAI::FORE) stateTime_ = GapToTarget() / kForwardPlanSpeed;
  mover_.FreePlay();
  mover_.Stop();
  mover_.Replay(AnimationOf(stateAI_));
}

bool StandOnGroundAct::Fits(StandByAI step) const {
  if (step == StandByAI::STAND) return true;
  const Entity& unit = Unit();
  if (_isUnfullStateAI && !(unit.animator() && unit.animator()->HasState(AnimationOf(step)))) return false;
  if (step == StandByAI::BACK) return unit.currentTarget && unit.currentTarget->currentTarget.Get() != &unit;
  return step != StandByAI::FORE || GapToTarget() > kMinForwardWalk;
}

}  // namespace Tolvane
