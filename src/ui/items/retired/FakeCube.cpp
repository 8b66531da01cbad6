#include "ui/items/retired/FakeCube.h"

namespace Tolvane {
namespace {

void SetFace(Ref<DHCUISprite> face, Vec2 tl, Vec2 tr, Vec2 bl, Vec2 br) {
  if (face) face->setBorder(tl, tr, bl, br, 1, 1);
}

}  // namespace

void DHCUISprite::setBorder(Vec2 tl, Vec2 tr, Vec2 bl, Vec2 br, float fillX, float fillY) {
  tl_ = tl;
  tr_ = tr;
  bl_ = bl;
  br_ = br;
  fill_ = {fillX, fillY};
  MarkChanged();
}

void DHCUISprite::Awake() {
  Sprite::Awake();
  if (Tint() == Color{1, 1, 1, 1}) SetTint({0.5f, 0.5f, 0.5f, 1});
}

void DHCUISprite::Fill(engine::Geometry& out) {
  if (PicturePixels() == Vec2(0)) return;
  const Color tint = FinalTint();
  const float factor = Premultiplied() ? 2 * tint.a : 2;
  const Color color{tint.r * factor, tint.g * factor, tint.b * factor, tint.a};
  const engine::Vec4 uv = DrawUv();
  out.AddQuad({}, {uv.x, uv.y, std::lerp(uv.x, uv.z, fill_.x), std::lerp(uv.y, uv.w, fill_.y)}, color);
  out.vertices = {{bl_, 0}, {tl_, 0}, {tr_, 0}, {br_, 0}};
}

void FakeCube::SetSize(float value) {
  size_ = value;
  SetRotationY(0);
}

void FakeCube::SetRotationY(float degrees) {
  rotationY_ = degrees;
  reset();
}

// Corners are named top or bottom, left or right, front or back. Of two opposite faces the one towards the viewer
// shows.
void FakeCube::reset() {
  const Quat turn = engine::Euler({0, rotationY_, 0});
  auto corner = [&](float x, float y, float z) { return Fake3DTransformOrtho(turn * (Vec3(x, y, z) * size_)); };
  const Vec2 tlf = corner(-1, 1, -1), trf = corner(1, 1, -1), blf = corner(-1, -1, -1), brf = corner(1, -1, -1);
  const Vec2 tlb = corner(-1, 1, 1), trb = corner(1, 1, 1), blb = corner(-1, -1, 1), brb = corner(1, -1, 1);

  SetFace(top, tlb, trb, tlf, trf);
  if (tlf.x < trf.x)
    SetFace(front, tlf, trf, blf, brf);
  else
    SetFace(front, trb, tlb, brb, blb);
  if (trb.x > trf.x)
    SetFace(side, trf, trb, brf, brb);
  else
    SetFace(side, tlb, tlf, blb, blf);
}

void FakeCube::alignBack() { Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(size_ * OrthoTransform, 0)); }

void FakeCube::Describe(engine::TypeInfo<FakeCube>& type) {
  FIELDS(front, top, side);
  type.Property("size", &FakeCube::size, &FakeCube::SetSize)
      .Property("rotationY", &FakeCube::rotationY, &FakeCube::SetRotationY);
  METHODS(reset, alignBack);
}

}  // namespace Tolvane
