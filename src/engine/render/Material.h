// A shader with the values of its properties.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Math.h"
#include "engine/render/Shader.h"

namespace engine {

class Texture;
template <class T>
class TypeInfo;

// Writing a material changes all its users. Values of properties that the present shader lacks cannot be written, but
// stay for the day when the old shader comes back.
class Material {
 public:
  explicit Material(Asset<Shader> shader);
  Asset<Material> Copy() const;
  ~Material();

  const std::string& Name() const { return name_; }
  void SetName(std::string_view value) { name_ = value; }
  const Asset<Shader>& Program() const { return shader_; }
  void SetProgram(Asset<Shader> value);
  int Queue() const { return queue_ == kShadersQueue ? shader_->Queue() : queue_; }  // the shader's until set
  void SetQueue(int value) { queue_ = value; }

  bool Has(ShaderId id) const { return shader_->Has(id); }
  Color GetColor(ShaderId id) const;
  void SetColor(ShaderId id, Color value);
  float GetFloat(ShaderId id) const;
  void SetFloat(ShaderId id, float value);
  Asset<Texture> GetTexture(ShaderId id) const;
  void SetTexture(ShaderId id, Asset<Texture> value);
  Vec2 GetOffset(ShaderId id) const;  // of a texture
  void SetOffset(ShaderId id, Vec2 value);
  Vec2 GetScale(ShaderId id) const;
  void SetScale(ShaderId id, Vec2 value);

  const Asset<Texture>& MainTexture() const;  // "_MainTex"
  void SetMainTexture(Asset<Texture> value);
  Color MainColor() const;  // "_Color"
  void SetMainColor(Color value);

  static void Describe(TypeInfo<Material>& type);

 private:
  friend class GpuDevice;
  friend class Renderer;
  struct Setting {
    ShaderId id;
    Vec4 value;  // of a texture: scale, offset
    Asset<Texture> picture;
  };
  static constexpr int kShadersQueue = INT32_MIN;

  Material(const Material&) = default;
  const Setting* Find(ShaderId id) const;
  Setting* Write(ShaderId id);
  Vec4 ValueOf(ShaderId id, Vec4 missing) const;
  const Asset<Texture>& PictureOf(ShaderId id) const;

  std::string name_;
  Asset<Shader> shader_;
  int queue_ = kShadersQueue;
  std::vector<Setting> settings_;
  bool owned_ = false;  // made by a renderer for itself alone
};

}  // namespace engine
