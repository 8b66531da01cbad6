// Small helpers for vectors on the battle's floor.
#pragma once

#include <cmath>
#include <glm/geometric.hpp>

#include "core/GlobalVariable.h"

namespace Tolvane {

inline float FloorHeight() { return Mirel::GlobalVariable::Instance().floor_height; }

inline Vec3 WithHeight(Vec3 point, float y) { return {point.x, y, point.z}; }
inline Vec3 Flat(Vec3 vector) { return WithHeight(vector, 0); }
inline Vec3 OnFloor(Vec3 point) { return WithHeight(point, FloorHeight()); }
inline float FlatDistance(Vec3 a, Vec3 b) { return glm::length(Flat(a - b)); }

// About the vertical axis: +90 degrees take +z to +x.
inline Vec3 Turned(Vec3 vector, float degrees) {
  constexpr float kRadiansPerDegree = 0.017453292f;
  const float sine = std::sin(degrees * kRadiansPerDegree);
  const float cosine = std::cos(degrees * kRadiansPerDegree);
  return {vector.x * cosine + vector.z * sine, vector.y, vector.z * cosine - vector.x * sine};
}

inline bool IsFinite(Vec3 vector) {
  return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

}  // namespace Tolvane
