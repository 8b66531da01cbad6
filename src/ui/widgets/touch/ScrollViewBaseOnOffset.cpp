#include "ui/widgets/touch/ScrollViewBaseOnOffset.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/core/Services.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Widget.h"
#include "ui/widgets/touch/GridBaseOnOffset.h"

namespace Tolvane {
namespace {

using engine::RoundEven;
using engine::UiEvents;

constexpr float kSlack = 1;  // units by which the content may leave the panel unnoticed
constexpr float kSpringStrength = 13;
constexpr float kMomentumBlend = 0.67f;
constexpr float kMomentumScale = 0.01f;
constexpr float kNegligible = 0.001f;

struct EnabledViews {
  std::vector<Ref<ScrollViewBaseOnOffset>> list;
};

float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

Vec3 RoundedXY(Vec3 point) { return {RoundEven(point.x), RoundEven(point.y), point.z}; }

engine::Side NearestSide(Vec2 share) {
  using enum engine::Side;
  constexpr engine::Side kSides[] = {BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center};
  return std::ranges::min(kSides, {},
                          [share](engine::Side side) { return glm::distance(engine::ShareOf(side), share); });
}

// The drag amount at which the content is aligned to this side.
Vec2 DragAmountOf(engine::Side side) {
  const Vec2 share = engine::ShareOf(side);
  return {share.x, 1 - share.y};
}

}  // namespace

const std::vector<Ref<ScrollViewBaseOnOffset>>& ScrollViewBaseOnOffset::list() {
  return engine::Services::Get<EnabledViews>().list;
}

void ScrollViewBaseOnOffset::Press(bool pressed) {
  if (smoothDragStart && pressed) {
    dragStarted_ = false;
    dragStartOffset_ = {};
  }
  if (!ActiveAndEnabled()) return;
  if (!pressed && dragID_ == UiEvents::Touch().id) dragID_ = kNoTouch;
  bounds_.reset();
  shouldMove_ = shouldMove();
  if (!shouldMove_) return;
  pressed_ = pressed;
  if (pressed)
    BeginPress();
  else
    EndPress();
}

void ScrollViewBaseOnOffset::BeginPress() {
  momentum_ = {};
  scroll_ = 0;
  DisableSpring();
  lastPos_ = UiEvents::LastHit();
  plane_ = {-Owner()->Forward(), lastPos_};
  // Whole units keep sprites and glyphs sharp.
  panel()->SetClipOffset(Vec2(RoundedXY(Vec3(panel()->ClipOffset(), 0))));
  Owner()->SetLocalPosition(RoundedXY(Owner()->LocalPosition()));
}

void ScrollViewBaseOnOffset::EndPress() {
  Release();
  if (RestrictsContent() && dragEffect == DragEffect::MomentumAndSpring)
    RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
  onDragFinished();
}

void ScrollViewBaseOnOffset::Drag() {
  if (!ActiveAndEnabled() || !shouldMove_) return;
  std::optional<Vec3> step = TakeDragStep();
  if (!step) return;
  momentum_ += *step * (momentumAmount * kMomentumScale * kMomentumBlend);

  const bool springs = dragEffect == DragEffect::MomentumAndSpring;
  if (iOSDragEmulation && springs && glm::length(WayIntoPanel()) > kSlack) {
    *step *= 0.5f;
    momentum_ *= 0.5f;
  }
  MoveAbsolute(*step);
  if (RestrictsContent() && !springs) RestrictWithinBounds(true, canMoveHorizontally(), canMoveVertically());
}

// Returns the finger's way since the last step, in world space, or nullopt if it has left the drag plane.
std::optional<Vec3> ScrollViewBaseOnOffset::TakeDragStep() {
  engine::UiTouch& touch = UiEvents::Touch();
  if (dragID_ == kNoTouch) dragID_ = touch.id;
  touch.clickRule = engine::ClickRule::IfStill;
  if (!std::exchange(dragStarted_, true) && smoothDragStart) dragStartOffset_ = touch.total;

  const Ref<engine::Camera> camera = UiEvents::View();
  if (!camera) return std::nullopt;
  const engine::Ray ray = camera->ScreenToRay(smoothDragStart ? touch.position - dragStartOffset_ : touch.position);
  const std::optional<float> reach = engine::Hit(ray, plane_);
  if (!reach) return std::nullopt;
  const Vec3 point = ray.origin + ray.direction * *reach;
  return AlongAllowedAxes(point - std::exchange(lastPos_, point));
}

Vec3 ScrollViewBaseOnOffset::AlongAllowedAxes(Vec3 step) const {
  const Vec2 weights = movement == Movement::Custom ? customMovement : Vec2(canMoveHorizontally(), canMoveVertically());
  const Quat rotation = Owner()->Rotation();
  return rotation * (glm::inverse(rotation) * step * Vec3(weights, 0));
}

void ScrollViewBaseOnOffset::Scroll(float delta) {
  if (!ActiveAndEnabled() || scrollWheelFactor == 0) return;
  DisableSpring();
  shouldMove_ = shouldMove();
  if ((scroll_ < 0) != (delta < 0)) scroll_ = 0;
  scroll_ += delta * scrollWheelFactor;
}

void ScrollViewBaseOnOffset::Release() {
  if (grid) grid->SetFree(true);
}

void ScrollViewBaseOnOffset::DisableSpring() {
  if (grid) grid->SetFree(false);
}

void ScrollViewBaseOnOffset::MoveRelative(Vec3 relative) {
  if (grid) grid->move(relative);
}

void ScrollViewBaseOnOffset::MoveAbsolute(Vec3 absolute) {
  // As a direction: the difference of two points would lose the step's digits this far from the world's origin.
  const Vec3 local = glm::inverse(Owner()->Rotation()) * absolute;
  const Vec3 unit = Owner()->WorldScale();
  if (unit.x != 0 && unit.y != 0)
    MoveRelative({local.x / unit.x, local.y / unit.y, unit.z != 0 ? local.z / unit.z : 0});
}

void ScrollViewBaseOnOffset::checkOffset(bool instant) {
  if (grid && instant)
    grid->SetOffset(grid->offset() + grid->checkOffset());
  else
    Release();
}

bool ScrollViewBaseOnOffset::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
  const Vec3 way = WayIntoPanel() * Vec3(horizontal, vertical, 1);
  if (glm::length(way) <= kSlack) return false;
  if (instant || dragEffect != DragEffect::MomentumAndSpring) {
    MoveRelative(way);
    momentum_ = {};
    scroll_ = 0;
  } else {
    engine::PanelSpring::Begin(Owner(), RoundedXY(Owner()->LocalPosition() + way), kSpringStrength);
  }
  return true;
}

