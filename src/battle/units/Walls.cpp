#include "battle/units/Walls.h"

#include <vector>

#include "battle/units/GroundMath.h"
#include "engine/core/Services.h"
#include "engine/physics/Physics.h"

namespace Tolvane::Walls {
namespace {

template <class Condition>
std::optional<engine::RayHit> First(std::span<const engine::RayHit> hits, Condition condition) {
  const auto found = std::ranges::find_if(hits, condition);
  return found == hits.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

std::span<const engine::RayHit> HitsAlong(Vec3 origin, Vec3 direction, float length) {
  struct Buffer {
    std::vector<engine::RayHit> hits;
  };
  auto& hits = engine::Services::Get<Buffer>().hits;
  engine::Physics::RaycastAll(hits, {origin, direction}, length);
  return hits;
}

std::optional<engine::RayHit> NearestWall(Vec3 origin, Vec3 direction, float length) {
  return First(HitsAlong(origin, direction, length),
               [](const engine::RayHit& hit) { return hit.object->Name().starts_with(kName); });
}

std::optional<engine::RayHit> NearestHit(Vec3 origin, Vec3 direction, float length, Ref<SceneObject> except) {
  return First(HitsAlong(origin, direction, length), [&](const engine::RayHit& hit) { return hit.object != except; });
}

Vec3 BeforeWall(Vec3 from, Vec3 to, float gap) {
  const Vec3 way = Flat(to - from);
  const auto wall = NearestWall(OnFloor(from), way, glm::length(way));
  return wall ? WithHeight(wall->point - engine::Normalize(way) * gap, to.y) : to;
}

}  // namespace Tolvane::Walls
