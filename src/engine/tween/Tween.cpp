#include "engine/tween/Tween.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <optional>

#include "engine/app/World.h"
#include "engine/base/Signal.h"
#include "engine/core/Services.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/TweenRecord.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

TweenValue Pack(double number) { return {number, 0, 0, 0}; }
TweenValue Pack(Vec2 vector) { return {vector, 0, 0}; }
TweenValue Pack(Vec3 vector) { return {vector, 0}; }
TweenValue Pack(Vec4 vector) { return vector; }
TweenValue Pack(Color color) { return {color.r, color.g, color.b, color.a}; }
TweenValue Pack(Quat turn) { return {turn.x, turn.y, turn.z, turn.w}; }

template <class T>
T Unpack(const TweenValue& value) {
  if constexpr (std::is_same_v<T, int>)
    return RoundEven(value.x);
  else if constexpr (std::is_integral_v<T>)
    return RoundEven64(value.x);
  else if constexpr (std::is_arithmetic_v<T>)
    return static_cast<T>(value.x);
  else if constexpr (std::is_same_v<T, Color>)
    return {float(value.x), float(value.y), float(value.z), float(value.w)};
  else if constexpr (std::is_same_v<T, Quat>)
    return Quat(float(value.w), float(value.x), float(value.y), float(value.z));
  else
    return T(value);
}

// Brings something from one value to another.
struct ValueTween : TweenRecord {
  ValueTween(TweenValue end, double seconds) : TweenRecord(seconds), to(end) {}

  void By(Ease value) override { ease = value, curve.keys.clear(); }
  void By(Curve value) override { ease = Ease::Linear, curve = std::move(value); }
  void ChangeEnd(TweenValue end, double seconds) override {
    to = EndOf(end);
    if (seconds > 0) duration = seconds;
    if (!from) return;  // not begun
    from = Present();
    Rewind();
    if (state == Complete) state = Paused;
  }

  void BeginPass() override {
    if (!from) from = Present();
  }
  double RunTo(double, double time) override {
    float share = duration > 0 ? static_cast<float>(time / duration) : 1;
    float way = curve.keys.empty() ? Eased(ease, share) : curve.At(share);
    Show(way == 1 ? to : Mix(*from, to, way));
    return time;
  }

  virtual TweenValue Present() const = 0;
  virtual void Show(const TweenValue& value) = 0;
  virtual TweenValue Mix(const TweenValue& a, const TweenValue& b, double way) const { return a + (b - a) * way; }
  virtual TweenValue EndOf(const TweenValue& given) const { return given; }

  std::optional<TweenValue> from;
  TweenValue to;
  Ease ease = Ease::OutQuad;
  Curve curve;  // in place of the ease when it has keys
};

// Hands its values to a callback, and ends with its target.
template <class T>
struct CallTween : ValueTween {
  CallTween(T start, T end, double seconds, Delegate<void(T)> call)
      : ValueTween(Pack(end), seconds), set(std::move(call)), hasTarget(set), present(Pack(start)) {}
  bool Lives() const override { return !hasTarget || set; }
  void DropCallbacks() override {
    TweenRecord::DropCallbacks();
    set = nullptr;
  }
  TweenValue Present() const override { return present; }
  void Show(const TweenValue& value) override {
    present = value;
    try {
      set(Unpack<T>(value));
    } catch (...) {
      LogHandlerError(set);
    }
  }

  Delegate<void(T)> set;
  bool hasTarget;
  TweenValue present;
};

// Moves an object by one of its pairs of getter and setter.
template <class T>
struct ObjectTween : ValueTween {
  using Getter = T (SceneObject::*)() const;
  using Setter = void (SceneObject::*)(T);
  ObjectTween(Ref<SceneObject> target, Getter get, Setter set, T end, double seconds)
      : ValueTween(Pack(end), seconds), object(target), get(get), set(set) {}

  bool Lives() const override { return bool(object); }
  bool Moves(Ref<SceneObject> other) const override { return object == other || TweenRecord::Moves(other); }
  TweenValue Present() const override { return Pack((object.Get()->*get)()); }
  void Show(const TweenValue& value) override { (object.Get()->*set)(Unpack<T>(value)); }

  Ref<SceneObject> object;
  Getter get;
  Setter set;
};

struct TurnTween : ObjectTween<Quat> {
  using ObjectTween::ObjectTween;
  TweenValue Mix(const TweenValue& a, const TweenValue& b, double way) const override {
    // The shorter way, also beyond the ends.
    return Pack(glm::slerp(Unpack<Quat>(a), Unpack<Quat>(b), static_cast<float>(way)));
  }
  TweenValue EndOf(const TweenValue& euler) const override { return Pack(Euler(Vec3(euler))); }
};

struct FadeTween : ValueTween {
  FadeTween(Ref<UiRect> target, float end, double seconds) : ValueTween(Pack(end), seconds), rect(target) {}
  bool Lives() const override { return bool(rect); }
  bool Moves(Ref<SceneObject> other) const override {
    return (rect && rect.Get()->Owner() == other) || TweenRecord::Moves(other);
  }
  TweenValue Present() const override { return Pack(rect.Get()->Alpha()); }
  void Show(const TweenValue& value) override { rect.Get()->SetAlpha(static_cast<float>(value.x)); }

  Ref<UiRect> rect;
};

}  // namespace

Tween::Tween(std::shared_ptr<TweenRecord> record) : record_(std::move(record)) { Services::Get<Tweens>().Add(record_); }

