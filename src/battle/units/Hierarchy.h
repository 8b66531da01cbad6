// The fixed objects of a battle's scene.
#pragma once

#include <cstdint>

namespace Tolvane {

// Each is looked up on first use and kept until it is destroyed; null while the scene lacks it.
struct Hierarchy {
  static Ref<SceneObject> effectLayer();
  static Ref<SceneObject> mainLayer();  // units, and what they leave behind
  static Ref<SceneObject> groundPlane();
  static Ref<SceneObject> TempUILayer();  // for the HUD's short-lived items

  // The stage of the skill cut-ins.
  static Ref<SceneObject> callskillContainer();
  static Ref<SceneObject> callskillCameraContainer();
  static Ref<SceneObject> callskillServantContainer();
  static Ref<engine::Camera> callskillCamera();

  static Ref<engine::Camera> mainsceneCamera();
  static Ref<engine::Camera> BattleUICamera();

  static uint32_t astarMapLayerMaskNum();  // the bit of the walkable ground's layer
};

}  // namespace Tolvane
