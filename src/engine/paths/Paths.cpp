/*
 * Answers path searches on one ground that all callers share. The keeper hands out the loaded
 * ground while its scene lives, and otherwise one built from colliders. A path is worked out at
 * once, but its callback waits in Arrivals. HasColliders must be asked after Now, since Now brings
 * the list behind it up to date.
 */
#include "engine/paths/Paths.h"

#include <glm/geometric.hpp>

#include "engine/core/Arrivals.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/paths/Ground.h"
#include "engine/physics/Colliders.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SceneTops.h"

namespace engine {
namespace {

class GroundKeeper {
 public:
  const Ground* Now();  // null: none, or nobody can walk there
  bool HasColliders() const { return !builtFrom_.empty(); }
  void SetLoaded(std::unique_ptr<Ground> ground);

 private:
  void Rebuild();

  std::unique_ptr<Ground> loaded_, built_;
  Ref<SceneObject> sceneOfLoaded_;
  std::vector<int64_t> builtFrom_;  // the colliders, by their turns
  int64_t changes_ = -1;            // of all colliders, when these were compared last
};

const Ground* GroundKeeper::Now() {
  if (loaded_ && sceneOfLoaded_) return loaded_.get();
  loaded_.reset();
  // Colliders are gathered only after one came or went. changes_ starts at -1, which the count
  // never equals, so the first call that gets here gathers them.
  if (changes_ != Colliders::Instance().Changes()) Rebuild();
  return built_.get();
}

void GroundKeeper::SetLoaded(std::unique_ptr<Ground> ground) {
  loaded_ = std::move(ground);
  // The scene that is active at this moment decides how long the ground lasts.
  sceneOfLoaded_ = &SceneTops::Instance().Active();
}

void GroundKeeper::Rebuild() {
  Colliders& colliders = Colliders::Instance();
  changes_ = colliders.Changes();
  std::vector<int64_t> turns;
  std::vector<Solid> solids;
  for (const PlacedCollider* each : colliders.OnLayer(LayerNumber("AStarMap"))) {
    turns.push_back(each->turn);
    solids.push_back(each->solid);
  }
  // The change may have been on another layer, so the turns are compared. A collider that only
  // moved keeps its turn and causes no new ground.
  if (turns == builtFrom_) return;
  builtFrom_ = std::move(turns);
  built_ = Ground::Make(BuildGround(solids));
}

}  // namespace

float Path::Length() const {
  float length = 0;
  for (size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
  return length;
}

PathPtr Paths::Request(Vec3 from, Vec3 to, Delegate<void(PathPtr)> done, float radius) {
  auto path = std::make_shared<Path>(Path{{}, from, to});
  auto& keeper = Services::Get<GroundKeeper>();
  if (const Ground* ground = keeper.Now())
    path->corners = ground->FindWay(from, to, radius);
  else if (!keeper.HasColliders())
    path->corners = {from, to};
  // No corners means that an end lies beside the ground, or that the colliders gave no ground at
  // all.
  path->error = path->corners.empty();
  if (done) Arrivals::Add([path, done = std::move(done)] { done(path); });
  return path;
}

bool Paths::IsFree(Vec3 from, Vec3 to) {
  auto& keeper = Services::Get<GroundKeeper>();
  const Ground* ground = keeper.Now();
  return ground ? ground->IsFree(from, to, 1) : !keeper.HasColliders();
}

bool Paths::Load(std::string_view bytes) {
  auto mesh = FromText<GroundMesh>(bytes);
  auto ground = mesh ? Ground::Make(std::move(*mesh)) : nullptr;
  if (!ground) {
    Log::Warning("a ground of {} bytes is damaged; the old one stays", bytes.size());
    return false;
  }
  Services::Get<GroundKeeper>().SetLoaded(std::move(ground));
  return true;
}

std::string Paths::Save() {
  // The ground in use, loaded or built; a rebuild that is due happens first.
  const Ground* ground = Services::Get<GroundKeeper>().Now();
  return ground ? ToText(ground->Mesh()) : "";
}

}  // namespace engine
