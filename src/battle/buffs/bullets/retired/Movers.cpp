#include "battle/buffs/bullets/retired/Movers.h"

#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectsBander.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/GroundMath.h"
#include "battle/units/records/AgentVO.h"
#include "engine/base/Random.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

using engine::LookRotation;
using engine::Normalize;

float Delta() { return engine::Time::Delta(); }
float Draw(float from, float to) { return engine::Random::Shared().Float(from, to); }

Vec3 WithHeightBetween(Vec3 point, float lowest, float highest) {
  return WithHeight(point, std::max(lowest, std::min(point.y, highest)));
}

void Face(SceneObject& body, Vec3 direction, bool needReverse) {
  const Quat rotation = LookRotation(direction);
  body.SetRotation(needReverse ? ConstData::InverseQuaternion(rotation) : rotation);
}

}  // namespace

// --- what all share

void Mover::StartMoveToTarget(Ref<AgentEntity> entity, Ref<Entity> target) {
  if (isMoving_ || !entity) return;
  entity_ = entity;
  target_ = target;
  isMoving_ = true;
  Begin();
}

void Mover::DoMotion() {
  if (isMoving_ && entity_ && (target_ || !NeedsTarget())) Step();
}

SceneObject& Mover::Body() const { return *entity_->Owner(); }

Vec3 Mover::TowardsTarget() const { return target_ ? target_->centerPosition() - Body().Position() : Vec3(0); }

bool Mover::IsHitTargetInXZ(Ref<Entity> hitTarget, const Entity& entity, float hit_distance) {
  return !hitTarget || FlatDistance(hitTarget->centerPosition(), entity.Owner()->Position()) < hit_distance;
}

bool Mover::IsAtTarget() const { return IsHitTargetInXZ(target_, *entity_, entity_->agentVO->hit_distance); }

bool Mover::ReportTargetHit() {
  if (!IsAtTarget()) return false;
  entity_->OnHitTarget();
  return true;
}

bool Mover::ReportGroundHit() {
  constexpr float kGroundClearance = 0.2f;
  if (Body().Position().y >= FloorHeight() + kGroundClearance) return false;
  isMoving_ = false;
  entity_->OnHitBlock();
  return true;
}

bool Mover::FlyTo(Vec3 next) {
  const Vec3 from = Body().Position();
  const std::optional<Vec3> hit = Utils::HitEntityPoint(from, next, *target_->Owner());
  Body().SetPosition(hit.value_or(next));
  if (!hit) entity_->motionDirection = Normalize(next - from);
  return !hit;
}

// --- LinearMotion

void LinearMotion::Begin() {
  if (target_) Body().LookAt(target_->Owner()->Position());
  velocity_ = Body().Forward() * spd;
  Face(Body(), Body().Forward(), needReverse);
}

void LinearMotion::Step() {
  straightLineTime -= Delta();
  if (straightLineTime > 0) {
    Steer();
  } else {
    Fall();
    if (ReportGroundHit()) return;
  }
  if (!IsAtTarget() && FlyTo(Body().Position() + velocity_ * Delta())) return;
  entity_->OnHitTarget();
  if (entity_ && target_) BindToBone(EffectsBander::ID_CHEST);
}

void LinearMotion::Steer() {
  if (engine::Angle(velocity_, TowardsTarget()) >= maxAngle) return;
  ConstData::RotateTowards(entity_->Owner(), TowardsTarget(), needReverse, rotationSpeed);
  velocity_ = Body().Forward() * (needReverse ? -spd : spd);
}

void LinearMotion::Fall() {
  constexpr float kDrag = 20, kGravity = 10;
  velocity_ = Normalize(velocity_) * (glm::length(velocity_) - kDrag * Delta());
  velocity_.y -= kGravity * Delta();
  Face(Body(), velocity_, needReverse);
}

void LinearMotion::BindToBone(int bindPoint) {
  constexpr float kFromBone = 0.08f, kBelowBone = 0.02f, kScatter = 0.005f;
  constexpr float kDepthShare = 0.3f, kSticksOut = 0.4f;
  const Ref<EffectsBander> bander = target_->effectsBander;
  if (bander && bindPoint < std::ssize(bander->BindPoints) && bander->BindPoints[bindPoint]) {
    Body().SetParent(bander->BindPoints[bindPoint]);
    const Vec3 onBone = Normalize(Body().LocalPosition()) * kFromBone;
    Body().SetLocalPosition(WithHeight(onBone, onBone.y + Draw(-kScatter, kScatter) - kBelowBone));
  } else {
    Body().SetParent(target_->Owner());
    Body().SetLocalPosition(-TowardsTarget() * kDepthShare + Body().Forward() * kSticksOut);
  }
}