template <class T>
Tween Tween::Of(T from, T to, float seconds, Delegate<void(std::type_identity_t<T>)> set) {
  return Tween(std::make_shared<CallTween<T>>(from, to, seconds, std::move(set)));
}
template Tween Tween::Of(int, int, float, Delegate<void(int)>);
template Tween Tween::Of(int64_t, int64_t, float, Delegate<void(int64_t)>);
template Tween Tween::Of(float, float, float, Delegate<void(float)>);
template Tween Tween::Of(double, double, float, Delegate<void(double)>);
template Tween Tween::Of(Vec2, Vec2, float, Delegate<void(Vec2)>);
template Tween Tween::Of(Vec3, Vec3, float, Delegate<void(Vec3)>);
template Tween Tween::Of(Vec4, Vec4, float, Delegate<void(Vec4)>);
template Tween Tween::Of(Color, Color, float, Delegate<void(Color)>);

Tween Tween::Move(Ref<SceneObject> object, Vec3 to, float seconds) {
  return Tween(
      std::make_shared<ObjectTween<Vec3>>(object, &SceneObject::Position, &SceneObject::SetPosition, to, seconds));
}
Tween Tween::LocalMove(Ref<SceneObject> object, Vec3 to, float seconds) {
  return Tween(std::make_shared<ObjectTween<Vec3>>(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition,
                                                   to, seconds));
}
Tween Tween::Rotate(Ref<SceneObject> object, Vec3 euler, float seconds) {
  return Tween(
      std::make_shared<TurnTween>(object, &SceneObject::Rotation, &SceneObject::SetRotation, Euler(euler), seconds));
}
Tween Tween::LocalRotate(Ref<SceneObject> object, Vec3 euler, float seconds) {
  return Tween(std::make_shared<TurnTween>(object, &SceneObject::LocalRotation, &SceneObject::SetLocalRotation,
                                           Euler(euler), seconds));
}
Tween Tween::Scale(Ref<SceneObject> object, Vec3 to, float seconds) {
  return Tween(
      std::make_shared<ObjectTween<Vec3>>(object, &SceneObject::LocalScale, &SceneObject::SetLocalScale, to, seconds));
}
Tween Tween::Fade(Ref<UiRect> rect, float to, float seconds) {
  return Tween(std::make_shared<FadeTween>(rect, to, seconds));
}

Tween& Tween::Owner(Ref<Object> owner) {
  if (record_) {
    record_->owner = owner;
    record_->hasOwner = true;
  }
  return *this;
}
Tween& Tween::By(Ease ease) {
  if (record_) record_->By(ease);
  return *this;
}
Tween& Tween::By(Curve curve) {
  if (record_) record_->By(std::move(curve));
  return *this;
}
Tween& Tween::Delay(float seconds) {
  if (record_) record_->delay = std::max(seconds, 0.0f);
  return *this;
}
Tween& Tween::Loops(int count) {
  if (record_) record_->loops = count;
  return *this;
}
Tween& Tween::Unscaled() {
  if (record_) record_->unscaled = true;
  return *this;
}
Tween& Tween::Keep() {
  if (record_) record_->keep = true;
  return *this;
}
Tween& Tween::Held() {
  Pause();
  return *this;
}
Tween& Tween::OnStart(Delegate<void()> call) {
  if (record_) record_->onStart = std::move(call);
  return *this;
}
Tween& Tween::OnUpdate(Delegate<void(float)> call) {
  if (record_) record_->onUpdate = std::move(call);
  return *this;
}
Tween& Tween::OnComplete(Delegate<void()> call) {
  if (record_) record_->onComplete = std::move(call);
  return *this;
}

// A part of a sequence is driven by that alone.
static bool CanBeDriven(const std::shared_ptr<TweenRecord>& record) {
  return record && record->Alive() && !record->whole;
}

void Tween::Play() {
  if (CanBeDriven(record_) && record_->state == TweenRecord::Paused) record_->state = TweenRecord::Playing;
}
void Tween::Pause() {
  if (CanBeDriven(record_) && record_->state == TweenRecord::Playing) record_->state = TweenRecord::Paused;
}
void Tween::Restart(bool withDelay) {
  if (CanBeDriven(record_)) record_->Restart(withDelay);
}
void Tween::Complete() {
  if (!CanBeDriven(record_) || record_->state == TweenRecord::Complete) return;
  auto hold = record_;  // a callback may drop this handle
  hold->Finish();
}
void Tween::Kill() {
  if (record_) record_->Kill();
}
template <class T>
void Tween::ChangeEnd(T to, float seconds) {
  if (record_ && record_->Alive()) record_->ChangeEnd(Pack(to), seconds);
}
template void Tween::ChangeEnd(int, float);
template void Tween::ChangeEnd(int64_t, float);
template void Tween::ChangeEnd(float, float);
template void Tween::ChangeEnd(double, float);
template void Tween::ChangeEnd(Vec2, float);
template void Tween::ChangeEnd(Vec3, float);
template void Tween::ChangeEnd(Vec4, float);
template void Tween::ChangeEnd(Color, float);

bool Tween::IsPlaying() const { return IsAlive() && record_->state == TweenRecord::Playing; }
bool Tween::IsAlive() const { return record_ && record_->Alive(); }

bool Tween::IsMoving(Ref<SceneObject> object) {
  return std::ranges::any_of(Services::Get<Tweens>().All(), [&](const auto& tween) {
    return tween->state == TweenRecord::Playing && !tween->whole && tween->Alive() && tween->Moves(object);
  });
}
void Tween::KillAll(Ref<SceneObject> object) {
  for (const auto& tween : Services::Get<Tweens>().All()) tween->KillAll(object);
}

void AddTweens(World& world) {
  TypeRegistry::Instance().AddEnum<Ease>("Ease", VALUES(Ease, Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine,
                                                        InOutSine, OutCubic, OutQuart, OutBack, OutBounce));
  world.AddSystem(Phase::Animate, 2, [] { Services::Get<Tweens>().Step(); });
}

}  // namespace engine
