#include "engine/ui/ScrollView.h"

#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

constexpr float kSpringStrength = 13;
constexpr float kSlack = 1;               // units out of bounds that nobody minds
constexpr float kAstray = 20;             // units out of bounds that hide something
constexpr float kSlowing = 9.155f;        // a second: the speed falls to a third in 0.12 s
constexpr float kSampling = 0.06f;        // seconds over which a finger's speed is averaged
constexpr float kMomentumScale = 0.045f;  // of the finger's speed for each point of `momentumAmount`
constexpr float kWheelUnits = 400;        // for one notch at a factor of 1
constexpr float kStandstill = 5;          // units a second
constexpr float kBlur = 200;              // units a second: nobody aims at what runs faster
constexpr float kFadeSpeed = 6;           // of the bars, a second

}  // namespace

Bounds ScrollView::ContentBounds() const {
  contentKnown_ = false;
  return Content();
}

const Bounds& ScrollView::Content() const {
  if (!std::exchange(contentKnown_, true)) content_ = Widget::Around(Owner(), Owner());
  return content_;
}

bool ScrollView::CanMoveHorizontally() const {
  return movement == Horizontal || movement == Unrestricted || (movement == Custom && customMovement.x != 0);
}

bool ScrollView::CanMoveVertically() const {
  return movement == Vertical || movement == Unrestricted || (movement == Custom && customMovement.y != 0);
}

bool ScrollView::HasMore(int axis) const {
  return panel_ && (axis == 0 ? CanMoveHorizontally() : CanMoveVertically()) &&
         Content().Size()[axis] > panel_->LocalArea().Size()[axis] + kSlack;
}

void ScrollView::ResetPosition() {
  Vec2 share = ShareOf(contentPivot);
  SetDragAmount(share.x, 1 - share.y, true);
}

void ScrollView::ScrollTo(Ref<SceneObject> item) {
  ResetPosition();
  if (!item || !HasMore()) return;
  Vec2 way = panel_->LocalArea().Center() - Vec2(Widget::Around(item, Owner()).Center());
  MoveRelative(Vec3(Allowed(way), 0));
  RestrictWithinBounds(true);
}

void ScrollView::UpdatePosition() {
  if (settingBars_ || (!horizontalBar && !verticalBar)) return;
  Vec2 share = ShareOf(contentPivot);
  SetDragAmount(horizontalBar ? horizontalBar->Value() : share.x, verticalBar ? verticalBar->Value() : 1 - share.y,
                true);
}

void ScrollView::BarMoved() {
  if (!settingBars_)
    SetDragAmount(horizontalBar ? horizontalBar->Value() : 0, verticalBar ? verticalBar->Value() : 0, false);
}

void ScrollView::SetDragAmount(float x, float y, bool updateBars) {
  DisableSpring();
  velocity_ = {};
  Bounds content = ContentBounds();
  if (!panel_ || content.min.x == content.max.x || content.min.y == content.max.y) return;

  // Where the middle of the view is to be: from where its edge lies on the content's at 0, to the other end at 1.
  Vec4 region = panel_->FinalRegion();
  Vec2 half = Vec2(region.z, region.w) * 0.5f;
  if (panel_->ClipMode() == Clipping::Soft) half -= panel_->Softness();
  const Vec2 pivot = ShareOf(contentPivot);
  if (content.Size().x <= 2 * half.x) x = pivot.x;
  if (content.Size().y <= 2 * half.y) y = 1 - pivot.y;
  Vec2 middle(glm::mix(content.min.x + half.x, content.max.x - half.x, x),
              glm::mix(content.max.y - half.y, content.min.y + half.y, y));
  Vec2 way = Vec2(region) - middle;
  if (!CanMoveHorizontally()) way.x = 0;
  if (!CanMoveVertically()) way.y = 0;
  Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(way, 0));
  panel_->SetClipOffset(panel_->ClipOffset() - way);
  if (x == pivot.x && y == 1 - pivot.y) begin_ = panel_->ClipOffset();
  if (updateBars) UpdateBars(!dragging_);
}

void ScrollView::UpdateBars(bool recalculate) {
  if (recalculate) contentKnown_ = false;
  if (!panel_ || (!horizontalBar && !verticalBar)) return;
  const Bounds& content = Content();
  Box2 view = panel_->LocalArea();
  if (panel_->ClipMode() == Clipping::Soft) {
    view.min += panel_->Softness();
    view.max -= panel_->Softness();
  }
  Vec2 size = view.Size();
  SetBar(horizontalBar, view.min.x - content.min.x, content.max.x - view.max.x, content.Size().x, size.x, false);
  SetBar(verticalBar, view.min.y - content.min.y, content.max.y - view.max.y, content.Size().y, size.y, true);
}

