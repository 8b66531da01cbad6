#include "ui/widgets/HalfColorUISprite.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

Color Scaled(Color color, float factor) { return {color.r * factor, color.g * factor, color.b * factor, color.a}; }

}  // namespace

Color HalfColorUISprite::baseColor() const { return Scaled(Tint(), 2); }
void HalfColorUISprite::SetBaseColor(Color color) { SetTint(Scaled(color, 0.5f)); }

void HalfColorUISprite::SetClipRect(engine::Rect rect) {
  clipRect_ = rect;
  MarkChanged();
}

void HalfColorUISprite::SetSkew(Vec2 skew) {
  skew_ = skew;
  MarkChanged();
}

bool HalfColorUISprite::IsClipped() const {
  return clipRect_.x != 0 || clipRect_.y != 0 || clipRect_.width != 0 || clipRect_.height != 0;
}

// The vertices carry the doubled colour, so that it needs no shader of its own and shares its atlas's draw call.
void HalfColorUISprite::Fill(engine::Geometry& out) {
  Sprite::Fill(out);
  if (!out.colors.empty() && (IsClipped() || skew_ != Vec2())) ReplaceByQuad(out);
  for (Color& color : out.colors) color = Scaled(color, 2);
}

void HalfColorUISprite::ReplaceByQuad(engine::Geometry& out) {
  const engine::Vec4 region = DrawRegion();
  const Vec2 origin(region.x, region.y);
  const Vec2 size = Vec2(region.z, region.w) - origin;
  if (size.x <= 0 || size.y <= 0) return;
  if (!IsClipped()) clipRect_ = {0, 0, static_cast<float>(Width()), static_cast<float>(Height())};

  const engine::Vec4 uv = DrawUv();
  const Vec2 uvPerUnit = Vec2(uv.z - uv.x, uv.w - uv.y) / size;
  out.vertices.clear();
  out.uv.clear();
  out.colors.resize(4);
  for (const Vec2& corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
    const Vec2 point = Vec2(clipRect_.x, clipRect_.y) + corner * Vec2(clipRect_.width, clipRect_.height);
    const Vec2 shear = skew_ * Vec2(1 - corner.y, corner.x);
    out.vertices.emplace_back(origin + point + shear, 0);
    out.uv.push_back(Vec2(uv.x, uv.y) + uvPerUnit * point);
  }
}

void HalfColorUISprite::Awake() {
  if (Tint() == BRIGHT_COLOR || Alpha() == 0.5f) SetTint(HALF_COLOR);
}

void HalfColorUISprite::Describe(engine::TypeInfo<HalfColorUISprite>& type) {
  using Self = HalfColorUISprite;
  type.Property("clipRect", &Self::clipRect, &Self::SetClipRect).Property("skew", &Self::skew, &Self::SetSkew);
}

}  // namespace Tolvane
