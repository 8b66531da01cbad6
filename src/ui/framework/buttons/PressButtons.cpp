#include "ui/framework/buttons/PressButtons.h"

#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTween.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {

// HoldableButton

void HoldableButton::OnPress(bool down) {
  Button::OnPress(down);
  if (!down) return;
  pressStartTime_ = engine::Time::Now();
  pressStartPos_ = engine::UiEvents::Touch().position;
  finger_ = engine::UiEvents::Touch().id;
}

// Leaving the pressed state is what makes a hold fire once.
void HoldableButton::Update() {
  if (GetState() != Pressed) return;
  const engine::Touch* finger = engine::Input::Find(finger_);
  if (finger && glm::distance(finger->position, pressStartPos_) > MAX_DIST) return SetState(Normal, true);
  if (!holdable || engine::Time::Now() - pressStartTime_ <= HOLD_TIME) return;
  SetState(Normal, true);
  UtilLog::Log("onHold");
  onHold(Owner());
}

void HoldableButton::SetState(State state, bool) {
  constexpr float kHeldScale = 1.1f;
  constexpr float kScaleTime = 0.1f;
  Initialize();
  const State before = GetState();
  if (state == before) return;
  RecordState(state);
  if (state == Disabled) return;
  if (state == Pressed || before == Pressed)
    engine::TweenScale::Begin(Owner(), kScaleTime, Vec3(state == Pressed ? kHeldScale : 1));
  if (transformColor)
    engine::TweenColor::Begin(tweenTarget, duration, state == Pressed ? pressed : HalfColorUISprite::HALF_COLOR);
}

void HoldableButton::Describe(engine::TypeInfo<HoldableButton>& type) { FIELDS(onHold, holdable, transformColor); }

// ChangeLabelColor

void ChangeLabelColor::OnPress(bool down) {
  for (const Ref<engine::Label>& each : label) {
    if (each) each->SetTint(down ? label_color_press : label_color_normal);
  }
}

void ChangeLabelColor::Describe(engine::TypeInfo<ChangeLabelColor>& type) {
  FIELDS(label_color_normal, label_color_press, label);
}

namespace Mirel::View::Panel {

// OnLongPressButton

Ref<OnLongPressButton> OnLongPressButton::target_;

void OnLongPressButton::OnPress(bool down) {
  if (target_) target_->EndPress();
  if (!down || target_) return;
  target_ = this;
  isLongPress_ = false;
  dragOffset_ = {};
  CallLater("BeginLongPress", limitBeginTime);
}

bool OnLongPressButton::IsDragged() const {
  constexpr float kSlack = 5;
  return glm::length(dragOffset_) > kSlack;
}

// The tick is scheduled first, so that a handler which ends the press also cancels it.
void OnLongPressButton::BeginLongPress() {
  if (IsDragged()) return;
  isLongPress_ = true;
  beginTime_ = engine::Time::Now();
  CallEvery("Tick", updateTime, updateTime);
  OnBeginEvent();
  if (target_.Get() == this) Tick();
}

void OnLongPressButton::Tick() {
  const float step = speedCurve.At(static_cast<float>(engine::Time::Now() - beginTime_));
  OnTickEvent(std::max(1, static_cast<int>(step)));
}

void OnLongPressButton::EndPress() {
  CancelCalls();
  if (target_.Get() != this) return;
  target_ = nullptr;
  if (isLongPress_)
    OnEndEvent();
  else if (!IsDragged() && engine::UiEvents::Touch().clickRule != engine::ClickRule::Never)
    OnClickEvent();
}

void OnLongPressButton::Describe(engine::TypeInfo<OnLongPressButton>& type) {
  FIELDS(speedCurve);
  METHODS(BeginLongPress, Tick);
}

// OnPressButton

void OnPressButton::OnPress(bool down) {
  if (controlPanel && !panelSingle) panelSingle = controlPanel->Get<UIPanelSingle>();
  if (panelSingle && down)
    panelSingle->OpenPanel(nullptr);
  else if (panelSingle)
    panelSingle->ClosePanel({});
  else if (controlPanel)
    controlPanel->SetActive(down);
  (down ? onPressEvent : onUpEvent).Execute();
}

void OnPressButton::Describe(engine::TypeInfo<OnPressButton>& type) { FIELDS(onPressEvent, onUpEvent); }

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
