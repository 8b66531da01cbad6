// The scroll view of offset lists, and the component by which their items drag it.
#pragma once

#include <optional>
#include <vector>

#include "core/Function.h"
#include "engine/math/Shapes.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {

class GridBaseOnOffset;

// Turns touches into moves of the GridBaseOnOffset on its object: a press stops the glide, a drag changes the offset,
// and the release lets the list glide. Scroll bars and drag amounts act on the panel's clip instead.
class ScrollViewBaseOnOffset : public engine::Component {
 public:
  using Movement = engine::ScrollView::Movement;
  using DragEffect = engine::ScrollView::DragEffect;
  using ShowCondition = engine::ScrollView::ShowBars;

  static const std::vector<Ref<ScrollViewBaseOnOffset>>& list();  // the enabled ones

  // The events that items forward
  void Press(bool pressed);
  void Drag();
  void Scroll(float delta);  // only stops the glide

  void Release();
  void DisableSpring();
  virtual void MoveRelative(Vec3 relative);
  virtual void MoveAbsolute(Vec3 absolute);  // in world space
  void checkOffset(bool instant);            // brings the list back into its range
  // Returns false if the content is inside the panel already.
  bool RestrictWithinBounds(bool instant, bool horizontal = true, bool vertical = true);

  virtual void SetDragAmount(float x, float y, bool updateScrollbars);  // 0..1 from the top left
  void ResetPosition();
  void UpdatePosition();  // follows the scroll bars
  void OnScrollBar();
  virtual void UpdateScrollbars(bool recalculateBounds);
  // `contentMin` and `contentMax` are the lengths of content hidden before and after the view.
  void UpdateScrollbars(Ref<engine::ProgressBar> bar, float contentMin, float contentMax, float contentSize,
                        float viewSize, bool inverted);

  Ref<engine::Panel> panel() const;
  bool isDragging() const { return pressed_ && dragStarted_; }
  virtual const engine::Bounds& bounds() const;  // of the content; kept until a press or a recalculation
  bool canMoveHorizontally() const { return CanMoveAlong(0); }
  bool canMoveVertically() const { return CanMoveAlong(1); }
  virtual bool shouldMoveHorizontally() const { return ExceedsPanel(0); }
  virtual bool shouldMoveVertically() const { return ExceedsPanel(1); }
  virtual bool shouldMove() const;
  Vec3 currentMomentum() const { return momentum_; }
  void SetCurrentMomentum(Vec3 momentum);

  Ref<GridBaseOnOffset> grid;  // found when the view starts
  Movement movement = Movement::Horizontal;
  Vec2 customMovement{1, 0};
  DragEffect dragEffect = DragEffect::MomentumAndSpring;
  bool restrictWithinPanel = true;  // cleared when the view starts
  bool disableDragIfFits = false;
  bool smoothDragStart = true;   // does not jump by the pixels that it took to become a drag
  bool iOSDragEmulation = true;  // halves drags while the content is outside the panel
  float scrollWheelFactor = 0.25f;
  float momentumAmount = 35;
  Ref<engine::ProgressBar> horizontalScrollBar, verticalScrollBar;
  ShowCondition showScrollBars = ShowCondition::OnlyIfNeeded;
  engine::Side contentPivot = engine::Side::TopLeft;
  Function onDragFinished;

  // Older forms of `movement` and `contentPivot`. They apply unless they are zero.
  Vec3 scale{};
  Vec2 relativePositionOnReset{};

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ScrollViewBaseOnOffset>& type);

 private:
  static constexpr int kNoTouch = -10;

  void ConvertOldSettings();
  void BeginPress();
  void EndPress();
  std::optional<Vec3> TakeDragStep();
  Vec3 AlongAllowedAxes(Vec3 step) const;
  Vec3 WayIntoPanel() const;
  bool RestrictsContent() const;
  bool CanMoveAlong(int axis) const;
  bool ExceedsPanel(int axis) const;
  Vec2 Softness() const;
  void UpdateScrollbar(Ref<engine::ProgressBar> bar, int axis);

  mutable std::optional<engine::Bounds> bounds_;
  engine::Plane plane_{};  // of the drag, fixed at the press
  Vec3 lastPos_{};
  Vec3 momentum_{};
  Vec2 dragStartOffset_{};
  float scroll_ = 0;
  int dragID_ = kNoTouch;
  bool pressed_ = false;
  bool dragStarted_ = false;
  bool shouldMove_ = false;
  bool ignoreCallbacks_ = false;  // while the view itself writes the scroll bars
};

// On an item of an offset list: forwards presses, drags and the wheel to its scroll view.
class UIDragScrollViewBaseOnOffset : public engine::Component, public engine::UiHandler {
 public:
  Ref<ScrollViewBaseOnOffset> scrollView;      // by default the nearest one above it
  Ref<ScrollViewBaseOnOffset> draggablePanel;  // an older name for it

  void OnPress(bool pressed) override;
  void OnDrag(Vec2 pixels) override;
  void OnScroll(float delta) override;
  void OnEnable() override;
  void Start() override;
  static void Describe(engine::TypeInfo<UIDragScrollViewBaseOnOffset>& type);

 private:
  void FindScrollView();

  Ref<ScrollViewBaseOnOffset> scroll_;  // the one used last
  bool autoFind_ = false;
  bool started_ = false;
};

// Computes the gap that spreads `Num` items evenly across the panel on its object. It places nothing.
class ChangeScrollViewDrag : public engine::Component {
 public:
  enum class state { h, v };

  void GetSize();  // only across the width
  template <class T>
  void SetPostion(const std::vector<T>& list) {
    if (list.size() > 1 && std::ssize(list) < Num) GetSize();
  }

  int Num = 2;
  state m_state = state::h;
  Ref<SceneObject> item;
  float max_value = 0, item_value = 0, space_between = 0;

  static void Describe(engine::TypeInfo<ChangeScrollViewDrag>& type);
};

}  // namespace Tolvane
