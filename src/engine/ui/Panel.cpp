#include "engine/ui/Panel.h"

#include "engine/math/Shapes.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Places.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

constexpr float kConstrainStrength = 13;
constexpr float kArrived = 0.1f;  // units

// How far a length must move to lie within low and high, or to cover them when it is longer.
float Shift(float min, float max, float low, float high) {
  bool covers = max - min > high - low;
  if (covers ? min > low : min < low) return low - min;
  if (covers ? max < high : max > high) return high - max;
  return 0;
}

}  // namespace

Panel::Panel() : content_(std::make_unique<PanelContent>()) {}
Panel::~Panel() = default;

Ref<Panel> Panel::Of(Ref<SceneObject> object) {
  if (!object) return {};
  if (Ref<Panel> panel = object->GetInParents<Panel>()) return panel;
  while (Ref<SceneObject> parent = object->Parent()) object = parent;
  return object->Add<Panel>();
}

void Panel::SetDepth(int value) {
  depth_ = value;
  UiLayout::Instance().PanelsChanged();
}

int Panel::FinalDepth() const {
  if (depth_ != 0) return depth_;
  Ref<SceneObject> parent = Owner()->Parent();
  Ref<Panel> around = parent ? parent->GetInParents<Panel>() : nullptr;
  return around ? around->FinalDepth() : 0;
}

void Panel::SetSortingOrder(int value) {
  sortingOrder_ = value;
  UiLayout::Instance().PanelsChanged();
}

int Panel::StartQueue() const { return content_->startQueue; }
int Panel::DrawCalls() const { return static_cast<int>(content_->drawing.calls.size()); }

Vec4 Panel::FinalRegion() const {
  if (clipMode_ != Clipping::None && baseRegion_.z != 0) {
    return {baseRegion_.x + clipOffset_.x, baseRegion_.y + clipOffset_.y, baseRegion_.z, baseRegion_.w};
  }
  Box2 screen = ScreenOf(*Owner());
  return {screen.Center(), screen.Size()};
}

Vec3 Panel::ConstrainOffset(Vec2 min, Vec2 max) const {
  Box2 area = LocalArea();
  Vec2 edge = clipMode_ == Clipping::Soft ? softness_ : Vec2(0);
  area.min += edge;
  area.max -= edge;
  return {Shift(min.x, max.x, area.min.x, area.max.x), Shift(min.y, max.y, area.min.y, area.max.y), 0};
}

bool Panel::Constrain(Ref<SceneObject> node, bool now) {
  if (!node) return false;
  Bounds bounds = Widget::Around(node, Owner());
  Vec3 offset = ConstrainOffset(Vec2(bounds.min), Vec2(bounds.max));
  if (offset == Vec3(0)) return false;
  Ref<SceneObject> parent = node->Parent();
  if (parent) offset = Vec3(SpaceMatrix(*Owner(), *parent) * Vec4(offset, 0));
  Vec3 place = node->LocalPosition() + offset;
  if (now)
    node->SetLocalPosition(place);
  else
    PanelSpring::Begin(node, place, kConstrainStrength);
  return true;
}

Box2 Panel::LocalArea() const {
  Vec4 region = FinalRegion();
  Vec2 center(region), half = Vec2(region.z, region.w) * 0.5f;
  return {center - half, center + half};
}

void Panel::SetLocalArea(const Box2& area) { baseRegion_ = Vec4(area.Center() - clipOffset_, area.Size()); }

void Panel::MarkChanged() {
  for (WidgetDrawing* each : content_->widgets) {
    if (each) each->changed = true;
  }
}

void Panel::OnEnable() {
  content_->panel = this;
  panel_ = this;
  UiLayout::Instance().Add(*content_);
  UiRect::OnEnable();
}

void Panel::OnDisable() {
  UiRect::OnDisable();
  UiLayout::Instance().Remove(*content_);
}

// Its widgets go to the next panel up, also when it was switched off and held them back.
void Panel::OnDestroy() {
  if (Owner()) UiLayout::Instance().tree.SubtreeMoved(*Owner());
}

void Panel::Describe(TypeInfo<Panel>& type) {
  type.Property("depth", &Panel::Depth, &Panel::SetDepth);
  type.Property("finalDepth", &Panel::FinalDepth, nullptr);
  type.Property("sortingOrder", &Panel::SortingOrder, &Panel::SetSortingOrder);
  type.Property("clipMode", &Panel::ClipMode, &Panel::SetClipMode);
  type.Property("baseRegion", &Panel::BaseRegion, &Panel::SetBaseRegion);
  type.Property("clipOffset", &Panel::ClipOffset, &Panel::SetClipOffset);
  type.Property("softness", &Panel::Softness, &Panel::SetSoftness);
  type.Property("startQueue", &Panel::StartQueue, nullptr).Property("drawCalls", &Panel::DrawCalls, nullptr);
  type.Property("finalRegion", &Panel::FinalRegion, nullptr);
  type.Property("width", &Panel::Width, nullptr).Property("height", &Panel::Height, nullptr);
  METHODS(Constrain);
  STATICS(Of);
}

Ref<PanelSpring> PanelSpring::Begin(Ref<SceneObject> panel, Vec3 to, float strength) {
  if (!panel) return {};
  Ref<PanelSpring> spring = panel->GetOrAdd<PanelSpring>();
  spring->target = to;
  spring->strength = strength;
  spring->SetEnabled(true);
  return spring;
}

void PanelSpring::Update() {
  SceneObject& object = *Owner();
  Vec3 before = object.LocalPosition();
  Vec3 after = Lerp(before, target, 1 - std::exp(-strength * Time::UnscaledDelta()));
  bool arrived = glm::distance(after, target) < kArrived;
  if (arrived) after = target;
  ve = after.y > before.y;
  object.SetLocalPosition(after);
  if (Ref<Panel> panel = object.Get<Panel>()) panel->SetClipOffset(panel->ClipOffset() - Vec2(after - before));
  if (Ref<ScrollView> view = object.Get<ScrollView>()) view->UpdateBars(false);
  if (!arrived) return;
  SetEnabled(false);
  OnFinished.CallGuarded();
}

void PanelSpring::Describe(TypeInfo<PanelSpring>& type) {
  FIELDS(target, strength, ve);
  STATICS(Begin);
}

}  // namespace engine
