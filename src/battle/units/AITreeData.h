// One move command that a behaviour tree or automatic play has given to a unit.
#pragma once

#include <vector>

#include "battle/units/ai/AITreePool.h"

namespace Tolvane {

class Entity;
using AITreeType = AITreePool::AITreeType;

class AITreeData {
 public:
  static constexpr float kDoneRadius = 0.08f;  // metres
  // Values of `pointType`; with any other the distance counts from the target's feet.
  static constexpr int kFromTargetEdge = 2;
  static constexpr int kEdgeToEdge = 4;

  AITreeData(Ref<Entity> source, AITreeType type, Ref<Entity> target, int pointType, float distance);
  AITreeData(Ref<Entity> source, AITreeType type, Vec3 position);

  Vec3 position();  // where to go now; it follows the target and moves on along the way points
  bool isDoneOver();

  Ref<Entity> source;
  AITreeType type;
  Ref<Entity> target;
  float doneTime = 0;  // seconds in which it was carried out
  std::vector<Vec3> positionPath;

 private:
  Vec3 BesideTarget() const;
  Vec3 NextWayPoint();

  Vec3 position_;
  float distance_ = 0.5f;
  int pointType_ = 0;
  size_t wayPoint_ = 0;
};

}  // namespace Tolvane