Vec3 ScrollViewBaseOnOffset::WayIntoPanel() const {
  return panel()->ConstrainOffset(Vec2(bounds().min), Vec2(bounds().max));
}

bool ScrollViewBaseOnOffset::RestrictsContent() const {
  return restrictWithinPanel && panel()->ClipMode() != engine::Clipping::None;
}

void ScrollViewBaseOnOffset::SetDragAmount(float x, float y, bool updateScrollbars) {
  DisableSpring();
  const engine::Bounds& content = bounds();
  if (content.min.x == content.max.x || content.min.y == content.max.y) return;

  const engine::Vec4 region = panel()->FinalRegion();
  const Vec2 half = Vec2(region.z, region.w) * 0.5f - Softness();
  Vec2 centre(region);
  if (canMoveHorizontally()) centre.x = glm::mix(content.min.x + half.x, content.max.x - half.x, Clamp01(x));
  if (canMoveVertically()) centre.y = glm::mix(content.max.y - half.y, content.min.y + half.y, Clamp01(y));
  if (!updateScrollbars) Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(Vec2(region) - centre, 0));
  panel()->SetClipOffset(centre - Vec2(panel()->BaseRegion()));
  if (updateScrollbars) UpdateScrollbars(dragID_ == kNoTouch);
}

void ScrollViewBaseOnOffset::ResetPosition() {
  if (!Owner()->ActiveInHierarchy()) return;
  bounds_.reset();
  const Vec2 amount = DragAmountOf(contentPivot);
  SetDragAmount(amount.x, amount.y, false);
  SetDragAmount(amount.x, amount.y, true);
}

void ScrollViewBaseOnOffset::UpdatePosition() {
  if (ignoreCallbacks_ || (!horizontalScrollBar && !verticalScrollBar)) return;
  ignoreCallbacks_ = true;
  bounds_.reset();
  const Vec2 amount = DragAmountOf(contentPivot);
  SetDragAmount(horizontalScrollBar ? horizontalScrollBar->Value() : amount.x,
                verticalScrollBar ? verticalScrollBar->Value() : amount.y, false);
  UpdateScrollbars(true);
  ignoreCallbacks_ = false;
}

