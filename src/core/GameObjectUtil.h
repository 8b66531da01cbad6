// Finds objects that everybody may need first.
#pragma once

#include <string>

namespace Tolvane {

struct GameObjectUtil {
  // An empty one when there is none of that name.
  static Ref<SceneObject> CreateGameObjectIfNoExists(const std::string& name) {
    Ref<SceneObject> found = engine::Find(name);
    return found ? found : SceneObject::Create(name);
  }
};

}  // namespace Tolvane
