#include "battle/hud/AndroidBattleActionBack.h"

#include "battle/hud/pause/UIBattlePause.h"
#include "battle/hud/status/UIBattleTime.h"
#include "core/Edition.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/SuperUIButton.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

struct Stack {
  std::vector<Function> listAction;  // newest first
};
std::vector<Function>& Actions() { return engine::Services::Get<Stack>().listAction; }

bool TryRun(const Function& action) try {
  if (!action) return false;
  action();
  return true;
} catch (...) {
  UtilLog::LogCaught();
  return false;
}

void PressPauseButton() {
  if (engine::Input::Touches().size() > 1 || GUtilUISuper::getUI<UIBattlePause>()) return;
  const Ref<UIBattleTime> clock = GUtilUISuper::getUI<UIBattleTime>();
  if (!clock) return;
  for (const Ref<ButtonEx>& button : clock->Owner()->GetAllInChildren<ButtonEx>()) {
    if (button->btnType != UIBtnType::battleui_pausebutton) continue;
    button->InvokeOnClickEvent();
    if (const Ref<SuperUIButton> forwarder = button->Owner()->Get<SuperUIButton>()) forwarder->OnClick();
  }
}

}  // namespace

void AndroidBattleActionBack::AddAction(Function f) { Actions().insert(Actions().begin(), std::move(f)); }

void AndroidBattleActionBack::RemoveAction(const Function& f) {
  const auto entry = std::ranges::find(Actions(), f);
  if (entry != Actions().end()) Actions().erase(entry);
}

void AndroidBattleActionBack::Clear() { Actions().clear(); }

void AndroidBattleActionBack::CallAction() {
  while (!Actions().empty()) {
    const Function newest = std::move(Actions().front());
    Actions().erase(Actions().begin());
    if (TryRun(newest)) return;
  }
  // Asking whether to quit would replace it.
  if (const Ref<UIAlert> question = GUtilUISuper::getUI<UIAlert>()) {
    TryRun(question->BackAction());
    return;
  }
  using enum Edition::SDKPlatform;
  const bool isJapaneseAndroid = Edition::sdkPlatform() == android_jp || Edition::sdkPlatform() == android_jp_test;
  TryRun(isJapaneseAndroid ? &PressPauseButton : &UIBattlePause::QuitBattle);
}

}  // namespace Tolvane
