#include <nlohmann/json.hpp>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/render/Files.h"
#include "engine/render/Material.h"
#include "engine/render/ShaderLibrary.h"
#include "engine/render/ShaderProgram.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

bool IsColor(const Json& value) { return value.is_array() || (value.is_string() && value.get_ref<const std::string&>().starts_with('#')); }

bool ReadColor(const Json& value, Vec4& numbers) {  // [r, g, b, a] or #RRGGBB
  if (value.is_array()) return KindOf<Vec4>().Read(&numbers, value, "");
  Color color;
  if (!KindOf<Color>().Read(&color, value, "")) return false;
  numbers = {color.r, color.g, color.b, color.a};
  return true;
}

Asset<Texture> FindTexture(const std::string& path) { return path == "white" ? nullptr : Resources::Load<Texture>(path); }

// A number, a colour, or the path of a picture.
bool ReadProperty(const std::string& name, const Json& value, ShaderProperty& property) {
  bool fitsGlsl = name.starts_with('_') && name.find_first_not_of("_0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ") == name.npos;
  if (!fitsGlsl) return false;
  if (value.is_number()) {
    property.kind = ShaderProperty::Number;
    property.value = Vec4(value.get<float>(), 0, 0, 0);
    return true;
  }
  property.kind = IsColor(value) ? ShaderProperty::Colour : ShaderProperty::Picture;
  if (property.kind == ShaderProperty::Colour) return ReadColor(value, property.value);
  property.value = Vec4(1, 1, 0, 0);
  if (value.is_string()) property.picture = FindTexture(value.get<std::string>());
  return value.is_string();
}

template <size_t N>
bool ReadChoice(const Json& value, const std::string_view (&names)[N], int& choice) {
  if (!value.is_string()) return false;
  auto found = std::ranges::find(names, std::string_view(value.get_ref<const std::string&>()));
  choice = static_cast<int>(found - names);
  return found != std::end(names);
}

bool ReadBlend(const Json& value, DrawState& state) {
  static constexpr std::string_view kNames[] = {"none", "alpha", "add", "premultiplied"};
  int choice = 0;
  if (!ReadChoice(value, kNames, choice)) return false;
  state.blend = static_cast<Blend>(choice);
  return true;
}

bool ReadStencil(const Json& value, DrawState& state) {
  static constexpr std::string_view kNames[] = {"none", "write", "clear", "test"};
  int choice = 0;
  if (!ReadChoice(value, kNames, choice)) return false;
  state.stencil = static_cast<Stencil>(choice);
  return true;
}

template <bool DrawState::*Flag>
bool ReadFlag(const Json& value, DrawState& state) {
  if (value.is_boolean()) state.*Flag = value.get<bool>();
  return value.is_boolean();
}

struct StateKey {
  std::string_view name;
  bool (*read)(const Json& value, DrawState& state);
};
constexpr StateKey kStateKeys[] = {{"blend", ReadBlend},
                                   {"stencil", ReadStencil},
                                   {"depthTest", ReadFlag<&DrawState::depthTest>},
                                   {"depthWrite", ReadFlag<&DrawState::depthWrite>},
                                   {"cull", ReadFlag<&DrawState::cull>}};

// {"_MainTex": "path"}, or {"picture": "path", "scale": [x, y], "offset": [x, y]} in its place.
bool ReadValue(Material& material, ShaderId id, const Json& value) {
  if (value.is_number()) {
    material.SetFloat(id, value.get<float>());
  } else if (IsColor(value)) {
    Vec4 color;
    if (!ReadColor(value, color)) return false;
    material.SetColor(id, {color.x, color.y, color.z, color.w});
  } else if (value.is_string()) {
    material.SetTexture(id, FindTexture(value.get<std::string>()));
  } else if (value.is_object()) {
    Vec2 scale = material.GetScale(id), offset = material.GetOffset(id);
    if (value.contains("picture") && !ReadValue(material, id, value["picture"])) return false;
    if (value.contains("scale") && !KindOf<Vec2>().Read(&scale, value["scale"], "")) return false;
    if (value.contains("offset") && !KindOf<Vec2>().Read(&offset, value["offset"], "")) return false;
    material.SetScale(id, scale);
    material.SetOffset(id, offset);
  } else {
    return false;
  }
  return true;
}

}  // namespace

// A JSON head, a line of three dashes, and the functions in GLSL.
Asset<Shader> Shader::Parse(std::string_view text, std::string_view file) {
  size_t dashes = text.find("\n---");
  size_t body = dashes == text.npos ? dashes : text.find('\n', dashes + 1);
  auto head = body == text.npos ? std::nullopt : ParseJson(text.substr(0, dashes));
  if (!head || !head->is_object() || !head->contains("name") || !(*head)["name"].is_string()) {
    Log::Error("{}: a shader needs a head with its name, a line --- and shade()", file);
    return nullptr;
  }

  Asset<Shader> shader(new Shader);
  shader->program_->body = text.substr(body);
  for (const auto& [key, value] : head->items()) {
    bool known = true;
    if (key == "name") {
      shader->name_ = value.get<std::string>();
    } else if (key == "queue") {
      known = KindOf<int>().Read(&shader->queue_, value, "");
    } else if (key == "properties" && value.is_object()) {
      for (const auto& [name, standard] : value.items()) {
        ShaderProperty property{ShaderId(std::string_view(name)), ShaderProperty::Number, name, {}, nullptr};
        if (ReadProperty(name, standard, property)) {
          shader->properties_.push_back(std::move(property));
        } else {
          Log::Warning("{}: the property {} cannot be used", file, name);
        }
      }
    } else {
      auto row = std::ranges::find(kStateKeys, std::string_view(key), &StateKey::name);
      known = row != std::end(kStateKeys) && row->read(value, shader->program_->state);
    }
    if (!known) Log::Warning("{}: {} is skipped", file, key);
  }
  return shader;
}

Asset<Shader> ReadShader(const AssetSource& file) {
  Asset<Shader> shader = Shader::Parse(file.bytes, file.path);
  if (shader) ShaderLibrary::Instance().Keep(shader);
  return shader;
}

Asset<Material> ReadMaterial(const AssetSource& file) {
  auto json = ParseJson(file.bytes);
  if (!json || !json->is_object() || !json->contains("shader") || !(*json)["shader"].is_string()) return nullptr;
  auto material = std::make_shared<Material>(Shader::Find((*json)["shader"].get<std::string>()));
  material->SetName(file.name);
  for (const auto& [key, value] : json->items()) {
    if (key == "shader") continue;
    if (key == "queue" && value.is_number_integer()) {
      material->SetQueue(value.get<int>());
    } else if (key == "values" && value.is_object()) {
      for (const auto& [name, each] : value.items()) {
        if (!ReadValue(*material, ShaderId(std::string_view(name)), each)) Log::Warning("{}: the value of {} is skipped", file.path, name);
      }
    } else {
      Log::Warning("{}: {} is skipped", file.path, key);
    }
  }
  return material;
}

}  // namespace engine
