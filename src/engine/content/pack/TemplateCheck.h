// Finds what is well-formed in a template or scene and still cannot work when it is played.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class SceneObject;

// Returns one line for each fault, as "object/path: Component.field: what is wrong":
// a required reference of a game component that is unset, a sprite name that its atlas lacks, an event call that
// reaches no method, and a control that no touch can hit.
std::vector<std::string> CheckTemplate(Ref<SceneObject> root);

}  // namespace engine
