#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Widget.h"

namespace engine {

class Atlas;
struct AtlasSprite;

enum class FillKind { Simple, Sliced, Tiled, Filled };
enum class FillDirection { Horizontal, Vertical, Radial90, Radial180, Radial360 };

// A widget that shows a part of a texture.
class BasicSprite : public Widget {
 public:
  FillKind Kind() const { return kind_; }
  void SetKind(FillKind value);

  // Of a filled one: from the left, from the bottom, or clockwise around the bottom left corner, around the bottom's
  // middle, and from the top around the centre.
  FillDirection Direction() const { return direction_; }
  void SetDirection(FillDirection value);
  float FillAmount() const { return fillAmount_; }  // clamped to 0..1
  void SetFillAmount(float value);
  bool Invert() const { return invert_; }  // from the other end
  void SetInvert(bool value);

  Vec4 DrawRegion() const;      // x0, y0, x1, y1 around the pivot
  virtual Vec4 DrawUv() const;  // alike, in the texture

  void Fill(Geometry& out) override;
  static void Describe(TypeInfo<BasicSprite>& type);

 protected:
  virtual Vec2 PicturePixels() const;  // Zero if there is nothing to show.
  virtual Vec4 BorderPixels() const;   // left, bottom, right, top
  virtual bool Premultiplied() const { return false; }

 private:
  void FillSliced(Geometry& out, Color color) const;
  void FillTiled(Geometry& out, Color color) const;
  void FillPart(Geometry& out, Color color) const;

  FillKind kind_ = FillKind::Simple;
  FillDirection direction_ = FillDirection::Horizontal;
  float fillAmount_ = 1;
  bool invert_ = false;
};

// Shows a sprite of an atlas. Without an atlas, or with an unknown name, it keeps its size and draws nothing.
class Sprite : public BasicSprite {
 public:
  const Asset<Atlas>& Sheet() const { return sheet_; }
  void SetSheet(Asset<Atlas> value);
  const std::string& SpriteName() const { return spriteName_; }
  void SetSpriteName(std::string_view value);

  Vec4 DrawUv() const override;
  void Fill(Geometry& out) override;
  void FitPicture() override;
  static void Describe(TypeInfo<Sprite>& type);

 protected:
  Vec2 PicturePixels() const override;
  Vec4 BorderPixels() const override;
  bool Premultiplied() const override;
  const Asset<Material>& BaseMaterial() const override;
  const Asset<Texture>& BaseTexture() const override;

 private:
  void Seek();

  Asset<Atlas> sheet_;
  std::string spriteName_;
  const AtlasSprite* sprite_ = nullptr;  // of that name in the sheet
};

}  // namespace engine
