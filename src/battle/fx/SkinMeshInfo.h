// One skinned mesh of a character model, as a change of outfit carries it over to another skeleton.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

struct SkinMeshInfo {
  std::vector<Asset<engine::Material>> materials;  // the renderer's shared ones
  std::vector<std::string> boneNames;
  Asset<engine::Mesh> mesh;
};

}  // namespace Tolvane
