#include "battle/units/ActionMngr.h"

#include <algorithm>

#include "battle/fx/AnimatorController.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/skills/SkillModfiyPost.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using enum CLState;

// Goals may lie inside a wall, beyond the ground's edge or in the air: the path then leads to the nearest point.
constexpr float kSearchRadius = 100;
constexpr float kReachedRangeOfPoint = 0.1f;
constexpr float kContactGap = 0.1f;
constexpr float kMaxBoneTurn = 90;  // degrees in one call

constexpr float kImmovableMass = 999;
constexpr float kImmovableDrag = 100;

}  // namespace

ActionMngr::ActionMngr() : skillModfiyPost(std::make_unique<SkillModfiyPost>()) {}
ActionMngr::~ActionMngr() = default;

void ActionMngr::Awake() { animatorController = Owner()->Get<AnimatorController>(); }

void ActionMngr::BindUnit(Ref<ActionMngr> mover, Ref<Entity> unit) {
  if (!mover || !unit) return;
  unit->actionMngr = mover;
  mover->unit = unit;
  mover->stateMngr = &unit->stateMngr;
  mover->animatorController = unit->animatorController;
}

Ref<engine::Body> ActionMngr::body() const { return unit ? unit->body() : nullptr; }
Ref<engine::Collider> ActionMngr::unitCollider() const { return unit ? unit->collider() : nullptr; }

// --- The step

void ActionMngr::UpdateActions() {
  if (!unit || stateMngr->IsPaused()) return;
  if (path) needsTurn = path->corners.size() > 2;
  RunAct();
  if (!unit) return;  // the act has ended a cast that removed it
  const bool mayTurn = (rotateWhenAct && !unit->isDead() && !stateMngr->IsInOOC()) || stateMngr->Is(RunToDir_Hero);
  if (mayTurn && unit->speeds().speedAnimReal() > 0) UpdateRotation(true);
}

void ActionMngr::RunAct() {
  switch (stateMngr->GetCurrLogicState()) {
    case CastingWeaponAtk:
    case CastingDashATk:
    case CastingDashATkAfter:
      return moveAct.OnSlowDown();
    case CastingRushForward:
      return dashAct.OnRush();
    case AdjustingPosDir:
    case RunToDir_Hero:
    case Run2Target:
      return UpdateAIMove();
    case RelifeWait:
      return relifeAct.Update();
    case Forced2Air:
    case DeadInAir:
      return forceAct.OnFreeFalling();
    case Forced2Ground:
      return forceAct.OnFreeFallingGround();
    case BeCatch:
      return beCatchAct.Update();
    default:
      return;
  }
}

// --- The way

void ActionMngr::setTarget(Ref<SceneObject> goal) {
  target = goal;
  if (target) SearchPath();
}

float ActionMngr::TrySearchPath() {
  const double wait = lastRepath + repathRate - engine::Time::Now();
  if (wait > engine::kTimeGrace || !canSearch || !canSearchAgain) return static_cast<float>(std::max(0.0, wait));
  SearchPath();
  return repathRate;
}

void ActionMngr::SearchPath() {
  lastRepath = engine::Time::Now();
  const std::optional<Vec3> destination = Destination();
  if (!destination) return;
  canSearchAgain = false;
  engine::Paths::Request(GetFeetPosition(), *destination, {this, &PathMover::OnPathComplete}, kSearchRadius);
}

std::optional<Vec3> ActionMngr::Destination() const {
  if (target) return target->Position();
  return HasEndPosition() && IsFinite(endPositon) ? std::optional(endPositon) : std::nullopt;
}

void ActionMngr::OnTargetReached() {
  if (unit) unit->ExecMoveEnd();
  endPositon = ConstData::EMPTY_POSITION;
}

Vec3 ActionMngr::GetFeetPosition() { return unit ? unit->feetPosition() : Vec3(0); }

float ActionMngr::GetTotalLength() {
  if (!path) return 0;
  if (needsTurn) return path->Length();
  const std::optional<Vec3> destination = Destination();
  return destination ? glm::distance(*destination, Owner()->Position()) : 0;
}

float ActionMngr::GetSqrLength() {
  const float length = GetTotalLength();
  return length * length;
}

void ActionMngr::UpdateReachedRange() {
  if (!target || !unit)
    reachedRange_ = kReachedRangeOfPoint;
  else if (stateMngr->IsInSkillTime())
    reachedRange_ = unit->currSkillReleaseRange;
  else if (stateMngr->IsInFreeTime())
    reachedRange_ = unit->safeZoneAbsDist();
}

// --- Moving

// A move to an end position is ended by whoever set that position.
void ActionMngr::UpdateAIMove() {
  Vec3 velocity = CalculateVelocity(GetFeetPosition());
  if (HasEndPosition()) {
    Play(AnimatorState::S_RUN);
    SetMassState(MassState::Move);
    return SetVelocity(velocity);
  }
  // Arriving may start a cast, which has its own test.
  if (!unit->activeSkill && HasArrived()) {
    velocity = Vec3(0);
    OnTargetReached();
  }
  if (unit->activeSkill && IsInCastingReach()) {
    velocity = Vec3(0);
    OnTargetReached();
  }
  SetVelocity(velocity);
}

