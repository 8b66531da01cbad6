/*
 * Checks that a ground mesh, which may come from outside, can be used for searches, and lists its
 * fields for the type system.
 */
#include "engine/paths/GroundMesh.h"

#include <algorithm>
#include <cmath>

#include "engine/types/TypeInfo.h"

namespace engine {

bool GroundMesh::IsSound() const {
  // Written so that NaN fails too, as every comparison with it is false.
  auto isSize = [](float value) { return value >= 0.001f && value <= 1000; };
  auto isPlace = [](float value) { return std::abs(value) <= 1e6f; };
  if (!isSize(cell) || !isSize(step) || !isPlace(origin.x) || !isPlace(origin.y) || !isPlace(origin.z)) return false;

  size_t cornerCount = corners.size() / 3, polygonCount = polygons.size() / (2 * kSides);
  if (corners.size() % 3 || polygons.size() % (2 * kSides) || polygonCount == 0) return false;
  // The marker kNone must not be a corner's number, and polygon numbers stay below the top bit,
  // which Detour uses to mark links to other tiles.
  if (cornerCount >= kNone || polygonCount >= 0x8000) return false;
  for (size_t i = 0; i < polygonCount; ++i) {
    auto polygon = std::span(polygons).subspan(i * 2 * kSides, 2 * kSides);
    auto own = polygon.first(kSides), neighbours = polygon.last(kSides);
    // Corners fill the front: a triangle has three numbers, then three times kNone.
    size_t sides = std::ranges::find(own, kNone) - own.begin();
    if (sides < 3) return false;
    if (std::ranges::any_of(own.first(sides), [&](uint16_t each) { return each >= cornerCount; })) return false;
    if (std::ranges::any_of(neighbours, [&](uint16_t each) { return each != kNone && each >= polygonCount; }))
      return false;
  }
  return true;
}

void GroundMesh::Describe(TypeInfo<GroundMesh>& type) { FIELDS(origin, cell, step, corners, polygons); }

}  // namespace engine
