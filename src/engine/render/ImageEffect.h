// Passes a camera's picture through a material.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Material;
class RenderTexture;

// Stands beside a Camera. Like every image effect it is left out at quality 0.
class ImageEffect : public Component {
 public:
  Asset<Material> material;  // gets the picture as "_MainTex"

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<ImageEffect>& type);

 private:
  void Apply(const RenderTexture& from, RenderTexture* to);
};

}  // namespace engine
