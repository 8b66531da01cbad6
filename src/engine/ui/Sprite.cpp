#include "engine/ui/Sprite.h"

#include "engine/core/LogOnce.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Atlas.h"

namespace engine {
namespace {

constexpr int kMostTiles = 4096;

// Shares of a region: x0, y0, x1, y1.
Vec4 Part(const Vec4& region, const Vec4& shares) {
  float width = region.z - region.x, height = region.w - region.y;
  return {region.x + width * shares.x, region.y + height * shares.y, region.x + width * shares.z,
          region.y + height * shares.w};
}

Color Blended(Color tint, bool premultiplied) {
  return premultiplied ? Color{tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a} : tint;
}

// A turn of 90 degrees around a corner of a part of the picture. Corners count clockwise from the bottom left.
struct Quarter {
  Vec4 part;
  int corner;
};
constexpr int kQuarterFirst[] = {0, 1, 3, 7};  // of Radial90, Radial180, Radial360, and the end
const Quarter kQuarters[] = {
    {{0, 0, 1, 1}, 0},       {{0, 0, 0.5f, 1}, 3},    {{0.5f, 0, 1, 1}, 0},    {{0.5f, 0.5f, 1, 1}, 0},
    {{0.5f, 0, 1, 0.5f}, 1}, {{0, 0, 0.5f, 0.5f}, 2}, {{0, 0.5f, 0.5f, 1}, 3},
};

Vec2 CornerOf(const Vec4& region, int corner) {
  switch (corner & 3) {
    case 0:
      return {region.x, region.y};
    case 1:
      return {region.x, region.w};
    case 2:
      return {region.z, region.w};
    default:
      return {region.z, region.y};
  }
}

// The part of the quarter that a hand has passed, clockwise or back from its end.
void AddWedge(Geometry& out, const Quarter& quarter, float amount, bool back, const Vec4& region, const Vec4& uv,
              Color color) {
  if (amount <= 0) return;
  int pivot = quarter.corner, begin = pivot + (back ? 3 : 1), far = pivot + 2, end = pivot + (back ? 1 : 3);
  float angle = std::min(amount, 1.0f) * glm::half_pi<float>();
  bool beyond = amount > 0.5f;  // past the far corner
  float reach = std::tan(beyond ? glm::half_pi<float>() - angle : angle);
  auto add = [&](const Vec4& whole, auto put) {
    Vec4 part = Part(whole, quarter.part);
    Vec2 tip = glm::mix(CornerOf(part, beyond ? end : begin), CornerOf(part, far), reach);
    put(CornerOf(part, pivot));
    put(CornerOf(part, begin));
    put(beyond ? CornerOf(part, far) : tip);
    put(tip);
  };
  add(region, [&](Vec2 point) { out.vertices.emplace_back(point, 0); });
  add(uv, [&](Vec2 point) { out.uv.push_back(point); });
  out.colors.insert(out.colors.end(), 4, color);
}

}  // namespace

void BasicSprite::SetKind(FillKind value) {
  if (std::exchange(kind_, value) != value) MarkChanged();
}
void BasicSprite::SetDirection(FillDirection value) {
  if (std::exchange(direction_, value) != value) MarkChanged();
}
void BasicSprite::SetInvert(bool value) {
  if (std::exchange(invert_, value) != value) MarkChanged();
}

void BasicSprite::SetFillAmount(float value) {
  value = value >= 0 ? std::min(value, 1.0f) : 0;  // what is no number is 0 as well
  if (value == fillAmount_) return;
  fillAmount_ = value;
  MarkChanged();
}

Vec4 BasicSprite::DrawRegion() const {
  Box2 area = LocalArea();
  return {area.min, area.max};
}

Vec4 BasicSprite::DrawUv() const { return {0, 0, 1, 1}; }
Vec2 BasicSprite::PicturePixels() const { return {}; }
Vec4 BasicSprite::BorderPixels() const { return {}; }

void BasicSprite::Fill(Geometry& out) {
  Vec2 picture = PicturePixels();
  if (picture.x <= 0 || picture.y <= 0) return;
  Color color = Blended(FinalTint(), Premultiplied());
  switch (kind_) {
    case FillKind::Simple:
      return out.AddQuad(DrawRegion(), DrawUv(), color);
    case FillKind::Sliced:
      return FillSliced(out, color);
    case FillKind::Tiled:
      return FillTiled(out, color);
    case FillKind::Filled:
      return FillPart(out, color);
  }
}

void BasicSprite::FillSliced(Geometry& out, Color color) const {
  Vec4 region = DrawRegion(), uv = DrawUv(), border = BorderPixels();
  Vec2 picture = PicturePixels();
  if (border == Vec4(0)) return out.AddQuad(region, uv, color);

  // Cuts along one axis: outer edge, borders, outer edge. Borders shrink when there is no room for both.
  auto cuts = [](float from, float to, float low, float high) {
    float room = std::abs(to - from), both = low + high;
    float share = both > room && both > 0 ? room / both : 1;
    float direction = to < from ? -share : share;
    return std::array{from, from + low * direction, to - high * direction, to};
  };
  Vec2 perPixel = Vec2(uv.z - uv.x, uv.w - uv.y) / picture;
  auto x = cuts(region.x, region.z, border.x, border.z), y = cuts(region.y, region.w, border.y, border.w);
  std::array u{uv.x, uv.x + border.x * perPixel.x, uv.z - border.z * perPixel.x, uv.z};
  std::array v{uv.y, uv.y + border.y * perPixel.y, uv.w - border.w * perPixel.y, uv.w};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (x[column] == x[column + 1] || y[row] == y[row + 1]) continue;
      out.AddQuad({x[column], y[row], x[column + 1], y[row + 1]}, {u[column], v[row], u[column + 1], v[row + 1]},
                  color);
    }
  }
}

