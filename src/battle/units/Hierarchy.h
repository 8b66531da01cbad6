// The fixed objects of a battle's scene.
#pragma once

namespace Tolvane {

struct Hierarchy {
  static Ref<SceneObject> mainLayer() { return engine::FindByTag("MainLayer"); }  // units, and what they leave behind
};

}  // namespace Tolvane
