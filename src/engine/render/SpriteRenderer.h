// Shows a picture in the scene, centred on its object, 100 pixels a metre.
#pragma once

#include "engine/math/Math.h"
#include "engine/render/Renderer.h"

namespace engine {

class Texture;

class SpriteRenderer : public Renderer {
 public:
  SpriteRenderer() : Renderer(Look::Flat) {}

  const Asset<Texture>& Picture() const { return picture_; }
  void SetPicture(Asset<Texture> value) { picture_ = std::move(value); }
  Color Tint() const { return tint_; }
  void SetTint(Color value) { tint_ = value; }

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<SpriteRenderer>& type);

 private:
  Asset<Texture> picture_;
  Color tint_{1, 1, 1, 1};
};

}  // namespace engine
