/*
 * Answers ray and sphere queries in two passes: Colliders gives the candidates, then each one's
 * Solid decides exactly. Both kinds of ray query run through FindHits, and the length that their
 * callbacks return steers how far it still looks. Gravity and the sleep speed come from
 * project.json through LoadedProject, which keeps the defaults when the file is missing or yields
 * no project.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/physics/Colliders.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/ReadScope.h"

namespace engine {
namespace {

bool IsAsked(const PlacedCollider& placed, uint32_t layers) {
  return layers >> placed.object->Layer() & 1 && placed.Stands();
}

// Calls `take` with each hit, in no order. It returns the largest distance at which other hits still count.
template <class Take>
void FindHits(Ray ray, float length, uint32_t layers, bool triggers, Take take) {
  // Solid::Enter needs a direction of length 1; only then is a hit's distance the true one along
  // the ray.
  ray.direction = Normalize(ray.direction);
  if (ray.direction == Vec3(0)) return;
  for (PlacedCollider* each : Colliders::Instance().Along(ray, length)) {
    if (!IsAsked(*each, layers) || (each->collider->Trigger() && !triggers)) continue;
    auto hit = each->solid.Enter(ray, length);
    if (!hit) continue;
    Vec3 point = ray.origin + ray.direction * hit->distance;
    // Enter turns away only what lies beyond this length, so a hit at the same distance still gets
    // through and IsNearer can settle the tie.
    length = take(RayHit{point, hit->normal, hit->distance, each->collider, each->object});
  }
}

// Equal distances are decided by the collider, so the result does not hang on the order of the
// candidates.
bool IsNearer(const RayHit& a, const RayHit& b) {
  return a.distance != b.distance ? a.distance < b.distance : a.collider < b.collider;
}

}  // namespace

uint32_t Physics::DefaultLayers() {
  constexpr uint32_t kIgnoreRays = 1u << 2;
  return ~(kIgnoreRays | InterfaceLayers());
}

std::optional<RayHit> Physics::Raycast(Ray ray, float length, uint32_t layers, bool triggers) {
  std::optional<RayHit> nearest;
  // If hits at 8, 3 and 5 come up in that order, the length shrinks to 8, then 3, and Enter drops
  // the one at 5.
  FindHits(ray, length, layers, triggers, [&](const RayHit& hit) {
    if (!nearest || IsNearer(hit, *nearest)) nearest = hit;
    return nearest->distance;
  });
  return nearest;
}

void Physics::RaycastAll(std::vector<RayHit>& hits, Ray ray, float length, uint32_t layers, bool triggers) {
  hits.clear();
  FindHits(ray, length, layers, triggers, [&](const RayHit& hit) {
    hits.push_back(hit);
    return length;
  });
  std::ranges::sort(hits, IsNearer);
}

std::vector<RayHit> Physics::RaycastAll(Ray ray, float length, uint32_t layers, bool triggers) {
  std::vector<RayHit> hits;
  RaycastAll(hits, ray, length, layers, triggers);
  return hits;
}

std::vector<Ref<Collider>> Physics::OverlapSphere(Vec3 center, float radius, uint32_t layers) {
  std::vector<Ref<Collider>> inside;
  for (PlacedCollider* each : Colliders::Instance().Near({center - radius, center + radius})) {
    // The box asked for is larger than the sphere: with radius 1, a point 0.9 off along each axis
    // is in the box but about 1.56 away. Triggers count too.
    if (IsAsked(*each, layers) && each->solid.DistanceTo(center) <= radius) inside.push_back(each->collider);
  }
  std::ranges::sort(inside, {}, &Ref<Collider>::Id);
  return inside;
}

// --- project.json: {"physics": {"gravity": [0, -9.81, 0], "sleepSpeed": 0.005}}

namespace {

struct PhysicsSettings {
  Vec3 gravity{0, -9.81f, 0};
  float sleepSpeed = 0.005f;
  static void Describe(TypeInfo<PhysicsSettings>& type) { FIELDS(gravity, sleepSpeed); }
};

struct Project {
  PhysicsSettings physics;
  static void Describe(TypeInfo<Project>& type) { FIELDS(physics); }
};

struct ProjectScope : ReadScope {
  Ref<Object> FindObject(std::string_view, const char*) override { return {}; }
  std::shared_ptr<void> FindAsset(std::string_view, const char*) override { return {}; }
  // Only faults of the whole file or under "physics" are logged; those under another top-level key
  // are dropped in silence.
  void Complain(const std::string& fault) override {
    if (place.empty())
      Log::Warning("project.json: {}", fault);
    else if (place.front() == "physics")
      Log::Warning("project.json: {}: {}", place.back(), fault);
  }
};

struct LoadedProject : Project {
  LoadedProject() {
    std::string file = Files::ShippedPath() + "/project.json";
    if (!Files::Exists(file)) return;
    ProjectScope scope;
    if (auto read = FromText<Project>(Files::Read(file).value_or(""))) physics = read->physics;
  }
};

}  // namespace

Vec3 Physics::Gravity() { return Services::Get<LoadedProject>().physics.gravity; }
float Physics::SleepSpeed() { return Services::Get<LoadedProject>().physics.sleepSpeed; }

void Physics::Describe(TypeInfo<Physics>& type) {
  auto raycast = [](Vec3 origin, Vec3 direction, float length) {  // none, or a hit
    // A length of 0 or less from a script means 10000, as the default does in C++.
    auto hit = Raycast({origin, direction}, length > 0 ? length : 10000);
    return hit ? KindOf<RayHit>().Get(&*hit) : Value();
  };
  type.Static("Raycast", +raycast).Property("Gravity", &Gravity, nullptr);
}

}  // namespace engine
