#include "battle/buffs/bullets/MotionLine.h"

#include "battle/buffs/bullets/Bullet.h"
#include "battle/skills/targets/Utils.h"

namespace Tolvane {

using engine::Normalize;

void MotionLine::SetSysProp(const BulletSysProperties& prop) {
  if (flight_.speed == BulletSysProperties::kAskedFor) flight_.speed = prop.speed;
}

bool MotionLine::Move() {
  if (!Motion::Move()) return false;
  const Vec3 direction = Normalize(GetDirection());
  if (direction == Vec3()) return false;
  Accelerate();
  stepVector_ = direction * flight_.speed * FrameTime();
  return true;
}

// The bounds come from a file and may be the wrong way round, which std::clamp does not allow.
void MotionLine::Accelerate() {
  const float acc = flight_.acc - flight_.accReduceRate * FrameTime();
  flight_.acc = acc < flight_.accMin ? flight_.accMin : std::min(acc, flight_.accMax);
  flight_.speed += flight_.acc * FrameTime();
}

Vec3 MotionLine::GetDirection() {
  if (target_) lastSeenAim_ = Rotate::GetEntityPos(target_);
  const std::optional<Vec3> aim = targetPos_ ? targetPos_ : lastSeenAim_;
  if (!aim) return {};

  const Vec3 towardsAim = *aim - Source().Position();
  switch (flight_.dir) {
    case LineFlight::DIR_TARGET:
      return towardsAim;
    case LineFlight::DIR_GROUND:
      return {0, -1, 0};
    case LineFlight::DIR_SKY:
      return {0, 1, 0};
    case LineFlight::DIR_FRONT:
      return -Source().Forward();  // bullet models face backwards
    case LineFlight::DIR_TARGET_DIR:
      if (fixedDirection_ == Vec3()) fixedDirection_ = Normalize({towardsAim.x, 0, towardsAim.z});
      return fixedDirection_;
    default:
      return {};
  }
}

Vec3 MotionTrace::TowardsTarget() const { return target_->Position() - Source().Position(); }

// Without its target it keeps its course.
Vec3 MotionTrace::GetDirection() {
  if (target_) return TowardsTarget();
  return targetPos_ ? *targetPos_ - Source().Position() : stepVector_;
}

void MotionRestrictTrace::SetTarget(Ref<SceneObject> target) {
  MotionTrace::SetTarget(target);
  if (!target || std::exchange(isAimed_, true)) return;
  Source().LookAt(Rotate::GetEntityPos(target));
  Bullet::Reverse(Source());
  heading_ = TowardsTarget();
}

Vec3 MotionRestrictTrace::GetDirection() {
  if (!target_) return heading_;
  heading_ = Utils::GetDirByDirs(heading_, Normalize(TowardsTarget()), limitAngle_);
  heading_.y = Normalize(Rotate::GetEntityPos(target_) - Source().Position()).y;
  return heading_;
}

bool MotionRestrictTrace::Move() {
  const bool hasMoved = MotionTrace::Move();
  if (target_) {
    const Vec3 from = Source().Position();
    if (const auto hit = Utils::HitEntityPoint(from, from + GetBullet().GetStepVector(), *target_))
      stepVector_ = *hit - from;
  }
  Source().SetForward(heading_);
  Bullet::Reverse(Source());
  return hasMoved;
}

}  // namespace Tolvane
