#include "engine/ui/Toggle.h"

#include "engine/core/Services.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

Ref<Toggle> currentToggle;

struct Toggles {
  std::vector<Ref<Toggle>> all;
};

// Returns the outermost inactive object above the toggle, which is the hidden screen that it belongs to; null if the
// toggle's screen is shown.
Ref<SceneObject> HiddenScreenOf(const Toggle& toggle) {
  Ref<SceneObject> screen;
  for (Ref<SceneObject> above = toggle.Owner()->Parent(); above; above = above->Parent()) {
    if (!above->ActiveSelf()) screen = above;
  }
  return screen;
}

}  // namespace

Ref<Toggle> Toggle::Current() { return currentToggle; }

void Toggle::SetValue(bool value) {
  if (value == value_ || (!value && group != 0 && !canBeNone)) return;
  if (value) SwitchOthersOff();
  Change(value);
}

void Toggle::SwitchOthersOff() {
  if (group == 0) return;
  auto all = Services::Get<Toggles>().all;  // their lists may change it
  for (const Ref<Toggle>& other : all) {
    if (!other || other == this || other->group != group || !other->value_) continue;
    if (HiddenScreenOf(*other) == HiddenScreenOf(*this)) other->Change(false);
  }
}

void Toggle::Change(bool value) {
  value_ = value;
  Show();
  RunAs(currentToggle, this, onChange);
}

void Toggle::Show() {
  if (mark) mark->SetAlpha(value_ ? 1 : 0);
  for (const Ref<Widget>& caption : captions) {
    if (caption) caption->SetTint(value_ ? onCaption : offCaption);
  }
}

void Toggle::TakeValue(bool value) {
  if (awake_)
    SetValue(value);
  else
    value_ = value;
}

void Toggle::OnClick() {
  if (Enabled()) SetValue(!value_);
}

void Toggle::Awake() {
  awake_ = true;
  Services::Get<Toggles>().all.push_back(this);
  Show();
}

void Toggle::Start() {
  if (value_) SwitchOthersOff();
}

void Toggle::OnDestroy() { std::erase(Services::Get<Toggles>().all, this); }

void Toggle::Describe(TypeInfo<Toggle>& type) {
  type.Property("value", &Toggle::Value, &Toggle::TakeValue);
  FIELDS(group, canBeNone, mark, onChange, captions, onCaption, offCaption);
  type.Property("Current", &Toggle::Current, nullptr);
}

}  // namespace engine