void LinearMotion::Describe(engine::TypeInfo<LinearMotion>& type) {
  FIELDS(straightLineTime, spd, rotationSpeed, maxAngle, needReverse);
}

// --- LinearMotion2 and LinearMotion3

void LinearMotion2::Begin() {
  ResetTarget(target_);
  motion_.emplace();
  motion_->SetEntity(Owner());
  motion_->SetCurPosition(Body().Position());
  motion_->SetDirection(TowardsTarget());
  Face(Body(), TowardsTarget(), needReverse);
}

void LinearMotion2::ResetTarget(Ref<Entity> target) {
  target_ = target;
  motion_.reset();
  if (entity_ && target) targetDirection_ = Normalize(target->centerPosition() - entity_->centerPosition());
}

void LinearMotion2::Step() {
  if (!motion_ || !target_) return entity_->OnHitBlock();
  if (ReportTargetHit()) return motion_.reset();
  if (ReportGroundHit()) return;
  StepTowardsTarget(Normalize(target_->centerPosition() - entity_->centerPosition()).y);
  if (!FlyTo(motion_->GetPosition())) entity_->OnHitTarget();
}

void LinearMotion2::StepTowardsTarget(float rise) {
  const Vec3 wanted = motion_->GetTargetDirection(target_->Owner()->Position());
  const auto limit = static_cast<float>(entity_->agentVO->max_palstance);
  motion_->SetDirection(WithHeight(Utils::GetDirByDirs(motion_->GetSpeedDirection(), wanted, limit), rise));
  motion_->MoveOneStep(spd * Delta());
  Face(Body(), motion_->GetSpeedDirection(), needReverse);
}

void LinearMotion2::Describe(engine::TypeInfo<LinearMotion2>& type) { FIELDS(spd, needReverse); }

void LinearMotion3::Step() {
  if (!motion_) return entity_->OnHitBlock();
  if (!target_) return FlyOn();
  if (isHit_) return;
  isHit_ = ReportTargetHit();
  if (isHit_ || ReportGroundHit()) return;
  StepTowardsTarget(0);
  Body().SetPosition(motion_->GetPosition());
  entity_->motionDirection = motion_->GetSpeedDirection();
}

void LinearMotion3::FlyOn() {
  constexpr int kMaxSteps = 50000;
  if (stepsWithoutTarget_ >= kMaxSteps) return entity_->OnHitBlock();
  ++stepsWithoutTarget_;
  Body().SetPosition(Body().Position() + Flat(targetDirection_) * spd * Delta());
}

// --- StayMotion, SwirlMotion and TraceMotion

void StayMotion::Step() {
  constexpr int kCentimetres = 100;  // whole metres count
  const AgentVO& record = *entity_->agentVO;
  const Vec3 offset(record.spawn_argu2 / kCentimetres, 0, record.spawn_argu4 / kCentimetres);
  Owner()->SetPosition(Flat(target_->Owner()->Position() + offset));
}

void SwirlMotion::Begin() {
  constexpr float kMinPitch = -105, kMaxPitch = -75, kMinLaunchTime = 0.3f, kMaxLaunchTime = 0.9f;
  const float pitch = Draw(kMinPitch, kMaxPitch), heading = Draw(0, 360);
  Body().SetLocalEulerAngles({pitch, heading, 0});
  launchTimeLeft_ = Draw(kMinLaunchTime, kMaxLaunchTime);
}

void SwirlMotion::Step() {
  constexpr float kSpeed = 5, kExtraSpeed = 2, kBoost = 7, kTurnGain = 5, kLowest = 0.5f, kHighest = 2;
  launchTimeLeft_ -= Delta();
  float speed = kSpeed * (1 - 2 * resistance * Delta());
  if (launchTimeLeft_ <= 0) {
    if (ReportTargetHit()) return;
    roSpd += kTurnGain * Delta();
    speed = (kSpeed + kBoost * Delta()) * (1 - resistance * Delta());
  }
  Body().SetRotation(engine::Slerp(Body().Rotation(), LookRotation(TowardsTarget()), Delta() * roSpd));
  const Vec3 next = Body().Position() + Body().Forward() * (speed + kExtraSpeed) * Delta();
  Body().SetPosition(WithHeightBetween(next, kLowest, kHighest));
  entity_->motionDirection = Normalize(Owner()->Forward() * speed);
}

