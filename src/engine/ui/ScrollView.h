#pragma once

#include "engine/base/Signal.h"
#include "engine/math/Shapes.h"
#include "engine/ui/UiRect.h"

namespace engine {

class ProgressBar;

// Scrolls the content of the clipping panel on its object by drags, the wheel and bars. Items forward their events with
// a DragScrollView. A drag amount of 0, 0 is the top left, on the bars too.
class ScrollView : public Component {
 public:
  enum Movement { Horizontal, Vertical, Unrestricted, Custom } movement = Horizontal;
  Vec2 customMovement{1, 0};
  enum DragEffect { None, Momentum, MomentumAndSpring } dragEffect = MomentumAndSpring;
  bool restrictWithinPanel = true;
  bool disableDragIfFits = false;
  bool smoothDragStart = true;  // does not jump by the pixels that it took to become a drag
  float scrollWheelFactor = 0.25f;
  float momentumAmount = 35;  // how fast the content runs on after a drag
  enum ShowBars { Always, OnlyIfNeeded, WhenDragging } showBars = OnlyIfNeeded;
  Side contentPivot = Side::TopLeft;
  Ref<ProgressBar> horizontalBar, verticalBar;
  Signal<> OnDragFinished;  // A finger has let go, or what it or the wheel had set going has come to rest.

  bool IsDragging() const { return dragging_; }
  Bounds ContentBounds() const;  // in the panel's space, with the glow of a chosen cell
  bool CanMoveHorizontally() const;
  bool CanMoveVertically() const;

  void ResetPosition();                                           // lays the content's pivot corner on the panel's
  void ScrollTo(Ref<SceneObject> item);                           // as near to the middle as the content's ends allow
  void UpdatePosition();                                          // follows the bars
  virtual void SetDragAmount(float x, float y, bool updateBars);  // 0..1
  virtual void UpdateBars(bool recalculate);                      // recalculate: the content has changed
  virtual void MoveRelative(Vec3 units);
  bool RestrictWithinBounds(bool now);  // Moves or springs the content back; returns false if it is within bounds.
  void DisableSpring();
  // For overrides of `UpdateBars`: sets a bar from the lengths of the content hidden before and after the view, of the
  // whole content, and of the view.
  void SetBar(Ref<ProgressBar> bar, float hiddenMin, float hiddenMax, float content, float view, bool inverted);

  // The events that items forward.
  bool Press(bool down);  // returns whether the view follows the finger
  void Release();         // lets go of that finger
  void Drag();
  void Scroll(float delta);

  void Awake() override;
  void Start() override;
  void LateUpdate() override;
  void OnDisable() override;
  static void Describe(TypeInfo<ScrollView>& type);

 private:
  const Bounds& Content() const;  // as found when it last changed
  bool HasMore(int axis) const;   // than the view shows, where it can move
  bool HasMore() const { return HasMore(0) || HasMore(1); }
  bool IsSprung() const;
  float Speed() const;  // after a drag; units a second
  bool MayDrag() const;
  Vec2 Allowed(Vec2 way) const;
  Vec3 WayBack() const;  // into bounds, where it can move
  bool GoBack(bool now);
  void RunOn(float seconds);
  void FadeBars(float seconds);
  void BarMoved();

  Ref<Panel> panel_;
  mutable Bounds content_;
  mutable bool contentKnown_ = false;
  bool pressed_ = false, dragging_ = false, settingBars_ = false;
  bool returns_ = false;  // from beyond its end
  int finger_ = 0;        // that pressed it
  Vec2 begin_;            // the clip's offset where the content begins, though a chosen cell's glow may jut out there
  Vec2 startOffset_, lastPoint_;
  Vec2 way_, velocity_;  // of this frame's drags; units a second
};

}  // namespace engine
