// Plays a tween on each child of its object, one shortly after the other.
#pragma once

#include "engine/ui/UiTween.h"

namespace Tolvane::Mirel::View::Panel {

// In developer builds the keys F and R preview it.
class UIAnimGroupBase : public engine::Component {
 public:
  void PlayForward() { Play(&engine::UiTween::PlayForward); }
  void PlayReverse() { Play(&engine::UiTween::PlayReverse); }

  engine::Curve animationCurve{{{0, 0}, {1, 1}}};
  float duration = 0.2f;  // of each child's tween
  float delay = 0.03f;    // from one child's start to the next one's

  void Update() override;
  static void Describe(engine::TypeInfo<UIAnimGroupBase>& type);

 private:
  virtual Ref<engine::UiTween> PrepareTween(SceneObject& child) = 0;
  void Play(void (engine::UiTween::*start)());
};

template <class T>
class UIAnimGroup : public UIAnimGroupBase {
 protected:
  virtual void ChildInit(T& t) {}

 private:
  Ref<engine::UiTween> PrepareTween(SceneObject& child) final {
    const Ref<T> tween = child.GetOrAdd<T>();
    tween->curve = animationCurve;
    tween->duration = duration;
    ChildInit(*tween);
    return tween;
  }
};

// Slides the children along one axis; each keeps its place on the others.
class UIPositionAnimGroup : public UIAnimGroup<engine::TweenPosition> {
 public:
  enum class Arrangement { Horizontal, Vertical };

  float from = 0;
  float to = 0;
  Arrangement arrangement = Arrangement::Horizontal;

  static void Describe(engine::TypeInfo<UIPositionAnimGroup>& type);

 protected:
  void ChildInit(engine::TweenPosition& t) override;
};

}  // namespace Tolvane::Mirel::View::Panel
