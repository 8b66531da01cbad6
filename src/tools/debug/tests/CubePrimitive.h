// A plain cube that blocks what meets it.
#pragma once

#include <string_view>

namespace Tolvane {

Ref<SceneObject> MakeCubePrimitive(std::string_view name);  // one metre wide, at the origin

}  // namespace Tolvane
