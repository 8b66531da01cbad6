// The surface that can be walked on, as polygons that share their edges.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/Math.h"

namespace engine {

struct Solid;
template <class T>
class TypeInfo;

struct GroundMesh {
  static constexpr int kSides = 6;  // at most
  static constexpr uint16_t kNone = 0xFFFF;
  static constexpr float kWalkerRadius = 0.5f, kWalkerHeight = 2, kWalkerClimb = 0.4f;  // the smallest walker

  Vec3 origin;
  float cell = 0, step = 0;       // metres from one number to the next: across, and up
  std::vector<uint16_t> corners;  // x, y and z of each
  std::vector<uint16_t>
      polygons;  // of each: the numbers of its corners, then the polygon behind each side; kNone: none

  bool IsSound() const;  // every number leads somewhere
  static void Describe(TypeInfo<GroundMesh>& type);
};

// The result has no polygons if there is no room to walk on these.
GroundMesh BuildGround(std::span<const Solid> solids);

}  // namespace engine
