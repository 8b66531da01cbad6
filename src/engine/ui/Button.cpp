#include "engine/ui/Button.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace engine {
namespace {

constexpr Color kOpen{1, 1, 1, 1};

Ref<Button> current;

}  // namespace

Ref<Button> Button::Current() { return current; }
void Button::SetCurrent(Ref<Button> button) { current = button; }

void Button::Initialize() {
  if (std::exchange(initialized_, true)) return;
  OnInit();
}

// What the template leaves open is as the target looks now, unless that is the grey which a copy has brought along.
void Button::OnInit() {
  if (!tweenTarget) tweenTarget = Owner();
  if (Ref<Widget> widget = tweenTarget->Get<Widget>(); widget && widget->Tint() != disabled) {
    if (normal == kOpen) normal = widget->Tint();
    if (hover == kOpen) hover = widget->Tint();
  }
  if (Ref<Sprite> sprite = tweenTarget->Get<Sprite>(); sprite && normalSprite.empty())
    normalSprite = sprite->SpriteName();
}

void Button::SetState(State state, bool now) {
  Initialize();
  if (state == state_ || state < Normal || state > Disabled) return;
  ShowChange(std::exchange(state_, state), state);
  if (!tweenTarget) return;

  const Color* colors[] = {&normal, &hover, &pressed, &disabled};
  Ref<Widget> widget = tweenTarget->Get<Widget>();
  if (widget && now) {
    if (Ref<TweenColor> running = tweenTarget->Get<TweenColor>()) running->SetEnabled(false);
    widget->SetTint(*colors[state]);
  } else if (widget) {
    TweenColor::Begin(tweenTarget, duration, *colors[state]);
  }

  const std::string* sprites[] = {&normalSprite, &hoverSprite, &pressedSprite, &disabledSprite};
  bool swaps = !hoverSprite.empty() || !pressedSprite.empty() || !disabledSprite.empty();
  Ref<Sprite> sprite = swaps ? tweenTarget->Get<Sprite>() : nullptr;
  if (sprite) sprite->SetSpriteName(sprites[state]->empty() ? normalSprite : *sprites[state]);
}

// What only one state has: the pressed one's scale and the disabled one's captions.
void Button::ShowChange(State from, State to) {
  if (pressedScale != 1 && to == Pressed) {
    restingScale_ = Owner()->LocalScale();
    Owner()->SetLocalScale(restingScale_ * pressedScale);
  }
  if (pressedScale != 1 && from == Pressed) Owner()->SetLocalScale(restingScale_);
  if (from != Disabled && to != Disabled) return;
  for (const Ref<Widget>& caption : captions) {
    if (caption) caption->SetTint(to == Disabled ? disabledCaption : normalCaption);
  }
}

bool Button::IsEnabled() const {
  if (!Enabled()) return false;
  Ref<Collider> collider = Owner()->Get<Collider>();
  return !collider || collider->Enabled();
}

void Button::SetIsEnabled(bool value) {
  if (Ref<Collider> collider = Owner()->Get<Collider>()) collider->SetEnabled(value);
  SetEnabled(value);
  SetState(value ? Normal : Disabled, false);
}

// As a template or copy has it: nothing is shown before the button is in use.
void Button::TakeIsEnabled(bool value) {
  if (initialized_) return SetIsEnabled(value);
  if (value == IsEnabled()) return;
  if (Ref<Collider> collider = Owner()->Get<Collider>()) collider->SetEnabled(value);
  SetEnabled(value);
}

void Button::OnClick() {
  if (IsEnabled()) RunAs(current, this, onClick);
}

void Button::OnPress(bool down) {
  if (!IsEnabled() || state_ == Disabled) return;
  SetState(down ? Pressed : UiEvents::Hovered() == Owner() ? Hover : Normal, false);
}

void Button::OnHover(bool over) {
  if (IsEnabled() && state_ != Disabled) SetState(over ? Hover : Normal, false);
}

void Button::OnDragOver(Ref<SceneObject> dragged) {
  if (dragged == Owner() && IsEnabled() && state_ != Disabled) SetState(Pressed, false);
}

void Button::OnDragOut(Ref<SceneObject> dragged) {
  if (dragged == Owner() && IsEnabled() && state_ != Disabled) SetState(Normal, false);
}

void Button::Awake() {
  if (!Enabled()) SetState(Disabled, true);
}

void Button::Start() { Initialize(); }

void Button::OnDisable() {
  if (state_ == Hover || state_ == Pressed) SetState(Normal, true);  // its release may never come
}

void Button::Describe(TypeInfo<Button>& type) {
  FIELDS(onClick, tweenTarget, duration, normal, hover, pressed, disabled, normalSprite, hoverSprite, pressedSprite,
         disabledSprite, pressedScale, captions, normalCaption, disabledCaption);
  type.Property("isEnabled", &Button::IsEnabled, &Button::TakeIsEnabled);
  METHODS(SetIsEnabled, SetState, GetState);
  type.Property("Current", &Button::Current, &Button::SetCurrent);
}

}  // namespace engine
