// Motions that pick a direction in each step and fly along it at a speed of their own.
#pragma once

#include "battle/buffs/bullets/Motion.h"

namespace Tolvane {

// "motion-line". It ends when it has no direction, which is also the case until it has seen a target.
class MotionLine : public Motion {
 public:
  MotionLine(Bullet& bullet, const LineFlight& flight) : Motion(bullet), flight_(flight) {}
  MotionLine(Bullet& bullet, const MotionLineTPL& tpl) : Motion(bullet, tpl), flight_(tpl.flight) {}

  void SetSpeed(float speed) { flight_.speed = speed; }
  float GetSpeed() const { return flight_.speed; }
  void SetSysProp(const BulletSysProperties& prop) override;
  bool Move() override;

 protected:
  virtual Vec3 GetDirection();

 private:
  void Accelerate();

  LineFlight flight_;
  std::optional<Vec3> lastSeenAim_;
  Vec3 fixedDirection_{};  // of DIR_TARGET_DIR
};

// "motion-trace": follows the target at its own height above the target's feet.
class MotionTrace : public MotionLine {
 public:
  using MotionLine::MotionLine;

 protected:
  Vec3 GetDirection() override;
  Vec3 TowardsTarget() const;
};

// "motion-restrict-trace": follows the target but turns only so far in a step, and stops at the target's collider.
class MotionRestrictTrace : public MotionTrace {
 public:
  MotionRestrictTrace(Bullet& bullet, const MotionRestrictTraceTPL& tpl)
      : MotionTrace(bullet, tpl), limitAngle_(static_cast<float>(tpl.angleLimit)) {}

  void SetTarget(Ref<SceneObject> target) override;
  bool Move() override;

 protected:
  Vec3 GetDirection() override;

 private:
  float limitAngle_;
  Vec3 heading_{};
  bool isAimed_ = false;
};

}  // namespace Tolvane
