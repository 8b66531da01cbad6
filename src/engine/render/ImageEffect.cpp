#include "engine/render/ImageEffect.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

void ImageEffect::OnEnable() {
  if (Ref<Camera> camera = Owner()->Get<Camera>()) camera->Effects += {this, &ImageEffect::Apply};
}

void ImageEffect::OnDisable() {
  if (Ref<Camera> camera = Owner()->Get<Camera>()) camera->Effects -= {this, &ImageEffect::Apply};
}

void ImageEffect::Apply(const RenderTexture& from, RenderTexture* to) {
  Graphics::Instance().Blit(from, to, material.get());
}

void ImageEffect::Describe(TypeInfo<ImageEffect>& type) { FIELDS(material); }

}  // namespace engine
