#pragma once

#include <array>

#include "engine/scene/Component.h"
#include "engine/ui/Box2.h"

namespace engine {

class Panel;

// A corner or side of an area; also a widget's pivot.
enum class Side { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center };

Vec2 ShareOf(Side side);  // 0..1 from the area's bottom left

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
  virtual Box2 LocalArea() const = 0;  // around the object's origin

  virtual void MarkChanged() {}    // rebuild the geometry in this frame
  void Invalidate(bool children);  // the alpha as well; with children, also that of the rects below

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<UiRect>& type);

 protected:
  virtual void SetLocalArea(const Box2& area) = 0;  // what the anchors ask for

 private:
  friend class Panel;
  friend class UiLayout;
  friend class UiTree;
  float alpha_ = 1;

  // Cached by the layout.
  UiRect* above_ = nullptr;  // the next rect up the tree
  Panel* panel_ = nullptr;   // a panel's own is itself
  int liveIndex_ = -1;
  bool placed_ = false;         // Whether the two fields above are valid.
  int anchorRun_ = 0;           // of the layout that placed it by its anchors
  mutable int alphaState_ = 0;  // of the layout when `finalAlpha_` was found
  mutable float finalAlpha_ = 1;
};

}  // namespace engine
