#include "ui/widgets/motion/Movers.h"

#include "engine/app/App.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/Widget.h"

namespace Tolvane {

void BrownianMotion::Pause(float delay, bool isResetRotation) {
  if (isResetRotation) {
    const bool wasPlaying = rotateTweener_.IsPlaying();
    Owner()->SetLocalEulerAngles({});
    SwingTo({});
    if (!wasPlaying) rotateTweener_.Pause();
  }
  CallLater("PauseDelay", delay);
}

void BrownianMotion::Reset() {
  engine::Random& random = engine::Random::Shared();
  duration_ = random.Float(minDuration, maxDutation);
  const float x = random.Float(-1, 1) * offsetXY.x;
  const float y = random.Float(-1, 1) * offsetXY.y;
  SwingTo({x, y, 0});
}

void BrownianMotion::SwingTo(Vec3 rotateTo) {
  rotateTweener_.Kill();
  rotateTweener_ = engine::Tween::LocalRotate(Owner(), rotateTo, duration_);
  rotateTweener_.Owner(this).OnComplete({this, &BrownianMotion::Reset});
  if (!moveCurve.keys.empty()) rotateTweener_.By(moveCurve);
}

void BrownianMotion::Update() {
  if (engine::Input::KeyUp(engine::KeyCode::P) && engine::App::IsDeveloper()) Play(0);
  if (engine::Input::KeyUp(engine::KeyCode::R) && engine::App::IsDeveloper()) Pause(0, true);
}

void BrownianMotion::Describe(engine::TypeInfo<BrownianMotion>& type) {
  FIELDS(offsetXY, moveCurve, minDuration, maxDutation);
  METHODS(PlayDelay, PauseDelay);
}

namespace Mirel::View::Panel {

Ref<SceneObject> TargetMoveTo::Move(Ref<SceneObject> clone, Ref<SceneObject> to) {
  if (!clone || !to) return copy_;
  if (!copy_) copy_ = engine::AddChild(Owner(), clone);
  engine::Tween::Move(Owner(), to->Position(), duration).OnComplete({this, [this] { endEvent.Execute(); }});
  beginEvent.Execute();
  return copy_;
}

void TargetMoveTo::Describe(engine::TypeInfo<TargetMoveTo>& type) {
  FIELDS(duration, beginEvent, endEvent);
  METHODS(Move);
}

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
