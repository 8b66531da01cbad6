// The arc from the hero's head to its current target, while that is not locked.
#pragma once

#include <vector>

#include "battle/fx/GMathBezier.h"

namespace Tolvane {

class GLineTarget : public engine::Component {
 public:
  static void Show();  // creates the scene's one line

  void Start() override;
  void Update() override;

  static inline Ref<GLineTarget> instance;
  float mul = 0.03f;     // half the horizontal distance between two points of the line
  float height = 0.62f;  // of the arc

 private:
  void eventData(Vec3 from, Vec3 to);

  Ref<engine::LineRenderer> lineRender_;
  GMathBezier::BezierData curve_;  // these two are kept for their memory
  std::vector<Vec3> points_;
};

}  // namespace Tolvane