void ScrollViewBaseOnOffset::OnScrollBar() {
  if (std::exchange(ignoreCallbacks_, true)) return;
  SetDragAmount(horizontalScrollBar ? horizontalScrollBar->Value() : 0,
                verticalScrollBar ? verticalScrollBar->Value() : 0, false);
  ignoreCallbacks_ = false;
}

void ScrollViewBaseOnOffset::UpdateScrollbars(bool recalculateBounds) {
  if (recalculateBounds) bounds_.reset();
  if (!horizontalScrollBar && !verticalScrollBar) return;
  if (recalculateBounds) shouldMove_ = shouldMove();
  UpdateScrollbar(horizontalScrollBar, 0);
  UpdateScrollbar(verticalScrollBar, 1);
}

void ScrollViewBaseOnOffset::UpdateScrollbar(Ref<engine::ProgressBar> bar, int axis) {
  const float min = bounds().min[axis];
  const float max = bounds().max[axis];
  if (min >= max) return;
  const engine::Vec4 region = panel()->FinalRegion();
  const float half = RoundEven(region[axis + 2]) / 2 - Softness()[axis];
  UpdateScrollbars(bar, region[axis] - half - min, max - (region[axis] + half), max - min, 2 * half, axis == 1);
}

void ScrollViewBaseOnOffset::UpdateScrollbars(Ref<engine::ProgressBar> bar, float contentMin, float contentMax,
                                              float contentSize, float viewSize, bool inverted) {
  if (!bar) return;
  // Content that fits has free room at its ends instead of hidden parts.
  const bool fits = contentSize <= viewSize;
  const auto shareOf = [contentSize](float length) { return contentSize > 0 ? Clamp01(length / contentSize) : 0; };
  const float before = shareOf(fits ? -contentMin : contentMin);
  const float after = shareOf(fits ? -contentMax : contentMax);
  const float value = before + after > kNegligible ? before / (before + after) : 1;

  const bool wasIgnoring = std::exchange(ignoreCallbacks_, true);
  bar->SetValue(inverted ? 1 - value : value);
  if (const auto scrollBar = bar.As<engine::ScrollBar>())
    scrollBar->SetBarSize(1 - (fits ? shareOf(before) + shareOf(after) : before + after));
  ignoreCallbacks_ = wasIgnoring;
}

Ref<engine::Panel> ScrollViewBaseOnOffset::panel() const { return Owner()->Get<engine::Panel>(); }

const engine::Bounds& ScrollViewBaseOnOffset::bounds() const {
  if (!bounds_) bounds_ = engine::Widget::Around(Owner(), Owner());
  return *bounds_;
}

bool ScrollViewBaseOnOffset::CanMoveAlong(int axis) const {
  if (movement == Movement::Custom) return customMovement[axis] != 0;
  return movement == Movement::Unrestricted || movement == (axis == 0 ? Movement::Horizontal : Movement::Vertical);
}

bool ScrollViewBaseOnOffset::ExceedsPanel(int axis) const {
  return RoundEven(bounds().Size()[axis] + 2 * Softness()[axis] - panel()->FinalRegion()[axis + 2]) > 0;
}

bool ScrollViewBaseOnOffset::shouldMove() const {
  if (!disableDragIfFits) return true;
  const engine::Vec4 region = panel()->FinalRegion();
  const Vec2 screen(engine::Screen::Width(), engine::Screen::Height());
  const auto sticksOut = [&](int axis) {
    const float half = panel()->BaseRegion()[axis + 2] == 0 ? screen[axis] : region[axis + 2] / 2;
    return CanMoveAlong(axis) && (bounds().min[axis] < region[axis] - half || bounds().max[axis] > region[axis] + half);
  };
  return sticksOut(0) || sticksOut(1);
}

Vec2 ScrollViewBaseOnOffset::Softness() const {
  return panel()->ClipMode() == engine::Clipping::Soft ? panel()->Softness() : Vec2();
}

void ScrollViewBaseOnOffset::SetCurrentMomentum(Vec3 momentum) {
  momentum_ = momentum;
  shouldMove_ = true;
}

void ScrollViewBaseOnOffset::Awake() {
  if (panel()->ClipMode() == engine::Clipping::None) panel()->SetClipMode(engine::Clipping::ConstrainOnly);
  ConvertOldSettings();
}

