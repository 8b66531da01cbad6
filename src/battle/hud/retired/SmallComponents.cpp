#include "battle/hud/retired/SmallComponents.h"

#include "battle/levels/PlayModeMngr.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "scripting/LuaManager.h"
#include "ui/framework/NetworkWatingBoxBase.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;

struct SlowMotion {
  float globalSlowTimer = 0;
};
float& SlowSecondsLeft() { return engine::Services::Get<SlowMotion>().globalSlowTimer; }

}  // namespace

void FailureController::Init(int level, float exp_value) const {
  if (const auto label = levelLabel->Get<engine::Label>()) label->SetText(fmt::format("LV.{}", level));
  if (const auto bar = expSider->Get<engine::ProgressBar>()) bar->SetValue(exp_value);
}

void FailureController::ReturnButton() {
  if (auto* mode = PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

void FailureController::AginButton() {
  if (auto* mode = PlayModeMngr::CurrentMode()) mode->OnLoadOutBegin();
}

void FailureController::Describe(engine::TypeInfo<FailureController>& type) {
  FIELDS(levelLabel, expSider);
  METHODS(ReturnButton, AginButton);
}

void GlobalEffects::Slow(float time, float scale) {
  SlowSecondsLeft() = time;
  engine::Time::SetScale(scale);
}

void GlobalEffects::Update() {
  if (SlowSecondsLeft() <= 0) return;
  SlowSecondsLeft() -= engine::Time::Delta();
  if (SlowSecondsLeft() <= 0) ResetSlow();
}

void BattleTipsPanel::Awake() {
  current = this;
  Hide();
}

void BattleTipsPanel::Describe(engine::TypeInfo<BattleTipsPanel>& type) { OPTIONALS(tipsText); }

void BattleWaitBox::Describe(engine::TypeInfo<BattleWaitBox>& type) { FIELDS(box); }

void BattleLoadingWaitBox::Describe(engine::TypeInfo<BattleLoadingWaitBox>& type) { FIELDS(box); }

void BTestScene::Update() {
  if (!engine::App::IsDeveloper() || !engine::Input::KeyUp(engine::KeyCode::L)) return;
  if (const auto scripts = Lunvale::LuaManager::GetInstance()) scripts->CallFunction("UIBigLibrary.AddShow");
}

}  // namespace Tolvane
