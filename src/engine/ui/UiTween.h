#pragma once

#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/tween/Ease.h"
#include "engine/ui/EventList.h"

namespace engine {

// Moves a value of its object between two ends while it is enabled.
class UiTween : public Component {
 public:
  float duration = 1, delay = 0;  // seconds; with a duration of 0 it ends at the next update
  Curve curve;  // over the eased time; without keys a straight line. Values outside 0..1 go beyond the ends
  Ease method = Ease::Linear;
  enum Style { Once, Loop, PingPong } style = Once;
  bool scaledTime = false;
  EventList onFinished;
  static Ref<UiTween> Current();

  void PlayForward();  // Both continue from the current position.
  void PlayReverse();
  void ResetToBeginning();  // jumps to the end from which the present direction starts, its delay ahead again

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<UiTween>& type);

 protected:
  virtual void Apply(float share) = 0;  // 0 is `from`, 1 is `to`
  void BeginAnew(float seconds);        // Restarts as a single forward run, discarding earlier settings.

 private:
  friend class UiTweens;
  void Step();
  void Show();

  float position_ = 0;  // 0..1
  float waited_ = 0;    // of the delay
  bool forward_ = true;
};

// From one value of its object to another.
template <class T, class V>
class UiTweenOf : public UiTween {
 public:
  V from{}, to{};
  static Ref<T> Begin(Ref<SceneObject> object, float duration,
                      V to);  // from the present value on; uses the component that is there
  static void Describe(TypeInfo<T>& type);

 protected:
  virtual V Present() const = 0;
  virtual void Set(V value) = 0;
  void Apply(float share) override;
};

// Alpha and sizes are those of the object's first rect, the colour is its widget's tint.
struct TweenAlpha : UiTweenOf<TweenAlpha, float> {
  float Present() const override;
  void Set(float value) override;
};
struct TweenColor : UiTweenOf<TweenColor, Color> {
  Color Present() const override;
  void Set(Color value) override;
};
struct TweenWidth : UiTweenOf<TweenWidth, int> {
  int Present() const override;
  void Set(int value) override;
};
struct TweenHeight : UiTweenOf<TweenHeight, int> {
  int Present() const override;
  void Set(int value) override;
};

// In the parent's space. Rotations are degrees and not shortened: 0 to 720 turns twice.
struct TweenPosition : UiTweenOf<TweenPosition, Vec3> {
  Vec3 Present() const override;
  void Set(Vec3 value) override;
};
struct TweenRotation : UiTweenOf<TweenRotation, Vec3> {
  Vec3 Present() const override;
  void Set(Vec3 value) override;
};
struct TweenScale : UiTweenOf<TweenScale, Vec3> {
  Vec3 Present() const override;
  void Set(Vec3 value) override;
};

}  // namespace engine
