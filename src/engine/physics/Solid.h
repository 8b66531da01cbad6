// A shape where it stands in the world, with exact answers to what touches it.
#pragma once

#include <glm/mat3x3.hpp>
#include <optional>

#include "engine/math/Shapes.h"

namespace engine {

// All that lies within `radius` of a box. A ball's box is a point, a capsule's a line along one axis.
struct Solid {
  Vec3 center;
  glm::mat3 axes{1};  // the box's own, of length 1
  Vec3 half;          // the box reaches so far from its center
  float radius = 0;   // 0, or the box is a point or a line

  Bounds Around() const;

  struct Hit {
    float distance;
    Vec3 normal;
  };
  // Returns where a ray with a direction of length 1 enters; nullopt if it starts inside.
  std::optional<Hit> Enter(const Ray& ray, float length) const;
  float DistanceTo(Vec3 point) const;  // 0 or less inside
};

// How far two of them are apart, and the direction of the shortest way from `other` to `solid`. Below 0 they overlap,
// and so long a step along the normal parts them.
struct Gap {
  float distance = 0;
  Vec3 normal;
};
Gap GapBetween(const Solid& solid, const Solid& other);

}  // namespace engine
