#include "engine/ui/ProgressBar.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Places.h"
#include "engine/ui/Sprite.h"

namespace engine {
namespace {

Ref<ProgressBar> currentBar;

// The anchors of the two ends along an axis, or nulls unless both have a target.
std::pair<EdgeAnchor*, EdgeAnchor*> AnchoredEnds(Widget& widget, int axis) {
  EdgeAnchor& low = axis == 0 ? widget.leftAnchor : widget.bottomAnchor;
  EdgeAnchor& high = axis == 0 ? widget.rightAnchor : widget.topAnchor;
  if (!low.target || !high.target) return {};
  return {&low, &high};
}

}  // namespace

Ref<ProgressBar> ProgressBar::Current() { return currentBar; }

void ProgressBar::SetValue(float value) {
  value = Held(value);
  if (value == value_) return;
  value_ = value;
  Show();
  RunAs(currentBar, this, onChange);
}

float ProgressBar::Held(float value) const {
  value = value > 0 ? std::min(value, 1.0f) : 0;  // what is no number is 0 as well
  return steps_ > 1 ? std::round(value * (steps_ - 1)) / (steps_ - 1) : value;
}

void ProgressBar::TakeValue(float value) {
  if (awake_)
    SetValue(value);
  else
    value_ = value;
}

void ProgressBar::SetSteps(int value) {
  steps_ = value;
  if (awake_) SetValue(value_);
}

float ProgressBar::Alpha() const {
  if (Ref<UiRect> rect = Owner()->Get<UiRect>()) return rect->Alpha();
  return foreground ? foreground->Alpha() : thumb ? thumb->Alpha() : 1;
}

void ProgressBar::SetAlpha(float value) {
  if (Ref<UiRect> rect = Owner()->Get<UiRect>()) return rect->SetAlpha(value);
  if (foreground) foreground->SetAlpha(value);
  if (thumb) thumb->SetAlpha(value);
}

void ProgressBar::Show() {
  ShowPart(0, value_);
  ShowThumb(value_);
}

// The whole way is what the foreground is anchored to, or else what it covers in the template.
void ProgressBar::Measure() {
  if (foreground && Place() && AnchoredEnds(*foreground, 0).first) {
    track_ = AreaOf(*foreground->leftAnchor.target, *Place());
    return;
  }
  if (track_.Size() != Vec2(0)) return;
  Ref<Widget> whole = foreground ? foreground : Owner()->Get<Widget>();
  if (whole) track_ = Transformed(LocalMatrix(*whole->Owner()), whole->LocalArea());
}

Ref<SceneObject> ProgressBar::Place() const { return (foreground ? foreground->Owner() : Owner())->Parent(); }

bool ProgressBar::IsVertical() {
  Measure();
  Ref<BasicSprite> sprite = foreground.As<BasicSprite>();
  if (sprite && sprite->Kind() == FillKind::Filled) return sprite->Direction() == FillDirection::Vertical;
  return track_.Size().y > track_.Size().x;
}

void ProgressBar::ShowPart(float from, float to) {
  if (!foreground) return;
  int axis = IsVertical();
  Ref<BasicSprite> sprite = foreground.As<BasicSprite>();
  if (sprite && sprite->Kind() == FillKind::Filled) return sprite->SetFillAmount(to - from);

  if (auto [low, high] = AnchoredEnds(*foreground, axis); low) {
    low->relative = from;
    high->relative = to;
    return;
  }

  Box2 part = track_;
  part.min[axis] = track_.min[axis] + track_.Size()[axis] * from;
  part.max[axis] = track_.min[axis] + track_.Size()[axis] * to;
  SceneObject& object = *foreground->Owner();
  Vec2 scale = glm::max(Vec2(object.LocalScale()), Vec2(0.0001f));
  foreground->SetWidth(static_cast<int>(std::lround(part.Size().x / scale.x)));
  foreground->SetHeight(static_cast<int>(std::lround(part.Size().y / scale.y)));
  object.SetLocalPosition({part.At(ShareOf(foreground->Pivot())), object.LocalPosition().z});
}

void ProgressBar::ShowThumb(float share) {
  if (!thumb) return;
  Measure();
  Vec2 place = track_.Center();
  int axis = IsVertical();
  place[axis] = track_.min[axis] + track_.Size()[axis] * share;
  SceneObject& object = *thumb->Owner();
  Ref<SceneObject> space = Place(), parent = object.Parent();
  if (space && parent) place = Flat(SpaceMatrix(*space, *parent), place);
  object.SetLocalPosition({place, object.LocalPosition().z});
}

std::optional<float> ProgressBar::TouchedShare() {
  int axis = IsVertical();
  Ref<SceneObject> space = Place();
  float length = track_.Size()[axis];
  std::optional<Vec2> point = space && length > 0 ? TouchedPoint(*space, UiEvents::Touch().position) : std::nullopt;
  if (!point) return std::nullopt;
  return ((*point)[axis] - track_.min[axis]) / length;
}

void ProgressBar::Awake() { awake_ = true; }

void ProgressBar::Start() {
  value_ = Held(value_);
  Show();
}

void ProgressBar::Describe(TypeInfo<ProgressBar>& type) {
  type.Property("steps", &ProgressBar::Steps, &ProgressBar::SetSteps);
  type.Property("value", &ProgressBar::Value, &ProgressBar::TakeValue);
  type.Property("alpha", &ProgressBar::Alpha, &ProgressBar::SetAlpha);
  FIELDS(foreground, thumb, onChange);
  type.Field("track", &ProgressBar::track_);  // so that a copy does not measure what is already shortened
  type.Property("Current", &ProgressBar::Current, nullptr);
}

Ref<Slider> Slider::Current() { return currentBar.As<Slider>(); }

// The foreground and the thumb lie in front of the slider: touches on them mean it as well.
void Slider::Start() {
  ProgressBar::Start();
  for (const Ref<Widget>& part : {foreground, thumb}) {
    if (!part || part->Owner() == Owner() || !part->Owner()->Get<Collider>()) continue;
    Ref<EventListener> listener = EventListener::Get(part->Owner());
    listener->onPress += {this, [this](Ref<SceneObject>, bool down) { OnPress(down); }};
    listener->onDrag += {this, [this](Ref<SceneObject>, Vec2 pixels) { OnDrag(pixels); }};
  }
}

void Slider::OnPress(bool down) {
  if (down) FollowFinger();
}

void Slider::OnDrag(Vec2) { FollowFinger(); }

void Slider::FollowFinger() {
  if (!ActiveAndEnabled()) return;
  if (std::optional<float> share = TouchedShare()) SetValue(ValueAt(*share));
}

void Slider::Describe(TypeInfo<Slider>& type) { type.Property("Current", &Slider::Current, nullptr); }

Ref<ScrollBar> ScrollBar::Current() { return currentBar.As<ScrollBar>(); }

void ScrollBar::SetBarSize(float value) {
  value = value > 0 ? std::min(value, 1.0f) : 0;
  if (value == barSize_) return;
  barSize_ = value;
  Show();
}

void ScrollBar::Show() {
  float from = Value() * (1 - barSize_);
  if (IsVertical()) from = 1 - from - barSize_;
  ShowPart(from, from + barSize_);
  ShowThumb(from + barSize_ * 0.5f);
}

// The bar's middle goes to the finger.
float ScrollBar::ValueAt(float share) {
  if (barSize_ >= 1) return 0;
  float value = (share - barSize_ * 0.5f) / (1 - barSize_);
  return IsVertical() ? 1 - value : value;
}

void ScrollBar::Describe(TypeInfo<ScrollBar>& type) {
  type.Property("barSize", &ScrollBar::BarSize, &ScrollBar::SetBarSize);
  type.Property("Current", &ScrollBar::Current, nullptr);
}

}  // namespace engine
