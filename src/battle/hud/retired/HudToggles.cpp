#include "battle/hud/retired/HudToggles.h"

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/hud/HudWindow.h"
#include "battle/units/Hierarchy.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/framework/buttons/PressButtons.h"

namespace Tolvane {

// MutiStateController

void MutiStateController::Start() {
  ShowState();
  if (button) button->onClick.Set({this, &MutiStateController::switchToNext});
}

void MutiStateController::switchToNext() {
  current = current >= 0 && current < std::ssize(States) - 1 ? current + 1 : 0;
  ShowState();
}

void MutiStateController::ShowState() const {
  for (const Ref<SceneObject>& target : targets) {
    const Ref<engine::Animator> animator = target ? target->Get<engine::Animator>() : nullptr;
    for (int i = 0; animator && i < std::ssize(States); ++i) animator->SetBool(States[i], i == current);
  }
}

void MutiStateController::Describe(engine::TypeInfo<MutiStateController>& type) {
  FIELDS(targets);
  OPTIONALS(button);
  FIELDS(States, current);
  METHODS(switchToNext);
}

// SubLayer

void SubLayer::Update() {
  const Ref<CameraControlSuper> control = CameraControlSuper::instance();
  const Ref<engine::Camera> camera = control ? control->mainCamera() : nullptr;
  const Ref<SceneObject> mainLayer = camera ? Hierarchy::mainLayer() : nullptr;
  if (!mainLayer) return;
  const Vec3 eye = camera->Owner()->Position();
  Owner()->SetPosition(eye + (mainLayer->Position() - eye) * scalePercent);
  Owner()->SetLocalScale(mainLayer->LocalScale() * scalePercent);
}

void SubLayer::Describe(engine::TypeInfo<SubLayer>& type) { FIELDS(scalePercent); }

// Tabs

void TaskTab::ShowTab(Ref<SceneObject> grid) {
  Hud::SetSpriteName(Owner()->Get<engine::Sprite>(), IsAction ? "Button_Tab_Sellected" : "Button_Tab_Normal");
  Hud::Show(grid, IsAction);
}

void TaskTab::Describe(engine::TypeInfo<TaskTab>& type) {
  FIELDS(IsAction);
  METHODS(ShowTab);
}

void TabShow::Show(Ref<SceneObject> go) {
  constexpr Color kChosen{0, 0, 0, 175 / 255.0f}, kIdle{1, 1, 1, 80 / 255.0f};
  for (const Ref<engine::Label>& label : {label1, label2}) Hud::SetTint(label, IsActive ? kChosen : kIdle);
  Hud::SetSpriteName(bg, IsActive ? "Button_Tab_Sellected_Normal" : "Button_Tab_Normal_Normal");
  Hud::Show(go, IsActive);
}

void TabShow::Describe(engine::TypeInfo<TabShow>& type) {
  FIELDS(label1);
  OPTIONALS(label2);
  FIELDS(bg, IsActive);
  METHODS(Show);
}

// Buttons

void SwitchButton::Switch() {
  constexpr Color kChosen{0, 0, 0, 1}, kIdle{1, 1, 1, 1};
  state = !state;
  Hud::Show(back_1, state);
  Hud::Show(back_2, !state);
  Hud::SetTint(text_1, state ? kChosen : kIdle);
  Hud::SetTint(text_2, state ? kIdle : kChosen);
}

void SwitchButton::Describe(engine::TypeInfo<SwitchButton>& type) {
  FIELDS(back_1, back_2, text_1, text_2);
  METHODS(Switch);
}

void ToggleButton::OnClick() { UtilLog::LogError("OnClick"); }
void ToggleButton::OnPress(bool down) { UtilLog::LogError("Press {}", down ? "True" : "False"); }

}  // namespace Tolvane
