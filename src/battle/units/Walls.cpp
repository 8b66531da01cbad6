#include "battle/units/Walls.h"

#include <vector>

#include "engine/core/Services.h"
#include "engine/physics/Physics.h"

namespace Tolvane::Walls {

std::span<const engine::RayHit> HitsAlong(Vec3 origin, Vec3 direction, float length) {
  struct Buffer {
    std::vector<engine::RayHit> hits;
  };
  auto& hits = engine::Services::Get<Buffer>().hits;
  engine::Physics::RaycastAll(hits, {origin, direction}, length);
  return hits;
}

std::optional<engine::RayHit> NearestWall(Vec3 origin, Vec3 direction, float length) {
  const std::span hits = HitsAlong(origin, direction, length);
  for (const engine::RayHit& hit : hits) {
    if (hit.object->Name().starts_with(kName)) return hit;
  }
  return std::nullopt;
}

std::optional<engine::RayHit> NearestHit(Vec3 origin, Vec3 direction, float length, Ref<SceneObject> except) {
  const std::span hits = HitsAlong(origin, direction, length);
  for (const engine::RayHit& hit : hits) {
    if (hit.object != except) return hit;
  }
  return std::nullopt;
}

}  // namespace Tolvane::Walls
