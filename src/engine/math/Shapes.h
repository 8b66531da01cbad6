// Rectangles, rays, planes and boxes.
#pragma once

#include <optional>

#include "engine/math/Math.h"

namespace engine {

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
};

struct Ray {
  Vec3 origin, direction;  // any length of direction
};

struct Plane {
  Vec3 normal, point;  // any length of normal
};

// A box along the axes. It starts as the single point zero: begin a union with {first, first}.
struct Bounds {
  Vec3 min, max;

  Vec3 Center() const { return (min + max) * 0.5f; }
  Vec3 Size() const { return max - min; }
  void Add(Vec3 point);
  void Add(const Bounds& other);
  bool Contains(Vec3 point) const;  // its sides belong to it
  bool operator==(const Bounds&) const = default;
};

// Returns where the ray first hits the shape, as origin + direction * result: 0 from inside a box, nullopt for a miss.
std::optional<float> Hit(Ray ray, const Plane& plane);
std::optional<float> Hit(Ray ray, const Bounds& bounds);

}  // namespace engine
