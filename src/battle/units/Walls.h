// Rays that look for a level's walls: the colliders whose object's name begins with "block".
#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "engine/physics/Collider.h"

namespace Tolvane::Walls {

inline constexpr std::string_view kName = "block";

// Everything on the ray, nearest first. Valid until the next call in this namespace.
std::span<const engine::RayHit> HitsAlong(Vec3 origin, Vec3 direction, float length);
std::optional<engine::RayHit> NearestWall(Vec3 origin, Vec3 direction, float length);
std::optional<engine::RayHit> NearestHit(Vec3 origin, Vec3 direction, float length, Ref<SceneObject> except);

// Returns `to`, or the point `gap` metres before the first wall on the way there.
Vec3 BeforeWall(Vec3 from, Vec3 to, float gap);

}  // namespace Tolvane::Walls
