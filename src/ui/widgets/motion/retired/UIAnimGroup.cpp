#include "ui/widgets/motion/retired/UIAnimGroup.h"

#include "engine/app/App.h"
#include "engine/input/Input.h"

namespace Tolvane::Mirel::View::Panel {

void UIAnimGroupBase::Play(void (engine::UiTween::*start)()) {
  int index = 0;
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    engine::UiTween& tween = *PrepareTween(*child);
    tween.delay = delay * index++;
    (tween.*start)();
    tween.ResetToBeginning();
  }
}

void UIAnimGroupBase::Update() {
  if (engine::Input::KeyUp(engine::KeyCode::F) && engine::App::IsDeveloper()) PlayForward();
  if (engine::Input::KeyUp(engine::KeyCode::R) && engine::App::IsDeveloper()) PlayReverse();
}

void UIAnimGroupBase::Describe(engine::TypeInfo<UIAnimGroupBase>& type) {
  FIELDS(animationCurve, duration, delay);
  METHODS(PlayForward, PlayReverse);
}

void UIPositionAnimGroup::ChildInit(engine::TweenPosition& t) {
  const int axis = arrangement == Arrangement::Horizontal ? 0 : 1;
  t.from = t.to = t.Owner()->LocalPosition();
  t.from[axis] = from;
  t.to[axis] = to;
  t.Owner()->SetLocalPosition(t.from);
}

void UIPositionAnimGroup::Describe(engine::TypeInfo<UIPositionAnimGroup>& type) { FIELDS(from, to, arrangement); }

}  // namespace Tolvane::Mirel::View::Panel
