#include "battle/units/Hierarchy.h"

#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"

namespace Tolvane {
namespace {

// Each lambda has a type of its own, and so its own cache.
template <class LookUp>
auto Cached(LookUp lookUp) {
  static decltype(lookUp()) cache;
  if (!cache) cache = lookUp();
  return cache;
}

Ref<SceneObject> ChildOf(Ref<SceneObject> parent, int index) { return parent ? parent->Child(index) : nullptr; }
Ref<engine::Camera> CameraOn(Ref<SceneObject> object) { return object ? object->Get<engine::Camera>() : nullptr; }

}  // namespace

Ref<SceneObject> Hierarchy::effectLayer() {
  return Cached([] { return engine::FindByTag("EffectLayer"); });
}

Ref<SceneObject> Hierarchy::mainLayer() {
  return Cached([] { return engine::FindByTag("MainLayer"); });
}

Ref<SceneObject> Hierarchy::groundPlane() {
  const auto map = Mirel::Level::MapManager::instance;
  return map ? map->ground : nullptr;
}

Ref<SceneObject> Hierarchy::TempUILayer() { return Mirel::Level::Battle2DUIManager::GetInstance().temps; }

Ref<SceneObject> Hierarchy::callskillContainer() {
  return Cached([] { return ChildOf(engine::FindByTag("CallSkillMainLayer"), 0); });
}

Ref<SceneObject> Hierarchy::callskillCameraContainer() {
  return Cached([] { return ChildOf(callskillContainer(), 0); });
}

Ref<SceneObject> Hierarchy::callskillServantContainer() {
  return Cached([] { return ChildOf(callskillContainer(), 1); });
}

Ref<engine::Camera> Hierarchy::callskillCamera() {
  return Cached([] { return CameraOn(ChildOf(ChildOf(callskillCameraContainer(), 0), 0)); });
}

Ref<engine::Camera> Hierarchy::mainsceneCamera() {
  return Cached([] { return CameraOn(engine::FindByTag("MainCamera")); });
}

Ref<engine::Camera> Hierarchy::BattleUICamera() {
  return Cached([] { return CameraOn(engine::Find("/UI Root (3D)/Camera")); });
}

uint32_t Hierarchy::astarMapLayerMaskNum() {
  const int layer = engine::LayerNumber("AStarMap");
  return layer < 0 ? 0 : 1u << layer;
}

}  // namespace Tolvane
