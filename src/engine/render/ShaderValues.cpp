#include "engine/render/ShaderValues.h"

#include <nlohmann/json.hpp>

#include "engine/render/Texture.h"
#include "engine/types/FieldKind.h"
#include "engine/types/ReadScope.h"

namespace engine {
namespace {

using Json = FieldKind::Json;

template <class T>
bool ReadAs(const Json& json, T& value) {
  return KindOf<T>().Read(&value, json, "");
}

bool ReadPicture(const Json& json, Asset<Texture>& picture) { return json == "white" || ReadAs(json, picture); }

bool ReadPlacedPicture(const Json& json, ShaderProperty& property) {
  Vec2 scale(1, 1), offset;
  bool repeat = false, fits = true;
  for (const auto& [key, value] : json.items()) {
    ReadScope::Step step(key);
    if (key == "picture") {
      fits &= ReadPicture(value, property.picture);
    } else if (key == "scale") {
      fits &= ReadAs(value, scale);
    } else if (key == "offset") {
      fits &= ReadAs(value, offset);
    } else if (key == "repeat") {
      fits &= ReadAs(value, repeat);
    } else {
      fits &= fields::Misfit(value);
    }
  }
  property.value = {scale, offset};
  if (repeat && property.picture) property.picture->SetRepeat(true);
  return fits;
}

// The number, colour or picture decides what kind of property it is.
bool ReadProperty(const Json& json, ShaderProperty& property) {
  if (json.is_number()) {
    property.kind = ShaderProperty::Number;
    return ReadAs(json, property.value.x);
  }
  if (json.is_array()) {
    property.kind = ShaderProperty::Colour;
    return ReadAs(json, property.value);
  }
  if (json.is_string() && json.get_ref<const std::string&>().starts_with('#')) {
    Color color;
    property.kind = ShaderProperty::Colour;
    if (!ReadAs(json, color)) return false;
    property.value = {color.r, color.g, color.b, color.a};
    return true;
  }

  property.kind = ShaderProperty::Picture;
  property.value = {1, 1, 0, 0};
  return json.is_object() ? ReadPlacedPicture(json, property) : ReadPicture(json, property.picture);
}

// Names of properties are names in GLSL.
bool IsName(std::string_view text) {
  constexpr std::string_view kLetters = "_0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  return text.starts_with('_') && text.find_first_not_of(kLetters) == text.npos;
}

}  // namespace

bool ShaderValues::Read(const Json& object) {
  if (!object.is_object()) return false;
  bool fits = true;
  for (const auto& [name, json] : object.items()) {
    ReadScope::Step step(name);
    ShaderProperty property{ShaderId(std::string_view(name)), ShaderProperty::Number, name, Vec4(0), nullptr};
    bool read = IsName(name) ? ReadProperty(json, property) : fields::Misfit(json);
    if (read) list.push_back(std::move(property));
    fits &= read;
  }
  return fits;
}

}  // namespace engine
