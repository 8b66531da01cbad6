#include "engine/ui/Atlas.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/RawAsset.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiLayout.h"

namespace engine {
namespace {

Vec4 FourNumbers(const Json& sprite, const char* key) {
  Vec4 numbers;
  auto list = sprite.find(key);
  if (list == sprite.end()) return numbers;
  if (!list->is_array() || list->size() != 4)
    throw std::runtime_error(fmt::format("{} is no list of four numbers", key));
  for (int i = 0; i < 4; ++i) numbers[i] = (*list)[i].get<float>();
  return numbers;
}

// Shares of the sprite, from the pixels of the texture.
Vec4 ShownPart(const Json& sprite, const Vec4& rect) {
  if (!sprite.contains("shown")) return {0, 0, 1, 1};
  const Vec4 shown = FourNumbers(sprite, "shown");
  if (shown.z <= 0 || shown.w <= 0) return {};
  const Vec2 size(rect.z, rect.w), low = Vec2(shown) - Vec2(rect), high = low + Vec2(shown.z, shown.w);
  return {low.x / size.x, 1 - high.y / size.y, high.x / size.x, 1 - low.y / size.y};
}

}  // namespace

Atlas::Atlas(std::string name, Asset<Material> material, std::vector<AtlasSprite> sprites, bool premultiplied)
    : name_(std::move(name)),
      material_(std::move(material)),
      premultiplied_(premultiplied),
      sprites_(std::move(sprites)) {
  names_.reserve(sprites_.size());
  for (const AtlasSprite& sprite : sprites_) names_.push_back(sprite.name);
  for (size_t i = 0; i < names_.size(); ++i) index_.emplace(names_[i], static_cast<int>(i));
}

Asset<Atlas> Atlas::Read(const AssetSource& file) {
  const Json json = MustParseJson(file.bytes);
  if (!json.is_object()) throw std::runtime_error("it is no JSON object");
  auto picture = file.Beside(json.value("image", ""));
  Asset<Texture> texture = picture ? Texture::Read(*picture) : nullptr;
  if (!texture) Log::Warning("{}: its picture is missing or cannot be read", file.path);

  float density = json.value("density", 1.0f);
  if (!(density >= 1)) throw std::runtime_error("its density is below 1");
  std::vector<AtlasSprite> sprites;
  if (auto list = json.find("sprites"); list != json.end()) {
    for (const auto& [name, sprite] : list->items()) {
      Vec4 rect = FourNumbers(sprite, "rect");
      sprites.push_back(
          {name, {rect.x, rect.y, rect.z, rect.w}, FourNumbers(sprite, "border"), density, ShownPart(sprite, rect)});
    }
  }
  bool premultiplied = json.value("premultiplied", false);
  auto material =
      std::make_shared<Material>(Shader::Find(premultiplied ? "Engine/SpritePremultiplied" : "Engine/Sprite"));
  material->SetMainTexture(texture ? std::move(texture) : Texture::White());
  return std::make_shared<Atlas>(file.name, std::move(material), std::move(sprites), premultiplied);
}

void Atlas::SetSpriteMaterial(Asset<Material> value) {
  material_ = std::move(value);
  UiLayout::Instance().EverythingChanged();  // it does not know its sprites
}

Asset<Atlas> Atlas::Copy() const { return std::make_shared<Atlas>(name_, material_, sprites_, premultiplied_); }

const AtlasSprite* Atlas::Find(std::string_view sprite) const {
  auto found = index_.find(sprite);
  return found == index_.end() ? nullptr : &sprites_[found->second];
}

void Atlas::Describe(TypeInfo<Atlas>& type) {
  type.Property("name", &Atlas::Name, &Atlas::SetName);
  type.Property("spriteMaterial", &Atlas::SpriteMaterial, &Atlas::SetSpriteMaterial);
}

}  // namespace engine
