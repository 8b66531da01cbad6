// Lets a clip or a script drive one number of a material.
#pragma once

#include <string>

#include "engine/render/Shader.h"
#include "engine/scene/Component.h"

namespace engine {

// Writes to the own material of the renderer beside it, so that other users of the material stay as they are.
class MaterialNumber : public Component {
 public:
  const std::string& Property() const { return property_; }  // of the shader, such as "_Fill"
  void SetProperty(std::string_view value);
  float Number() const { return number_; }
  void SetNumber(float value);

  void OnEnable() override;
  static void Describe(TypeInfo<MaterialNumber>& type);

 private:
  void Apply();

  std::string property_;
  ShaderId id_ = "";
  float number_ = 0;
};

}  // namespace engine
