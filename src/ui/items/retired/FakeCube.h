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
  Vec2 tl_{0};
  Vec2 tr_{0};
  Vec2 bl_{0};
  Vec2 br_{0};
  Vec2 fill_{1};
};

class FakeCube : public engine::Component {
 public:
  static constexpr Vec2 OrthoTransform{0.15f, 0.1f};  // how far a unit of depth moves a point
  static Vec2 Fake3DTransformOrtho(Vec3 pos) { return Vec2(pos) + pos.z * OrthoTransform; }

  float size() const { return size_; }  // half the edge
  void SetSize(float value);            // also turns it back to 0
  float rotationY() const { return rotationY_; }
  void SetRotationY(float degrees);
  void reset();  // projects the faces
  void alignBack();

  Ref<DHCUISprite> front;
  Ref<DHCUISprite> top;
  Ref<DHCUISprite> side;

  void Awake() override { SetSize(size_); }
  static void Describe(engine::TypeInfo<FakeCube>& type);

 private:
  float size_ = 58;
  float rotationY_ = 0;
};

}  // namespace Tolvane
