// The geometry of the shapes that models are made of.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/math/Math.h"

namespace engine {

class Clause;
class Random;

// Detail is counted in segments per root of a metre. From this much on a model is a close-up: it has its `fine` shapes,
// bevelled tubes and round strands.
inline constexpr int kCloseUpDetail = 16;

// One shape around its own origin, before it is placed and painted.
struct Surface {
  std::vector<Vec3> points;
  std::vector<Vec3> normals;      // for the light
  std::vector<Vec3> hullNormals;  // along which the outline grows; smooth also across hard edges
  std::vector<float> shares;      // 0 where it has its first colour, 1 where it has its second
  std::vector<int> triangles;     // clockwise seen from outside
};

// What a shape depends on besides its own statement.
struct Workbench {
  // The latest ball marked `face`. Spots and locks lie on it.
  struct Skull {
    Vec3 center, radii;
    int spots = 0;  // each lies a little above the one before
  };

  int detail;
  Random& random;
  std::optional<Skull> skull;
};

struct ShapeKind {
  enum Trait { kPlain = 0, kFaceted = 1, kNoOutline = 2, kOnFace = 4 };

  std::string_view name;
  size_t leastSizes, mostSizes;
  std::string_view options;  // its own, beside those of every shape
  int traits;
  Surface (*make)(const Clause& clause, Workbench& bench);

  static const ShapeKind* Find(std::string_view name);  // null when unknown
};

// The unit vector at `yaw` degrees from +z towards +x and `pitch` degrees upwards.
Vec3 Direction(float yaw, float pitch);

}  // namespace engine
