#include "ui/hud/BattleUI.h"

#include "battle/units/input/HitBox.h"
#include "battle/units/input/InputReciver.h"
#include "core/UtilLog.h"

namespace Tolvane {

using Mirel::View::Panel::SettlementUI;

// BattleScreenPanel

void BattleScreenPanel::OnLoadIn(bool) { Owner()->SetActive(true); }

void BattleScreenPanel::OnRestart() {
  Owner()->SetActive(true);
  UtilLog::Log("Reset panel isHide :{}", _isHide ? "True" : "False");
  ShowUI();
  ShowPauseBar();
}

void BattleScreenPanel::ShowUI() {
  if (_isHide) SetHidden(false);
}

void BattleScreenPanel::HideUI() { SetHidden(true); }
void BattleScreenPanel::ToggleUI() { SetHidden(!_isHide); }

void BattleScreenPanel::SetHidden(bool hidden) {
  _isHide = hidden;
  if (const Ref<HitBox> touchArea = HitBox::GetInstance()) touchArea->Lock = hidden;
}

// BattleUI

void BattleUI::Awake() {
  _instance = this;
  screenPanel = Owner()->GetInChildren<BattleScreenPanel>();
}

void BattleUI::OnLoadIn(bool isBanPauseBar) {
  if (screenPanel) screenPanel->OnLoadIn(isBanPauseBar);
  if (InputReciverMkII::instance) InputReciverMkII::instance->ResetRect();
}

void BattleUI::OnRestart() {
  for (const Ref<SceneObject>& presentation : temps->Children()) engine::Destroy(presentation);
  if (screenPanel) screenPanel->OnRestart();
}

void BattleUI::SetCanRecvPlayerTouch(bool state) {
  if (const Ref<HitBox> touchArea = HitBox::GetInstance()) touchArea->Owner()->SetActive(state);
}

Ref<SceneObject> BattleUI::AddPresentation(const char* name, float seconds) {
  Ref<SceneObject> presentation = SceneObject::Create(name, temps);
  engine::Destroy(presentation, seconds);
  return presentation;
}

float BattleUI::AddStartAnimation(int) {
  constexpr float kSeconds = 1.95f;
  AddPresentation("GameBeginAni", kSeconds);
  return kSeconds;
}

void BattleUI::BossEnter(int64_t, Function onCloseEvent) {
  constexpr float kSeconds = 3;
  AddPresentation("BossEnter", kSeconds);
  onCloseEvent();
}

void BattleUI::OnCombatWin() {
  if (screenPanel) {
    screenPanel->HideUI();
    screenPanel->HidePauseBar();
  }
  SetCanRecvPlayerTouch(false);
}

Ref<SceneObject> BattleUI::Switch2EndUI() {
  constexpr float kSeconds = 0.5f;
  if (screenPanel) screenPanel->Owner()->SetActive(false);
  return AddPresentation("GameOverAni", kSeconds);
}

Ref<SceneObject> BattleUI::Switch2WinUI() { return Switch2EndUI(); }

Ref<SceneObject> BattleUI::Switch2LoseUI() {
  UtilLog::Log(" in lose flow3");
  return Switch2EndUI();
}

void BattleUI::AddSettlementUI(SettlementUI::AnimTypes animType) {
  const Ref<SettlementUI> settlement = SceneObject::Create("Settlement", temps)->Add<SettlementUI>();
  settlement->SetAnim(animType);
  settlement->OpenPanel();
}

void BattleUI::Describe(engine::TypeInfo<BattleUI>& type) { type.Field("temps", &BattleUI::temps); }

}  // namespace Tolvane