void ScrollView::SetBar(Ref<ProgressBar> bar, float hiddenMin, float hiddenMax, float content, float view,
                        bool inverted) {
  if (!bar || content <= 0) return;
  float before = std::clamp(hiddenMin / content, 0.0f, 1.0f), behind = std::clamp(hiddenMax / content, 0.0f, 1.0f);
  float hidden = content > view ? before + behind : 0;
  float value = hidden > 0.001f ? before / hidden : inverted ? 1 : 0;
  bool outer = std::exchange(settingBars_, true);
  if (Ref<ScrollBar> scrollBar = bar.As<ScrollBar>()) scrollBar->SetBarSize(1 - std::min(hidden, 1.0f));
  bar->SetValue(inverted ? 1 - value : value);  // last, since it notifies
  settingBars_ = outer;
}

void ScrollView::MoveRelative(Vec3 units) {
  Owner()->SetLocalPosition(Owner()->LocalPosition() + units);
  if (panel_) panel_->SetClipOffset(panel_->ClipOffset() - Vec2(units));
  UpdateBars(false);
}

bool ScrollView::RestrictWithinBounds(bool now) {
  contentKnown_ = false;
  if (now) DisableSpring();  // it would carry the content on to where it used to end
  return GoBack(now);
}

Vec3 ScrollView::WayBack() const {
  if (!panel_) return {};
  const Bounds& content = Content();
  Vec3 way = panel_->ConstrainOffset(Vec2(content.min), Vec2(content.max));
  if (!CanMoveHorizontally()) way.x = 0;
  if (!CanMoveVertically()) way.y = 0;
  if (glm::distance(panel_->ClipOffset(), begin_) > kSlack) return way;
  // What juts out where the content begins, as a chosen cell's glow does, is no reason to move it.
  const Vec2 outwards = ShareOf(contentPivot) * 2.0f - 1.0f;
  if (way.x * outwards.x < 0) way.x = 0;
  if (way.y * outwards.y < 0) way.y = 0;
  return way;
}

bool ScrollView::GoBack(bool now) {
  Vec3 way = WayBack();
  if (glm::length(way) <= kSlack) return false;
  velocity_ = {};
  if (now || dragEffect != MomentumAndSpring) {
    MoveRelative(way);
  } else {
    Vec3 place = Owner()->LocalPosition() + way;
    PanelSpring::Begin(Owner(), {std::nearbyint(place.x), std::nearbyint(place.y), place.z}, kSpringStrength);
    returns_ = true;
  }
  return true;
}

void ScrollView::DisableSpring() {
  if (Ref<PanelSpring> spring = Owner()->Get<PanelSpring>()) spring->SetEnabled(false);
}

bool ScrollView::IsSprung() const {
  Ref<PanelSpring> spring = Owner()->Get<PanelSpring>();
  return spring && spring->Enabled();
}

float ScrollView::Speed() const { return returns_ ? kSpringStrength * glm::length(WayBack()) : glm::length(velocity_); }

bool ScrollView::Press(bool down) {
  UiTouch& touch = UiEvents::Touch();
  if (!down) {
    if (touch.id == finger_) Release();
    return touch.id == finger_;
  }
  contentKnown_ = false;
  if (pressed_ || !ActiveAndEnabled() || !panel_ || !MayDrag()) return false;
  if (Speed() > kBlur) touch.clickRule = ClickRule::Never;  // the finger only stops it
  pressed_ = true;
  finger_ = touch.id;
  way_ = velocity_ = startOffset_ = {};
  DisableSpring();
  // Whole units keep pictures and letters sharp.
  Vec3 place = Owner()->LocalPosition();
  Owner()->SetLocalPosition({std::nearbyint(place.x), std::nearbyint(place.y), place.z});
  panel_->SetClipOffset({std::nearbyint(panel_->ClipOffset().x), std::nearbyint(panel_->ClipOffset().y)});
  Ref<SceneObject> space = Owner()->Parent() ? Owner()->Parent() : Owner();
  lastPoint_ = TouchedPoint(*space, touch.position).value_or(Vec2());
  return true;
}

// Also content that was longer, and has stayed where it was scrolled to.
bool ScrollView::MayDrag() const { return !disableDragIfFits || HasMore() || glm::length(WayBack()) > kAstray; }

