/*
 * Grows and tests boxes along the axes, and finds where a ray first meets a plane or a box.
 */
#include "engine/math/Shapes.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

namespace engine {

void Bounds::Add(Vec3 point) {
  min = glm::min(min, point);
  max = glm::max(max, point);
}

void Bounds::Add(const Bounds& other) {
  Add(other.min);
  Add(other.max);
}

bool Bounds::Contains(Vec3 point) const { return glm::clamp(point, min, max) == point; }

std::optional<float> Hit(Ray ray, const Plane& plane) {
  float speed = glm::dot(ray.direction, plane.normal);
  // A ray along the plane misses, even if it lies in it.
  if (speed == 0) return std::nullopt;
  float way = glm::dot(plane.point - ray.origin, plane.normal) / speed;
  return way >= 0 ? std::optional(way) : std::nullopt;
}

std::optional<float> Hit(Ray ray, const Bounds& bounds) {
  float enter = 0, leave = std::numeric_limits<float>::infinity();
  for (int axis = 0; axis < 3; ++axis) {
    float toMin = bounds.min[axis] - ray.origin[axis], toMax = bounds.max[axis] - ray.origin[axis];
    if (ray.direction[axis] == 0) {
      if (toMin > 0 || toMax < 0) return std::nullopt;
      continue;
    }
    float a = toMin / ray.direction[axis], b = toMax / ray.direction[axis];
    // Narrows the stretch of the ray that is inside on all axes so far. From 0 along x, a box from
    // 2 to 4 gives 2 and 4 for direction 1, but 1 and 2 for direction 2.
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace engine
