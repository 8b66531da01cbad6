#include "engine/render/Material.h"

#include "engine/render/Texture.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr Vec4 kWholePicture(1, 1, 0, 0);
const ShaderId& MainTextureId() {
  static const ShaderId id("_MainTex");
  return id;
}
const ShaderId& MainColorId() {
  static const ShaderId id("_Color");
  return id;
}

}  // namespace

Material::Material(Asset<Shader> shader) { SetProgram(std::move(shader)); }

Material::~Material() = default;

Asset<Material> Material::Copy() const {
  Asset<Material> copy(new Material(*this));
  copy->owned_ = false;
  return copy;
}

void Material::SetProgram(Asset<Shader> value) { shader_ = value ? std::move(value) : Shader::Find("Engine/Unlit"); }

Color Material::GetColor(ShaderId id) const {
  Vec4 value = ValueOf(id, Vec4(1));
  return {value.x, value.y, value.z, value.w};
}

void Material::SetColor(ShaderId id, Color value) {
  if (Setting* setting = Write(id)) setting->value = {value.r, value.g, value.b, value.a};
}

float Material::GetFloat(ShaderId id) const { return ValueOf(id, Vec4(0)).x; }

void Material::SetFloat(ShaderId id, float value) {
  if (Setting* setting = Write(id)) setting->value = Vec4(value, 0, 0, 0);
}

Asset<Texture> Material::GetTexture(ShaderId id) const { return PictureOf(id); }

void Material::SetTexture(ShaderId id, Asset<Texture> value) {
  if (Setting* setting = Write(id)) setting->picture = std::move(value);
}

Vec2 Material::GetOffset(ShaderId id) const {
  Vec4 value = ValueOf(id, kWholePicture);
  return {value.z, value.w};
}

void Material::SetOffset(ShaderId id, Vec2 value) {
  if (Setting* setting = Write(id)) {
    setting->value.z = value.x;
    setting->value.w = value.y;
  }
}

Vec2 Material::GetScale(ShaderId id) const { return Vec2(ValueOf(id, kWholePicture)); }

void Material::SetScale(ShaderId id, Vec2 value) {
  if (Setting* setting = Write(id)) {
    setting->value.x = value.x;
    setting->value.y = value.y;
  }
}

const Asset<Texture>& Material::MainTexture() const { return PictureOf(MainTextureId()); }
void Material::SetMainTexture(Asset<Texture> value) { SetTexture(MainTextureId(), std::move(value)); }
Color Material::MainColor() const { return GetColor(MainColorId()); }
void Material::SetMainColor(Color value) { SetColor(MainColorId(), value); }

const Material::Setting* Material::Find(ShaderId id) const {
  for (const Setting& each : settings_) {
    if (each.id == id) return &each;
  }
  return nullptr;
}

Vec4 Material::ValueOf(ShaderId id, Vec4 missing) const {
  const ShaderProperty* property = shader_->Property(id);
  if (!property) return missing;
  const Setting* setting = Find(id);
  return setting ? setting->value : property->value;
}

const Asset<Texture>& Material::PictureOf(ShaderId id) const {
  static const Asset<Texture> none;
  const ShaderProperty* property = shader_->Property(id);
  if (!property) return none;
  const Setting* setting = Find(id);
  return setting ? setting->picture : property->picture;
}

// Begins with the shader's own value. Returns null if the shader lacks the property.
Material::Setting* Material::Write(ShaderId id) {
  const ShaderProperty* property = shader_->Property(id);
  if (!property) return nullptr;
  if (const Setting* present = Find(id)) return const_cast<Setting*>(present);
  return &settings_.emplace_back(Setting{id, property->value, property->picture});
}

void Material::Describe(TypeInfo<Material>& type) {
  type.Property("name", &Material::Name, &Material::SetName);
  type.Property("queue", &Material::Queue, &Material::SetQueue);
  type.Property("program", &Material::Program, &Material::SetProgram);
  type.Property("mainTexture", &Material::MainTexture, &Material::SetMainTexture);
  type.Property("mainColor", &Material::MainColor, &Material::SetMainColor);
}

}  // namespace engine
