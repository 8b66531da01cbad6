// Flies an agent to its target along a curve that is bent at random, so that a volley fans out.
#pragma once

#include "battle/buffs/bullets/retired/Movers.h"
#include "battle/fx/Bezier.h"

namespace Tolvane {

// It moves one point of the curve in each step, and builds a new curve whenever the target has moved.
class GroupTraceMotion : public Mover {
 public:
  void ResetTarget(Ref<Entity> target) override;
  static void Describe(engine::TypeInfo<GroupTraceMotion>& type);

  float spd = 10;
  std::vector<float> groupRateData{0.3f, 0.2f, 0.1f, 0, -0.1f, -0.2f, -0.3f};  // bends, as shares of the distance

 private:
  void Begin() override;
  void Step() override;
  void ReCalulateBezier();
  void ChangeDirection() const;
  int PointCount() const { return static_cast<int>(bezierLine_.GetPoints().size()); }

  Bezier2 bezierLine_;
  int curLinePointIndex_ = 0;
  Vec3 targetPoint_;  // where the target stood when the curve was built
  float controlRate_ = 0.6f;
};

}  // namespace Tolvane
