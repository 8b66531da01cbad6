#pragma once

#include "engine/math/Shapes.h"
#include "engine/ui/Sprite.h"

namespace engine {

// A whole texture, or a part of it.
class TextureWidget : public BasicSprite {
 public:
  const Asset<Texture>& Picture() const { return picture_; }
  void SetPicture(Asset<Texture> value);
  Rect UvRect() const { return uvRect_; }  // beyond 0..1 it repeats, if the texture does
  void SetUvRect(Rect value);

  Vec4 DrawUv() const override;
  void FitPicture() override;
  static void Describe(TypeInfo<TextureWidget>& type);

 protected:
  Vec2 PicturePixels() const override;
  const Asset<Material>& BaseMaterial() const override;
  const Asset<Texture>& BaseTexture() const override;

 private:
  Asset<Texture> picture_;
  Rect uvRect_{0, 0, 1, 1};
};

}  // namespace engine