void BasicSprite::FillTiled(Geometry& out, Color color) const {
  Vec4 region = DrawRegion(), uv = DrawUv();
  Vec2 tile = PicturePixels();
  if (region.x >= region.z) return;  // rows without tiles would have no end
  for (int rows = 0; region.y + rows * tile.y < region.w; ++rows) {
    for (int columns = 0; region.x + columns * tile.x < region.z; ++columns) {
      if (out.vertices.size() >= kMostTiles * 4) return;
      Vec2 corner(region.x + columns * tile.x, region.y + rows * tile.y);
      Vec2 shown = glm::min(tile, Vec2(region.z, region.w) - corner);
      out.AddQuad({corner, corner + shown}, Part(uv, {0, 0, shown / tile}), color);
    }
  }
}

void BasicSprite::FillPart(Geometry& out, Color color) const {
  Vec4 region = DrawRegion(), uv = DrawUv();
  if (fillAmount_ <= 0) return;
  if (direction_ == FillDirection::Horizontal || direction_ == FillDirection::Vertical) {
    int axis = direction_ == FillDirection::Vertical;
    Vec4 shares(0, 0, 1, 1);
    if (invert_)
      shares[axis] = 1 - fillAmount_;
    else
      shares[axis + 2] = fillAmount_;
    return out.AddQuad(Part(region, shares), Part(uv, shares), color);
  }
  int kind = static_cast<int>(direction_) - static_cast<int>(FillDirection::Radial90);
  if (kind < 0 || kind > 2) return;  // content may give any number
  int first = kQuarterFirst[kind], count = kQuarterFirst[kind + 1] - first;
  for (int i = 0; i < count; ++i) {
    const Quarter& quarter = kQuarters[first + (invert_ ? count - 1 - i : i)];
    AddWedge(out, quarter, fillAmount_ * count - i, invert_, region, uv, color);
  }
}

void BasicSprite::Describe(TypeInfo<BasicSprite>& type) {
  type.Property("kind", &BasicSprite::Kind, &BasicSprite::SetKind);
  type.Property("direction", &BasicSprite::Direction, &BasicSprite::SetDirection);
  type.Property("fillAmount", &BasicSprite::FillAmount, &BasicSprite::SetFillAmount);
  type.Property("invert", &BasicSprite::Invert, &BasicSprite::SetInvert);
  type.Property("drawRegion", &BasicSprite::DrawRegion, nullptr).Property("drawUv", &BasicSprite::DrawUv, nullptr);
}

void Sprite::SetSheet(Asset<Atlas> value) {
  if (value == sheet_) return;
  sheet_ = std::move(value);
  Seek();
}

void Sprite::SetSpriteName(std::string_view value) {
  if (value == spriteName_) return;
  spriteName_ = value;
  Seek();
}

void Sprite::Seek() {
  sprite_ = sheet_ ? sheet_->Find(spriteName_) : nullptr;
  MarkChanged();
}

Vec4 Sprite::DrawUv() const {
  const Asset<Texture>& texture =
      sheet_ && sheet_->SpriteMaterial() ? sheet_->SpriteMaterial()->MainTexture() : nullptr;
  if (!sprite_ || !texture) return BasicSprite::DrawUv();
  const Rect& pixels = sprite_->pixels;
  float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
  return {pixels.x / width, 1 - (pixels.y + pixels.height) / height, (pixels.x + pixels.width) / width,
          1 - pixels.y / height};
}

// What is transparent is left out, unless a material of the widget's own makes something of it.
void Sprite::Fill(Geometry& out) {
  constexpr Vec4 kNothing(0), kAll(0, 0, 1, 1);
  // Told here, since a name may be set before its atlas.
  if (!sprite_ && sheet_ && !spriteName_.empty()) LogOnce("atlas {} has no sprite \"{}\"", sheet_->Name(), spriteName_);
  const Vec4 shown = sprite_ && !DrawMaterial() ? sprite_->shown : kAll;
  if (shown == kNothing) return;
  if (shown == kAll || Kind() != FillKind::Simple) return BasicSprite::Fill(out);
  out.AddQuad(Part(DrawRegion(), shown), Part(DrawUv(), shown), Blended(FinalTint(), Premultiplied()));
}

void Sprite::FitPicture() {
  if (!sprite_) return;
  SetWidth(static_cast<int>(std::lround(sprite_->Size().x)));
  SetHeight(static_cast<int>(std::lround(sprite_->Size().y)));
}

Vec2 Sprite::PicturePixels() const { return sprite_ ? sprite_->Size() : Vec2(); }
Vec4 Sprite::BorderPixels() const { return sprite_ ? sprite_->border : Vec4(); }
bool Sprite::Premultiplied() const { return sheet_ && sheet_->Premultiplied(); }

const Asset<Material>& Sprite::BaseMaterial() const {
  return sheet_ ? sheet_->SpriteMaterial() : Widget::BaseMaterial();
}

// The atlas's material has its texture already.
const Asset<Texture>& Sprite::BaseTexture() const {
  return DrawMaterial() && sheet_ && sheet_->SpriteMaterial() ? sheet_->SpriteMaterial()->MainTexture()
                                                              : Widget::BaseTexture();
}

void Sprite::Describe(TypeInfo<Sprite>& type) {
  type.Property("sheet", &Sprite::Sheet, &Sprite::SetSheet);
  type.Property("spriteName", &Sprite::SpriteName, &Sprite::SetSpriteName);
}

}  // namespace engine
