#include "engine/ui/TextureWidget.h"

#include "engine/core/Services.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

struct PlainMaterial {  // of all texture widgets without one of their own
  Asset<Material> material = std::make_shared<Material>(Shader::Find("Engine/Sprite"));
};

}  // namespace

void TextureWidget::SetPicture(Asset<Texture> value) {
  if (value == picture_) return;
  picture_ = std::move(value);
  MarkChanged();
}

void TextureWidget::SetUvRect(Rect value) {
  if (value == uvRect_) return;
  uvRect_ = value;
  MarkChanged();
}

Vec4 TextureWidget::DrawUv() const {
  return {uvRect_.x, uvRect_.y, uvRect_.x + uvRect_.width, uvRect_.y + uvRect_.height};
}

void TextureWidget::FitPicture() {
  Vec2 pixels = PicturePixels();
  if (pixels == Vec2(0)) return;
  SetWidth(static_cast<int>(std::lround(pixels.x)));
  SetHeight(static_cast<int>(std::lround(pixels.y)));
}

// A material of its own may draw without a picture.
Vec2 TextureWidget::PicturePixels() const {
  const Asset<Texture>& texture = picture_ || !DrawMaterial() ? picture_ : DrawMaterial()->MainTexture();
  if (!texture) return DrawMaterial() ? Vec2(1) : Vec2(0);
  return Vec2(texture->Width(), texture->Height()) * glm::abs(Vec2(uvRect_.width, uvRect_.height));
}

const Asset<Material>& TextureWidget::BaseMaterial() const {
  return picture_ ? Services::Get<PlainMaterial>().material : BasicSprite::BaseMaterial();
}

const Asset<Texture>& TextureWidget::BaseTexture() const { return picture_; }

void TextureWidget::Describe(TypeInfo<TextureWidget>& type) {
  type.Property("picture", &TextureWidget::Picture, &TextureWidget::SetPicture);
  type.Property("uvRect", &TextureWidget::UvRect, &TextureWidget::SetUvRect);
}

}  // namespace engine
