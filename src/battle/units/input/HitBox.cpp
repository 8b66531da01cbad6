#include "battle/units/input/HitBox.h"

#include "battle/units/StepOrder.h"
#include "battle/units/input/InputReciver.h"
#include "core/PausePool.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {
namespace {

bool BeginsOnField(const engine::Touch& touch) {
  if (touch.phase != engine::TouchPhase::Began || engine::UiEvents::IsOverUi(touch.finger)) return false;
  const Ref<InputReciverMkII> input = InputReciverMkII::instance;
  return !input || !input->IsCurrPointInSkillBtnRegion(touch.position);
}

}  // namespace

// Its own collider would count as a widget under every finger.
void HitBox::Start() {
  if (const auto collider = Owner()->Get<engine::Collider>()) collider->SetEnabled(false);
}

void HitBox::Update() {
  if (isPressed_) ReleaseLiftedFinger();
  if (!isPressed_ || InputReciverMkII::IsFingerResting()) TakeNewFinger();  // the one that rests may be a palm
  if (isPressed_) onPress();
}

bool HitBox::IsBlocked() const { return Lock || PausePool::DemiPaused(); }

const engine::Touch* HitBox::CurrentTouch() const { return engine::Input::Find(currentTouchID_); }

void HitBox::TakeNewFinger() {
  if (IsBlocked() || onMouseDown.Count() == 0 || InputReciverMkII::IsPlayerSliding()) return;
  const auto touches = engine::Input::Touches();
  const auto touch = std::ranges::find_if(touches, BeginsOnField);
  if (touch == touches.end()) return;
  currentTouchID_ = touch->finger;
  isPressed_ = true;
  onMouseDown();
}

void HitBox::ReleaseLiftedFinger() {
  const engine::Touch* touch = CurrentTouch();
  if (IsBlocked() || !touch || touch->phase == engine::TouchPhase::Ended) Release();
}

void HitBox::Release() {
  if (!std::exchange(isPressed_, false)) return;
  onRelease();  // which asks where the finger was
  currentTouchID_ = _defaultTouchID;
}

void HitBox::Describe(engine::TypeInfo<HitBox>& type) {
  type.Order(StepOrder::kTouches);
  FIELDS(Lock);
}

}  // namespace Tolvane
