// The loaders of textures, shaders, materials and meshes. They return null for a broken file.
#pragma once

#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

struct AssetSource;
struct Mesh;
class Material;
class Shader;
class Texture;

Asset<Texture> ReadTexture(const AssetSource& file);
Asset<Shader> ReadShader(const AssetSource& file);
Asset<Material> ReadMaterial(const AssetSource& file);
Asset<Mesh> ReadMesh(const AssetSource& file);

}  // namespace engine