void ScrollViewBaseOnOffset::ConvertOldSettings() {
  if (movement != Movement::Custom && glm::dot(scale, scale) > kNegligible) {
    const Vec2 axes(std::exchange(scale, {}));
    movement = Movement::Custom;
    if (axes == Vec2(1, 0)) movement = Movement::Horizontal;
    if (axes == Vec2(0, 1)) movement = Movement::Vertical;
    if (axes == Vec2(1, 1)) movement = Movement::Unrestricted;
    if (movement == Movement::Custom) customMovement = axes;
  }
  if (contentPivot == engine::Side::TopLeft && relativePositionOnReset != Vec2()) {
    const Vec2 amount = std::exchange(relativePositionOnReset, {});
    contentPivot = NearestSide({amount.x, 1 - amount.y});
  }
}

void ScrollViewBaseOnOffset::OnEnable() { engine::Services::Get<EnabledViews>().list.push_back(this); }

void ScrollViewBaseOnOffset::OnDisable() {
  std::erase_if(engine::Services::Get<EnabledViews>().list, [this](const auto& view) { return !view || view == this; });
}

void ScrollViewBaseOnOffset::Start() {
  const auto connect = [this](const Ref<engine::ProgressBar>& bar, bool needed) {
    bar->onChange.Add({this, &ScrollViewBaseOnOffset::OnScrollBar});
    bar->SetAlpha(showScrollBars == ShowCondition::Always || needed ? 1 : 0);
  };
  if (horizontalScrollBar) connect(horizontalScrollBar, shouldMoveHorizontally());
  if (verticalScrollBar) connect(verticalScrollBar, shouldMoveVertically());
  grid = Owner()->Get<GridBaseOnOffset>();
  if (!grid) engine::Log::Error("{}: an offset scroll view needs a GridBaseOnOffset", Owner()->Path());
  restrictWithinPanel = false;  // the grid keeps its own range
}

void ScrollViewBaseOnOffset::Describe(engine::TypeInfo<ScrollViewBaseOnOffset>& type) {
  type.Require<engine::Panel>();
  FIELDS(movement, customMovement, dragEffect, restrictWithinPanel, disableDragIfFits, smoothDragStart,
         iOSDragEmulation, scrollWheelFactor, momentumAmount, contentPivot);
  OPTIONALS(horizontalScrollBar, verticalScrollBar);
  FIELDS(showScrollBars, scale, relativePositionOnReset);
  METHODS(ResetPosition, UpdatePosition);
}

void UIDragScrollViewBaseOnOffset::OnPress(bool pressed) {
  if (autoFind_ && scroll_ != scrollView) {  // code has chosen another view since
    scroll_ = scrollView;
    autoFind_ = false;
  }
  if (!scrollView || !ActiveAndEnabled()) return;
  scrollView->Press(pressed);
  if (!pressed && autoFind_) scroll_ = scrollView = Owner()->GetInParents<ScrollViewBaseOnOffset>();
}

void UIDragScrollViewBaseOnOffset::OnDrag(Vec2) {
  if (scrollView && Owner()->ActiveInHierarchy()) scrollView->Drag();
}

void UIDragScrollViewBaseOnOffset::OnScroll(float delta) {
  if (scrollView && Owner()->ActiveInHierarchy()) scrollView->Scroll(delta);
}

void UIDragScrollViewBaseOnOffset::OnEnable() {
  if (!scrollView) scrollView = std::exchange(draggablePanel, nullptr);
  if (started_ && (autoFind_ || !scroll_)) FindScrollView();
}

void UIDragScrollViewBaseOnOffset::Start() {
  started_ = true;
  FindScrollView();
}

void UIDragScrollViewBaseOnOffset::FindScrollView() {
  const Ref<ScrollViewBaseOnOffset> above = Owner()->GetInParents<ScrollViewBaseOnOffset>();
  if (!scrollView) scrollView = above;
  if (scrollView == above) autoFind_ = true;
  scroll_ = scrollView;
}

void UIDragScrollViewBaseOnOffset::Describe(engine::TypeInfo<UIDragScrollViewBaseOnOffset>& type) {
  OPTIONALS(scrollView, draggablePanel);
}

void ChangeScrollViewDrag::GetSize() {
  if (m_state != state::h) return;
  max_value = Owner()->Get<engine::Panel>()->BaseRegion().z;
  item_value = item->Get<engine::Widget>()->Width();
  space_between = Num > 1 ? (max_value - item_value * Num) / (Num - 1) : 0;
}

void ChangeScrollViewDrag::Describe(engine::TypeInfo<ChangeScrollViewDrag>& type) {
  type.Require<engine::Panel>();
  FIELDS(Num, m_state, item);
}

}  // namespace Tolvane
