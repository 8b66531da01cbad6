// Components that move their own object.
#pragma once

#include "engine/math/Curve.h"
#include "engine/tween/Tween.h"
#include "engine/ui/EventList.h"

namespace Tolvane {

// A slow random wobble of its object's rotation. In developer builds the keys P and R play and pause it.
class BrownianMotion : public engine::Component {
 public:
  void Play(float delay) { CallLater("PlayDelay", delay); }
  void Pause(float delay, bool isResetRotation);
  void Reset();  // begins a new swing from the present rotation

  Vec2 offsetXY{10, 8};   // the largest turns about x and y, in degrees
  float minDuration = 1;  // of a swing
  float maxDutation = 3;
  engine::Curve moveCurve;

  void Awake() override { Reset(); }
  void Update() override;
  static void Describe(engine::TypeInfo<BrownianMotion>& type);

 private:
  void PlayDelay() { rotateTweener_.Play(); }
  void PauseDelay() { rotateTweener_.Pause(); }
  void SwingTo(Vec3 rotateTo);

  float duration_ = 0;
  engine::Tween rotateTweener_;
};

namespace Mirel::View::Panel {

// Flies to a target, carrying a copy of another object.
class TargetMoveTo : public engine::Component {
 public:
  // Returns the copy. It is made by the first move and serves all later ones.
  Ref<SceneObject> Move(Ref<SceneObject> clone, Ref<SceneObject> to);

  float duration = 0.3f;
  engine::EventList beginEvent, endEvent;

  static void Describe(engine::TypeInfo<TargetMoveTo>& type);

 private:
  Ref<SceneObject> copy_;
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
