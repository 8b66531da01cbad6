// Queries about colliders. Results are always current, also for objects that were moved in this frame.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

struct Physics {
  static uint32_t DefaultLayers();  // one bit a layer: all but layer 2 and the interface's

  // Hits come nearest first. A collider in which the ray starts is not hit.
  static std::optional<RayHit> Raycast(Ray ray, float length = 10000, uint32_t layers = DefaultLayers(),
                                       bool triggers = true);
  static std::vector<RayHit> RaycastAll(Ray ray, float length = 10000, uint32_t layers = DefaultLayers(),
                                        bool triggers = true);
  static void RaycastAll(std::vector<RayHit>& hits, Ray ray, float length = 10000, uint32_t layers = DefaultLayers(),
                         bool triggers = true);  // into the same list again and again
  static std::vector<Ref<Collider>> OverlapSphere(Vec3 center, float radius, uint32_t layers = DefaultLayers());

  static Vec3 Gravity();      // project.json; (0, -9.81, 0)
  static float SleepSpeed();  // below it a body counts as at rest; 0.005

  static void Describe(TypeInfo<Physics>& type);  // for scripts
};

}  // namespace engine