void SwirlMotion::Describe(engine::TypeInfo<SwirlMotion>& type) { FIELDS(resistance, roSpd); }

void TraceMotion::Step() {
  constexpr float kLowest = 1, kHighest = 10;
  if (ReportTargetHit()) return;
  const Vec3 direction = Normalize(target_->centerPosition() - Owner()->Position());
  Face(*Owner(), Flat(direction), true);
  speed += aSpeed * Delta();
  Owner()->SetPosition(WithHeightBetween(Owner()->Position() + direction * speed * Delta(), kLowest, kHighest));
  entity_->motionDirection = direction;
}

void TraceMotion::Describe(engine::TypeInfo<TraceMotion>& type) { FIELDS(speed, aSpeed); }

// --- RoundMotion

void RoundMotion::Step() {
  const Ref<Entity> master = entity_->Master();
  if (isPaused || !master) return;
  untilAttack_ -= Delta();
  switch (state_) {
    case State::Circling:
      return Circle(*master);
    case State::Attacking:
      return Attack(*master);
    case State::Returning:
      return Return();
  }
}

void RoundMotion::Circle(const Entity& master) {
  constexpr float kRadius = 3, kDegreesPerSecond = 90, kCatchUp = 0.1f;
  PlayIdle();
  if (untilAttack_ <= 0) {
    state_ = State::Attacking;
    untilAttack_ = kAttackInterval;
    speed_ = 0;
    return;
  }
  phase_ += kDegreesPerSecond * Delta();
  const Vec3 onCircle = master.Owner()->Position() + Turned({0, 0, kRadius}, phase_);
  Owner()->SetPosition(engine::Lerp(Owner()->Position(), WithHeight(onCircle, master.headTopPosition().y), kCatchUp));
  if (target_) TurnTowards(target_->centerPosition() - entity_->centerPosition());
}

void RoundMotion::Attack(const Entity& master) {
  if (entity_->animatorController) entity_->animatorController->ReplayAnima("attack");
  target_ = master.currentTarget;
  if (!target_ || target_->isDead()) {
    state_ = State::Circling;
    return;
  }
  attackPosition_ = target_->centerPosition();
  const Vec3 direction = Normalize(attackPosition_ - entity_->centerPosition());
  speed_ += acceleration * Delta();
  Owner()->SetPosition(Owner()->Position() + direction * speed_);
  if (speed_ > speedLimit) {
    speed_ = speedLimit;
    return;
  }
  TurnTowards(direction);
  if (!IsAtTarget()) return;
  state_ = State::Returning;
  PlayIdle();
  entity_->OnHitTarget();
}

void RoundMotion::Return() {
  speed_ -= acceleration * Delta();
  Owner()->SetPosition(Owner()->Position() - Normalize(attackPosition_ - entity_->centerPosition()) * speed_);
  if (speed_ < 0) state_ = State::Circling;
}

void RoundMotion::TurnTowards(Vec3 direction) const {
  if (entity_->actionMngr) entity_->actionMngr->PublicRotateTowards(Normalize(direction));
}

void RoundMotion::PlayIdle() const {
  constexpr int kIdleState = 1;
  if (entity_->animatorController) entity_->animatorController->SetAnimatorState(kIdleState);
}

void RoundMotion::Describe(engine::TypeInfo<RoundMotion>& type) { FIELDS(speedLimit, acceleration, isPaused); }

// --- EjectionMotion

void EjectionMotion::Begin() {
  constexpr float kScatter = 0.1f;
  if (!entity_->currentTarget || !target_ || target_->isDead()) {
    entity_->ExecDeath();
    return;
  }
  Quat rotation = LookRotation(target_->upperBodyCenterPosition() - Body().Position());
  for (int i = 0; i < 4; ++i) rotation[i] *= 1 - kScatter * static_cast<float>(engine::Random::Shared().Int(0, 2));
  Body().SetRotation(glm::normalize(rotation));
}

