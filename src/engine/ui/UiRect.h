#pragma once

#include <array>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// A corner or side of an area; also a widget's pivot.
enum class Side { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center };

Vec2 OffsetOf(Side side);  // 0..1 from the area's bottom left

// Ties an edge to another object: to a widget, a panel, what a camera shows, or a point.
struct EdgeAnchor {
  Ref<SceneObject> target;
  float relative = 0;  // 0..1 across the target
  int absolute = 0;    // units added to that
  static void Describe(TypeInfo<EdgeAnchor>& type);
};

// An area with an alpha that the rects below it inherit: a widget or a panel.
class UiRect : public Component {
 public:
  virtual float Alpha() const { return alpha_; }
  virtual void SetAlpha(float value);
  float FinalAlpha() const;  // times the alphas of all rects above

  EdgeAnchor leftAnchor, rightAnchor, bottomAnchor, topAnchor;  // an edge without a target stays where it is
  void UpdateAnchors();                                         // now; each layout does it as well

  // Bottom left, top left, top right, bottom right.
  std::array<Vec3, 4> LocalCorners() const;
  std::array<Vec3, 4> WorldCorners() const;

  void MarkChanged();              // rebuild the geometry in this frame
  void Invalidate(bool children);  // the alpha as well; with children, also that of the rects below

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<UiRect>& type);

 protected:
  struct Edges { float left, bottom, right, top; };
  virtual Edges LocalEdges() const = 0;               // around the object's own origin
  virtual void SetLocalEdges(const Edges& edges) = 0; // what the anchors ask for

 private:
  friend class UiLayout;
  float alpha_ = 1;
};

}  // namespace engine
