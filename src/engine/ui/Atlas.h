#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Shapes.h"

namespace engine {

class Material;
struct AssetSource;
template <class T>
class TypeInfo;

struct AtlasSprite {
  std::string name;
  Rect pixels;             // from the texture's top left
  Vec4 border;             // left, bottom, right, top, in units: keeps its size when the sprite is sliced
  float density = 1;       // pixels a unit; above 1 the sprite stays sharp on large screens
  Vec4 shown{0, 0, 1, 1};  // left, bottom, right, top of what is not transparent, as shares; all 0 if nothing is

  Vec2 Size() const { return Vec2(pixels.width, pixels.height) / density; }  // in units
};

// Named sprites packed into one texture.
class Atlas {
 public:
  Atlas(std::string name, Asset<Material> material, std::vector<AtlasSprite> sprites, bool premultiplied = false);
  static Asset<Atlas> Read(const AssetSource& file);  // Reads an .atlas.json and the image beside it.

  const std::string& Name() const { return name_; }
  void SetName(std::string_view value) { name_ = value; }
  const Asset<Material>& SpriteMaterial() const { return material_; }  // with the texture
  void SetSpriteMaterial(Asset<Material> value);
  bool Premultiplied() const { return premultiplied_; }
  Asset<Atlas> Copy() const;

  const AtlasSprite* Find(std::string_view sprite) const;  // Returns null if there is no such sprite.
  const std::vector<std::string>& SpriteNames() const { return names_; }

  Atlas(const Atlas&) = delete;
  static void Describe(TypeInfo<Atlas>& type);

 private:
  std::string name_;
  Asset<Material> material_;
  bool premultiplied_;
  std::vector<AtlasSprite> sprites_;
  std::vector<std::string> names_;
  std::unordered_map<std::string_view, int> index_;  // Keys are views into `names_`.
};

}  // namespace engine
