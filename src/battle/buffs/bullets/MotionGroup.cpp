#include "battle/buffs/bullets/MotionGroup.h"

#include "battle/buffs/bullets/Bullet.h"
#include "battle/buffs/bullets/MotionLine.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/GroundMath.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

constexpr float kMaxVerticalAcceleration = 100;
constexpr float kRestingHeight = 0.2f;  // of a projectile that has landed

struct LatestSequence {
  float distance = 0;
};

}  // namespace

void MotionGroup::SetSysProp(const BulletSysProperties& prop) {
  for (const auto& motion : subMotions_) motion->SetSysProp(prop);
}

void MotionGroup::SetTarget(Ref<SceneObject> target) {
  Motion::SetTarget(target);
  for (const auto& motion : subMotions_) motion->SetTarget(target);
}

void MotionGroup::SetTargetPos(Vec3 position) {
  for (const auto& motion : subMotions_) motion->SetTargetPos(position);
}

// --- side by side

float MotionGroupParallel::DefaultLife() const {
  float longest = 0;
  for (const auto& motion : subMotions_) longest = std::max(longest, motion->GetAliveTime());
  return longest > 0 ? longest : MotionGroup::DefaultLife();
}

bool MotionGroupParallel::Move() {
  if (!Motion::Move()) return false;
  Vec3 sum{};
  bool hasMoved = false;
  for (const auto& motion : subMotions_) {
    if (!motion->Move()) continue;
    sum += motion->GetStepVector();
    hasMoved = true;
  }
  stepVector_ = corrector_ ? corrector_->Restrict(sum) : sum;
  return hasMoved;
}

// --- one after the other

float MotionGroupSequence::DISTANCE() { return engine::Services::Get<LatestSequence>().distance; }

void MotionGroupSequence::SetTarget(Ref<SceneObject> target) {
  MotionGroup::SetTarget(target);
  if (!target) return;
  aimedAt_ = target->Position();
  if (const Ref<IBulletLogicDelegate> agent = GetBullet().GetLogic()) {
    engine::Services::Get<LatestSequence>().distance =
        glm::distance(agent->Shooter()->Position(), Rotate::GetEntityPos(target));
  }
}

bool MotionGroupSequence::Move() {
  if (current_ >= subMotions_.size()) return false;
  bool hasMoved = subMotions_[current_]->Move();
  if (!hasMoved) {
    stepVector_ = {};
    if (++current_ == subMotions_.size()) return false;
    if (aimedAt_) subMotions_[current_]->SetTargetPos(*aimedAt_);
    hasMoved = subMotions_[current_]->Move();
  }
  stepVector_ = subMotions_[current_]->GetStepVector();
  return hasMoved;
}

// --- thrown

MotionProjectile::MotionProjectile(Bullet& bullet, const MotionProjectileTPL& tpl)
    : MotionGroupParallel(bullet, tpl),
      tpl_(tpl),
      horizontal_(AddLine({.dir = LineFlight::DIR_TARGET_DIR})),
      vertical_(AddLine({.dir = LineFlight::DIR_SKY,
                         .acc = tpl.acc,
                         .accMin = -kMaxVerticalAcceleration,
                         .accMax = kMaxVerticalAcceleration,
                         .accReduceRate = tpl.accReduceRate})) {}

MotionLine& MotionProjectile::AddLine(const LineFlight& flight) {
  AddMotion(std::make_unique<MotionLine>(GetBullet(), flight));
  return static_cast<MotionLine&>(*subMotions_.back());
}

bool MotionProjectile::Move() {
  if (!std::exchange(isLaunched_, true)) {
    horizontal_.SetSpeed(tpl_.speedH.Evaluate(MotionGroupSequence::DISTANCE()));
    vertical_.SetSpeed(tpl_.speedV.Evaluate(MotionGroupSequence::DISTANCE()));
  }
  if (!MotionGroupParallel::Move()) {
    UtilLog::LogError("Parent group motion is end ...");
    return false;
  }
  const Vec3 position = Source().Position();
  const bool isLanding = position.y < FloorHeight();
  if (isLanding) Source().SetPosition({position.x, FloorHeight() + kRestingHeight, position.z});
  hasLanded_ |= isLanding;
  if (hasLanded_) stepVector_ = {};
  return !isLanding;
}

// --- correctors

MotionHeightCorrector::MotionHeightCorrector(float minHeight, float maxHeight)
    : minHeight_(FloorHeight() + minHeight), maxHeight_(FloorHeight() + maxHeight) {}

Vec3 MotionHeightCorrector::Restrict(Vec3 position) {
  return {position.x, std::max(minHeight_, std::min(position.y, maxHeight_)), position.z};
}

Vec3 MotionAngleCorrector::Restrict(Vec3 step) {
  if (!baseMotion_ || !secondaryMotion_) return step;
  return Utils::GetDirByDirs(baseMotion_->GetStepVector(), secondaryMotion_->GetStepVector(), maxAngle_);
}

}  // namespace Tolvane
