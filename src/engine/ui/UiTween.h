#pragma once

#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/tween/Ease.h"
#include "engine/ui/EventList.h"

namespace engine {

class UiRect;
class Widget;

// Moves a value of its object between two ends while it is enabled.
class UiTween : public Component {
 public:
  float duration = 1, delay = 0;  // a duration of 0 ends at the next update
  Curve curve;                    // over the eased time; without keys a straight line. Values outside 0..1 go beyond the ends
  Ease method = Ease::Linear;
  enum Style { Once, Loop, PingPong } style = Once;
  bool scaledTime = false;
  EventList onFinished;
  static Ref<UiTween> Current();

  void PlayForward();             // both go on from where it stands
  void PlayReverse();
  void ResetToBeginning();        // jumps to where the present direction starts, with its delay

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<UiTween>& type);

 protected:
  virtual void Apply(float share) = 0;  // 0: `from`, 1: `to`
  void Begin(float duration);           // from the start, forward

 private:
  friend struct UiTweens;
  void Step(float seconds);
  float position_ = 0;  // 0..1
  float waited_ = 0;
  bool forward_ = true;
};

// `Begin` starts at the present value and uses the component that is there.
class TweenAlpha : public UiTween {
 public:
  float from = 1, to = 1;
  static Ref<TweenAlpha> Begin(Ref<SceneObject> object, float duration, float to);
  static void Describe(TypeInfo<TweenAlpha>& type);

 protected:
  void Apply(float share) override;
};

class TweenScale : public UiTween {
 public:
  Vec3 from{1, 1, 1}, to{1, 1, 1};
  static Ref<TweenScale> Begin(Ref<SceneObject> object, float duration, Vec3 to);
  static void Describe(TypeInfo<TweenScale>& type);

 protected:
  void Apply(float share) override;
};

class TweenPosition : public UiTween {
 public:
  Vec3 from, to;
  static Ref<TweenPosition> Begin(Ref<SceneObject> object, float duration, Vec3 to);
  static void Describe(TypeInfo<TweenPosition>& type);

 protected:
  void Apply(float share) override;
};

class TweenRotation : public UiTween {
 public:
  Vec3 from, to;  // degrees; not shortened: 0 to 720 turns twice
  static Ref<TweenRotation> Begin(Ref<SceneObject> object, float duration, Vec3 to);
  static void Describe(TypeInfo<TweenRotation>& type);

 protected:
  void Apply(float share) override;
};

class TweenColor : public UiTween {
 public:
  Color from{1, 1, 1, 1}, to{1, 1, 1, 1};
  static Ref<TweenColor> Begin(Ref<SceneObject> object, float duration, Color to);
  static void Describe(TypeInfo<TweenColor>& type);

 protected:
  void Apply(float share) override;
};

class TweenWidth : public UiTween {
 public:
  int from = 100, to = 100;
  static Ref<TweenWidth> Begin(Ref<SceneObject> object, float duration, int to);
  static void Describe(TypeInfo<TweenWidth>& type);

 protected:
  void Apply(float share) override;
};

class TweenHeight : public UiTween {
 public:
  int from = 100, to = 100;
  static Ref<TweenHeight> Begin(Ref<SceneObject> object, float duration, int to);
  static void Describe(TypeInfo<TweenHeight>& type);

 protected:
  void Apply(float share) override;
};

}  // namespace engine
