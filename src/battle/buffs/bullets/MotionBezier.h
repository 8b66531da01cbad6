// Motions that follow a curve which bulges to one side of the straight way to the target.
#pragma once

#include "battle/buffs/bullets/MotionLine.h"
#include "battle/fx/Bezier.h"

namespace Tolvane {

// "motion-bezier": steps from point to point of its curve and plans it again whenever the target has moved. It has
// neither life nor facing of the usual kind, and ends at once without a target object.
class MotionBezier : public Motion {
 public:
  MotionBezier(Bullet& bullet, const MotionBezierTPL& tpl) : Motion(bullet, tpl), tpl_(tpl) {}

  void SetTarget(Ref<SceneObject> target) override;
  bool Move() override;

 private:
  void ReCalulateBezier();
  void ChangeDirection();

  const MotionBezierTPL& tpl_;
  Bezier2 curve_;
  float controlRate_ = 0;
  size_t nextPoint_ = 0;
  Vec3 sourcePoint_{};  // where the bullet was when it was aimed
  Vec3 targetPoint_{};  // where the target stood at the latest plan
};

// "motion-bezier-disturbance": flies like a line motion, and offers its facing points on alternate sides of a curve. A
// bullet that flies to its front weaves along them.
class MotionBezierDisturbance : public MotionLine {
 public:
  MotionBezierDisturbance(Bullet& bullet, const MotionBezierDistuibanceTPL& tpl);

  void SetTarget(Ref<SceneObject> target) override;
  const std::vector<Vec3>* GetVisualPoints() const override { return &visualPoints_; }

 private:
  void GenVisualPoints(const Bezier2& curve);

  float controlRate_;
  std::vector<Vec3> visualPoints_;
};

}  // namespace Tolvane
