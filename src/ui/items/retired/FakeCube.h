// A box drawn from three flat sprites, which seems to turn in depth without a 3D camera.
#pragma once

#include "engine/ui/Sprite.h"

namespace Tolvane {

// A sprite with four free corners. Its normal tint is half grey, which is drawn doubled.
class DHCUISprite : public engine::Sprite {
 public:
  // The fills are the shares of the sprite that are used, from its left and from its bottom.
  void setBorder(Vec2 tl, Vec2 tr, Vec2 bl, Vec2 br, float fillX, float fillY);

  void Awake() override;
  void Fill(engine::Geometry& out) override;

 private:
  Vec2 _TL{0};
  Vec2 _TR{0};
  Vec2 _BL{0};
  Vec2 _BR{0};
  Vec2 _fill{1};
};

class FakeCube : public engine::Component {
 public:
  static constexpr Vec2 OrthoTransform{0.15f, 0.1f};  // how far a unit of depth moves a point
  static Vec2 Fake3DTransformOrtho(Vec3 pos) { return Vec2(pos) + pos.z * OrthoTransform; }

  float size() const { return _size; }  // half the edge
  void SetSize(float value);            // also turns it back to 0
  float rotationY() const { return _rotationY; }
  void SetRotationY(float degrees);
  void reset();  // projects the faces
  void alignBack();

  Ref<DHCUISprite> front;
  Ref<DHCUISprite> top;
  Ref<DHCUISprite> side;

  void Awake() override { SetSize(_size); }
  static void Describe(engine::TypeInfo<FakeCube>& type);

 private:
  float _size = 58;
  float _rotationY = 0;
};

}  // namespace Tolvane
