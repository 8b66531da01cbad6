// A sprite whose normal tint is half grey, so that a tint can also brighten it. It can be clipped and sheared.
#pragma once

#include "engine/math/Shapes.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {

class HalfColorUISprite : public engine::Sprite {
 public:
  static constexpr Color HALF_COLOR{0.5f, 0.5f, 0.5f, 1};
  static constexpr Color BRIGHT_COLOR{1, 1, 1, 1};
  static constexpr Color PAUSE_COLOR{1, 0, 1, 1};

  void SetPauseColor(bool isPaused) { SetTint(isPaused ? PAUSE_COLOR : HALF_COLOR); }
  Color baseColor() const;  // the colour that is meant: twice the tint
  void SetBaseColor(Color color);
  float fixedAlpha() const { return Alpha(); }
  void SetFixedAlpha(float alpha) { SetAlpha(alpha); }

  // With either of these it is drawn as one quad, which cuts the picture and loses sliced borders.
  engine::Rect clipRect() const { return clipRect_; }  // from its bottom left corner; all zero for none
  void SetClipRect(engine::Rect rect);
  Vec2 skew() const { return skew_; }  // moves the bottom edge sideways and the right edge upwards
  void SetSkew(Vec2 skew);

  void Fill(engine::Geometry& out) override;
  void Awake() override;
  static void Describe(engine::TypeInfo<HalfColorUISprite>& type);

 private:
  bool IsClipped() const;
  void ReplaceByQuad(engine::Geometry& out);

  engine::Rect clipRect_{0, 0, 0, 0};
  Vec2 skew_{};
};

}  // namespace Tolvane
