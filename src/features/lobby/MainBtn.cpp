#include "features/lobby/MainBtn.h"

#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

constexpr Color kPressedColor{1, 1, 1, 0.5f};
constexpr Color kRestingColor{0.5f, 0.5f, 0.5f, 1};
constexpr float kPressedScale = 1.1f;
constexpr float kPressSeconds = 0.1f;
constexpr float kReleaseSeconds = 0.4f;

}  // namespace

void MainBtn::SetState(State state, bool) {
  Initialize();
  const State before = GetState();
  if (state == before) return;
  RecordState(state);
  if (state == Pressed)
    TweenTo(kPressedColor, kPressedScale, kPressSeconds, &MainBtn::pressOn);
  else if (before == Pressed && state != Disabled)
    TweenTo(kRestingColor, 1, kReleaseSeconds, &MainBtn::pressOff);
}

void MainBtn::TweenTo(Color color, float scale, float seconds, void (MainBtn::*finished)()) {
  engine::TweenColor::Begin(tweenTarget ? tweenTarget : Owner(), seconds, color)->onFinished.Add({this, finished});
  engine::TweenScale::Begin(Owner(), seconds, Vec3(scale));
}

void MainBtn::pressOn() { engine::Destroy(engine::UiTween::Current()); }

void MainBtn::Describe(engine::TypeInfo<MainBtn>& type) { OPTIONALS(background); }

}  // namespace Tolvane