void EjectionMotion::Step() {
  constexpr float kStepLength = 0.5f, kTurnGain = 7, kNear = 1;
  if (target_->isDead() || ReportTargetHit()) return;
  const Vec3 course = Body().Forward(), next = Body().Position() + course * kStepLength;
  const Vec3 aim = target_->upperBodyCenterPosition();
  if (glm::distance(next, aim) > target_->radius + kNear) {
    roSpd += kTurnGain * Delta();
    ConstData::RotateTowardsAllFocus(entity_->Owner(), aim - Body().Position(), false, roSpd);
  } else {
    Body().LookAt(aim);
  }
  Body().SetPosition(WithHeightBetween(next, FloorHeight() + minHeight, FloorHeight() + maxHeight));
  entity_->motionDirection = course;
}

void EjectionMotion::Describe(engine::TypeInfo<EjectionMotion>& type) { FIELDS(minHeight, maxHeight, roSpd); }

// --- ProjectileMotion

void ProjectileMotion::Begin() {
  constexpr float kAboveFloor = 0.1f, kFullThrowDistance = 4;
  const Vec3 from = Body().Position(), to = target_ ? target_->feetPosition() : from;
  landingHeight_ = FloorHeight() + kAboveFloor;
  distance_ = FlatDistance(from, to);
  focus_ = Normalize(Flat(to - from));

  velocity_ = focus_ * distance_ * throwPercent * throwPercent / throwTime;
  velocity_.y = (from.y - landingHeight_ - gravity * throwTime * throwTime / 2) / throwTime;
  velocity_.y *= std::min(glm::distance(from, to) / kFullThrowDistance, 1.0f);
  DrawSpin();
}

void ProjectileMotion::DrawSpin() {
  constexpr float kMaxSpin = 320;
  for (int axis = 0; axis < 3; ++axis) spin_[axis] = Draw(-kMaxSpin, kMaxSpin);
}

void ProjectileMotion::Step() {
  constexpr float kSettlingSpeed = 5;
  if (state_ == State::Resting) return ConstData::RotateToRotation(entity_->Owner(), restingRotation_, kSettlingSpeed);
  Body().Rotate(spin_ * Delta());
  if (state_ == State::Sliding)
    Slide();
  else
    Fly();
}

void ProjectileMotion::Fly() {
  velocity_.y += gravity * Delta();
  const Vec3 next = Body().Position() + velocity_ * Delta();
  if (IsFinite(next)) Body().SetPosition(WithHeight(next, std::max(next.y, landingHeight_)));
  if (next.y < landingHeight_) Bounce();
}

void ProjectileMotion::Bounce() {
  if (state_ == State::Flying) {
    state_ = State::Hopping;
    velocity_ = WithHeight(focus_ * distance_ * bouncePercent / bounceTime, -gravity * bounceTime / 2);
  } else {
    state_ = State::Sliding;
    slideSpeed_ = 2 * distance_ * (1 - bouncePercent - throwPercent) / rotateTime;
    slideBraking_ = slideSpeed_ / rotateTime;
  }
  DrawSpin();
}

void ProjectileMotion::Slide() {
  slideSpeed_ -= slideBraking_ * Delta();
  if (slideSpeed_ > 0)
    Body().SetPosition(Body().Position() + focus_ * slideSpeed_ * Delta());
  else
    Settle();
}

// Of its x and z angles, the one that is further from a right angle goes to the further right angle.
void ProjectileMotion::Settle() {
  const auto fromRightAngle = [](float degrees) { return std::abs(std::abs(degrees) - 90); };
  Vec3 angles = Body().LocalEulerAngles();
  float& tipped = fromRightAngle(angles.x) > fromRightAngle(angles.z) ? angles.x : angles.z;
  tipped = tipped < 0 ? 90 : -90;
  restingRotation_ = engine::Euler(angles);
  state_ = State::Resting;
  entity_->OnHitTarget();
}

void ProjectileMotion::Describe(engine::TypeInfo<ProjectileMotion>& type) {
  FIELDS(throwTime, bounceTime, rotateTime, gravity, throwPercent, bouncePercent);
}

void RegisterBullets(engine::TypeRegistry& types) {
  types.Add<EjectionMotion>();
  types.Add<LinearMotion>();
  types.Add<LinearMotion2>();
  types.Add<LinearMotion3>();
  types.Add<ProjectileMotion>();
  types.Add<RoundMotion>();
  types.Add<StayMotion>();
  types.Add<StayMotion2>();
  types.Add<SwirlMotion>();
  types.Add<TraceMotion>();
}

}  // namespace Tolvane
