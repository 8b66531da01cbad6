// Path search on the battle ground.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/math/Math.h"

namespace engine {

struct Path {
  std::vector<Vec3> corners;  // from start to goal, with nothing but straight lines between them
  Vec3 from, to;              // as asked
  bool error = false;         // an end lies beside the ground
  float Length() const;       // metres
};
using PathPtr = std::shared_ptr<Path>;

// The ground is the one given to Load, until its scene is unloaded; otherwise it is built from the enabled colliders on
// layer "AStarMap", and rebuilt at the first search after one was added or removed. Without any, paths are straight
// lines.
struct Paths {
  // Calls back in the next frame with the path that it returns. Both ends may lie `radius` beside the ground. If the
  // goal cannot be reached, the path ends at the nearest point that can.
  static PathPtr Request(Vec3 from, Vec3 to, Delegate<void(PathPtr)> done, float radius = 1);
  // Whether the straight walk stays on the ground. It may begin up to a metre beside it.
  static bool IsFree(Vec3 from, Vec3 to);

  static bool Load(std::string_view bytes);  // false: damaged; the ground stays as it is
  static std::string Save();
};

}  // namespace engine
