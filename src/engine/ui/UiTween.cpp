#include "engine/ui/UiTween.h"

#include "engine/core/Services.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/UiTweens.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

constexpr float kTweenGrace = 1e-4f;  // sums of frames may fall this short of the end

Ref<UiTween> currentTween;

float Mix(float from, float to, float share) { return from + (to - from) * share; }
int Mix(int from, int to, float share) {
  return static_cast<int>(std::lround(Mix(static_cast<float>(from), static_cast<float>(to), share)));
}
Vec3 Mix(Vec3 from, Vec3 to, float share) { return from + (to - from) * share; }
Color Mix(Color from, Color to, float share) {
  return {Mix(from.r, to.r, share), Mix(from.g, to.g, share), Mix(from.b, to.b, share), Mix(from.a, to.a, share)};
}

}  // namespace

UiTweens& UiTweens::Instance() { return Services::Get<UiTweens>(); }

void UiTweens::Run() {
  std::erase(running, nullptr);
  for (size_t i = 0, count = running.size(); i < count; ++i) {  // new ones wait for the next frame
    Ref<UiTween> tween = running[i];
    if (tween) Guarded("tween", *tween, [&](Component&) { tween->Step(); });
  }
}

Ref<UiTween> UiTween::Current() { return currentTween; }

void UiTween::PlayForward() {
  forward_ = true;
  SetEnabled(true);
}

void UiTween::PlayReverse() {
  forward_ = false;
  SetEnabled(true);
}

void UiTween::ResetToBeginning() {
  position_ = forward_ ? 0 : 1;
  waited_ = 0;
  Show();
}

void UiTween::BeginAnew(float seconds) {
  duration = seconds;
  delay = position_ = waited_ = 0;
  forward_ = true;
  curve = {};
  method = Ease::Linear;
  style = Once;
  onFinished.Clear();
  SetEnabled(true);
}

void UiTween::Step() {
  float seconds = scaledTime ? Time::Delta() : Time::UnscaledDelta();
  if (waited_ < delay) {
    waited_ += seconds;
    if (waited_ < delay - kTweenGrace) return;
    seconds = waited_ - delay;
    waited_ = delay;
  }
  float way = duration > 0 ? seconds / duration : 1;
  position_ += forward_ ? way : -way;
  bool ended = forward_ ? position_ >= 1 - kTweenGrace : position_ <= kTweenGrace;
  if (ended && style == Once) position_ = forward_ ? 1 : 0;
  if (ended && style == Loop) position_ -= std::floor(position_ + (forward_ ? kTweenGrace : 0));
  if (ended && style == PingPong) {
    position_ = std::clamp(forward_ ? 2 - position_ : -position_, 0.0f, 1.0f);
    forward_ = !forward_;
  }
  Show();
  if (!ended || style != Once) return;
  SetEnabled(false);
  RunAs(currentTween, this, onFinished);
}

void UiTween::Show() {
  float eased = Eased(method, position_);
  Apply(curve.keys.empty() ? eased : curve.At(eased));
}

void UiTween::OnEnable() { UiTweens::Instance().running.push_back(this); }

void UiTween::OnDisable() { std::ranges::replace(UiTweens::Instance().running, this, nullptr); }

void UiTween::Describe(TypeInfo<UiTween>& type) {
  FIELDS(duration, delay, curve, method, style, scaledTime, onFinished);
  METHODS(PlayForward, PlayReverse, ResetToBeginning);
  type.Property("Current", &UiTween::Current, nullptr);
}

template <class T, class V>
Ref<T> UiTweenOf<T, V>::Begin(Ref<SceneObject> object, float duration, V to) {
  if (!object) return {};
  Ref<T> tween = object->GetOrAdd<T>();
  tween->BeginAnew(duration);
  tween->from = tween->Present();
  tween->to = to;
  return tween;
}

template <class T, class V>
void UiTweenOf<T, V>::Apply(float share) {
  Set(Mix(from, to, share));
}

template <class T, class V>
void UiTweenOf<T, V>::Describe(TypeInfo<T>& type) {
  FIELDS(from, to);
  type.Static("Begin", &UiTweenOf::Begin);
}

template class UiTweenOf<TweenAlpha, float>;
template class UiTweenOf<TweenColor, Color>;
template class UiTweenOf<TweenWidth, int>;
template class UiTweenOf<TweenHeight, int>;
template class UiTweenOf<TweenPosition, Vec3>;
template class UiTweenOf<TweenRotation, Vec3>;
template class UiTweenOf<TweenScale, Vec3>;

float TweenAlpha::Present() const {
  Ref<UiRect> rect = Owner()->Get<UiRect>();
  return rect ? rect->Alpha() : 1;
}
void TweenAlpha::Set(float value) {
  if (Ref<UiRect> rect = Owner()->Get<UiRect>()) rect->SetAlpha(value);
}

Color TweenColor::Present() const {
  Ref<Widget> widget = Owner()->Get<Widget>();
  return widget ? widget->Tint() : Color{1, 1, 1, 1};
}
void TweenColor::Set(Color value) {
  if (Ref<Widget> widget = Owner()->Get<Widget>()) widget->SetTint(value);
}

int TweenWidth::Present() const {
  Ref<Widget> widget = Owner()->Get<Widget>();
  return widget ? widget->Width() : 0;
}
void TweenWidth::Set(int value) {
  if (Ref<Widget> widget = Owner()->Get<Widget>()) widget->SetWidth(value);
}

int TweenHeight::Present() const {
  Ref<Widget> widget = Owner()->Get<Widget>();
  return widget ? widget->Height() : 0;
}
void TweenHeight::Set(int value) {
  if (Ref<Widget> widget = Owner()->Get<Widget>()) widget->SetHeight(value);
}

Vec3 TweenPosition::Present() const { return Owner()->LocalPosition(); }
void TweenPosition::Set(Vec3 value) { Owner()->SetLocalPosition(value); }

Vec3 TweenRotation::Present() const { return Owner()->LocalEulerAngles(); }
void TweenRotation::Set(Vec3 value) { Owner()->SetLocalEulerAngles(value); }

Vec3 TweenScale::Present() const { return Owner()->LocalScale(); }
void TweenScale::Set(Vec3 value) { Owner()->SetLocalScale(value); }

}  // namespace engine
