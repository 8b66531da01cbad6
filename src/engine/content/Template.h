// Scene objects as people write them: templates and scenes.
#pragma once

#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

class SceneObject;

// A template is a scene object outside every scene: it can be read and copied, but no hook runs on it and nothing finds
// it. It lives until the world ends. For tests; content comes through Resources and bundles.
Ref<SceneObject> ParseTemplate(std::string_view json);

// A scene as a template whose children are its top-level objects, in order. Sought by name, in any letter case, in the
// open bundles, then among the built-in resources. Returns null if it is missing or broken.
Ref<SceneObject> LoadSceneTemplate(std::string_view name);

}  // namespace engine
