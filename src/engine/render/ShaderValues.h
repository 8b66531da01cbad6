// Named values, as files give them to shaders and materials.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <vector>

#include "engine/render/Shader.h"

namespace engine {

// {"_Brightness": 1, "_Color": "#FF8000", "_TintColor": [0.5, 0.5, 0.5, 0.5], "_MainTex": "path"}. The path "white" is
// the white texture. A picture may also stand as {"picture": "path", "scale": [x, y], "offset": [x, y], "repeat":
// true}; it then repeats for all its users.
struct ShaderValues {
  std::vector<ShaderProperty> list;
  bool Read(const nlohmann::ordered_json& object);
};

}  // namespace engine