void ScrollView::Drag() {
  UiTouch& touch = UiEvents::Touch();
  if (!pressed_ || touch.id != finger_ || !ActiveAndEnabled()) return;
  touch.clickRule = ClickRule::IfStill;
  if (!std::exchange(dragging_, true) && smoothDragStart) startOffset_ = touch.total;

  Ref<SceneObject> space = Owner()->Parent() ? Owner()->Parent() : Owner();
  std::optional<Vec2> point = TouchedPoint(*space, touch.position - startOffset_);
  if (!point) return;
  Vec2 way = Allowed(*point - std::exchange(lastPoint_, *point));
  if (way == Vec2(0)) return;

  if (dragEffect == MomentumAndSpring && glm::length(WayBack()) > kSlack) way *= 0.5f;
  way_ += way;
  MoveRelative(Vec3(way, 0));
  if (restrictWithinPanel && dragEffect != MomentumAndSpring) GoBack(true);
}

Vec2 ScrollView::Allowed(Vec2 way) const {
  if (movement == Custom) return way * customMovement;
  return {CanMoveHorizontally() ? way.x : 0, CanMoveVertically() ? way.y : 0};
}

void ScrollView::Release() {
  if (!std::exchange(pressed_, false)) return;
  dragging_ = false;
  velocity_ *= dragEffect == None ? 0 : momentumAmount * kMomentumScale;
  if (restrictWithinPanel && dragEffect == MomentumAndSpring) RestrictWithinBounds(false);
  OnDragFinished.CallGuarded();
}

void ScrollView::Scroll(float delta) {
  if (!ActiveAndEnabled() || !panel_ || scrollWheelFactor == 0) return;
  contentKnown_ = false;
  if (!MayDrag()) return;
  DisableSpring();
  // Upwards shows what is before: content goes down, or to the right.
  float speed = delta * scrollWheelFactor * kWheelUnits * kSlowing;
  Vec2 push = CanMoveVertically() ? Vec2(0, -speed) : Vec2(speed, 0);
  if (glm::dot(push, velocity_) < 0) velocity_ = {};
  velocity_ += push;
}

void ScrollView::LateUpdate() {
  float seconds = Time::UnscaledDelta();
  if (seconds <= 0) return;
  returns_ = returns_ && IsSprung();
  if (pressed_) {
    velocity_ = glm::mix(velocity_, way_ / seconds, 1 - std::exp(-seconds / kSampling));
    way_ = {};
  } else if (velocity_ != Vec2(0)) {
    RunOn(seconds);
  }
  UpdateBars(false);  // the layout may have given the view or its content another size
  FadeBars(seconds);
}

void ScrollView::RunOn(float seconds) {
  if (IsSprung()) {
    velocity_ = {};
    return;
  }
  float rest = std::exp(-kSlowing * seconds);
  MoveRelative(Vec3(velocity_ * ((1 - rest) / kSlowing), 0));
  velocity_ *= rest;
  if (restrictWithinPanel) GoBack(false);
  if (glm::length(velocity_) >= kStandstill) return;
  velocity_ = {};
  OnDragFinished.CallGuarded();
}

void ScrollView::FadeBars(float seconds) {
  if (showBars == Always) return;
  for (int axis = 0; axis < 2; ++axis) {
    const Ref<ProgressBar>& bar = axis == 0 ? horizontalBar : verticalBar;
    if (!bar) continue;
    bool shown = HasMore(axis) && (showBars == OnlyIfNeeded || dragging_ || velocity_ != Vec2(0));
    float alpha = bar->Alpha();
    if (shown ? alpha < 1 : alpha > 0)
      bar->SetAlpha(std::clamp(alpha + (shown ? kFadeSpeed : -kFadeSpeed) * seconds, 0.0f, 1.0f));
  }
}

void ScrollView::Awake() {
  panel_ = Owner()->GetOrAdd<Panel>();
  if (panel_->ClipMode() == Clipping::None) panel_->SetClipMode(Clipping::ConstrainOnly);
}

void ScrollView::Start() {
  for (const Ref<ProgressBar>& bar : {horizontalBar, verticalBar}) {
    if (!bar) continue;
    bar->onChange.Add({this, &ScrollView::BarMoved});
    if (showBars != Always) bar->SetAlpha(0);
  }
  UpdateBars(true);
}

void ScrollView::OnDisable() {
  pressed_ = dragging_ = false;
  velocity_ = {};
}

void ScrollView::Describe(TypeInfo<ScrollView>& type) {
  type.Require<Panel>();
  FIELDS(movement, customMovement, dragEffect, restrictWithinPanel, disableDragIfFits, smoothDragStart,
         scrollWheelFactor, momentumAmount, showBars, contentPivot, horizontalBar, verticalBar);
  type.Property("isDragging", &ScrollView::IsDragging, nullptr);
  METHODS(ResetPosition, ScrollTo, UpdatePosition, SetDragAmount, UpdateBars, RestrictWithinBounds, DisableSpring);
}

}  // namespace engine