bool ActionMngr::HasArrived() {
  const float range = GetReachedRange();
  return (target ? sqrDist : GetSqrLength()) <= range * range;
}

bool ActionMngr::IsInCastingReach() {
  const float otherRadius = unit->currentTarget ? unit->currentTarget->radius : unit->radius;
  const float distance = target ? glm::distance(target->LocalPosition(), unit->feetPosition()) : 0;
  return distance <= otherRadius + unit->radius + kContactGap;
}

Vec3 ActionMngr::CalculateVelocity(Vec3 currentPosition) {
  if (!path || path->corners.empty()) {
    needsTurn = false;
    return skillModfiyPost->velocity();
  }
  if (path->corners.size() == 1) path->corners.insert(path->corners.begin(), currentPosition);
  PassNearCorners(currentPosition);
  Vec3 velocity = SteerAlongPath(currentPosition);

  // Never more than half the way to the steering point in one step.
  const float step = engine::Time::Delta();
  if (step > 0 && glm::length(velocity) > glm::length(targetDirection) / (2 * step))
    velocity = targetDirection / (2 * step);
  return velocity * (unit ? unit->speeds().speedMoveReal() : 1) + skillModfiyPost->velocity();
}

Vec3 ActionMngr::currentSpeed() const { return body() ? body()->velocity : Vec3(0); }

void ActionMngr::SetVelocity(Vec3 velocity) {
  if (!IsFinite(velocity)) velocity = Vec3(0);
  if (savedSpeed_)
    savedSpeed_ = velocity;
  else if (body())
    body()->velocity = velocity;
}

void ActionMngr::SetMassState(MassState state) {
  engine::Body* rigid = body().Get();
  if (!rigid) return;
  pushable = state != MassState::Skill && state != MassState::Static;
  if (state == MassState::Static) {
    rigid->constraints = kOnFloor | engine::Body::FreezeX | engine::Body::FreezeZ;
    if (unitCollider()) unitCollider()->SetTrigger(true);
    return;
  }
  const bool isAirborne = state == MassState::Flying;
  const bool isRooted = state == MassState::Skill;
  rigid->constraints = isAirborne ? kUpright : kOnFloor;
  rigid->mass = isAirborne || isRooted ? kImmovableMass : mass;
  rigid->drag = isRooted ? kImmovableDrag : isAirborne || state == MassState::Dash ? 0 : resistance;
}

void ActionMngr::Pause() {
  if (savedSpeed_) return;
  const Vec3 velocity = currentSpeed();
  Stop();
  savedSpeed_ = velocity;
}

void ActionMngr::Resume() {
  if (const auto saved = std::exchange(savedSpeed_, std::nullopt)) SetVelocity(*saved);
}

void ActionMngr::DeadOnGround(std::string_view animation) {
  if (unit && unit->castYY) MeshYYManager::GetInstance().RemoveYY(Owner());
  Stop();
  Replay(animation);
  SetMassState(MassState::Skill);
  rotateWhenAct = false;
}

// --- Turning

void ActionMngr::UpdateRotation(bool lookAtTarget) {
  if (lookAtTarget && target) return RotateTowards(target->Position() - Owner()->Position());
  if (lookAtTarget && unit && unit->IsMonster() && unit->Master())
    return RotateTowards(unit->Master()->Owner()->Position() - Owner()->Position());
  RotateTowards(targetDirection);
}

void ActionMngr::RotateTowards(Vec3 direction, float rate) {
  ConstData::RotateTowards(Owner(), direction, needReverse, rate);
}

void ActionMngr::PublicRotateTowardsBone(Ref<SceneObject> bone, Vec3 direction) {
  if (!bone || !IsFinite(direction)) return;
  const Vec3 up(direction.z > 0 ? 1 : -1, 0, 0);
  bone->SetRotation(engine::TurnTowards(bone->Rotation(), engine::LookRotation(direction, up), kMaxBoneTurn));
}

// --- Posing

void ActionMngr::Play(std::string_view animation) {
  if (animatorController) animatorController->ReplayAnima(animation, false);
}

void ActionMngr::Replay(std::string_view animation) {
  if (animatorController) animatorController->ReplayAnima(animation, true);
}

void ActionMngr::FreePlay() {
  if (animatorController) animatorController->FreePlay();
}

void ActionMngr::Describe(engine::TypeInfo<ActionMngr>& type) {
  FIELDS(needReverse, mass, resistance, pushable, rotateWhenAct);
}

// --- A monster's

void MonsterActionMngr::BindMonster(Ref<MonsterActionMngr> mover, Ref<unit::MonsterEntity> monster) {
  if (!mover || !monster) return;
  BindUnit(mover, monster);
  monster->actMngr = mover;
  mover->mon = monster;
}

float MonsterActionMngr::BothRadii() const { return unit->radius + (unit->dashTarget ? unit->dashTarget->radius : 0); }

float MonsterActionMngr::GetDashAutoSlowDownRange() {
  constexpr float kMargin = 0.25f;
  constexpr float kHalfStepSeconds = 0.5f / 30;
  return BothRadii() + kMargin + dashAct.dashFullSpeedPerSec * kHalfStepSeconds + kContactGap;
}

float MonsterActionMngr::GetDashAutoStopRange() { return BothRadii() - kContactGap; }

}  // namespace Tolvane
