#include "ui/framework/UIWindowsManager.h"

#include "config/Edition.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "net/NetworkAlertUI.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::UIFrame;

// Only the Japanese and Korean platforms have such a dialog.
void ShowExitDialog() {
  using enum Edition::SDKPlatform;
  switch (Edition::sdkPlatform()) {
    case android_jp:
    case android_jp_test:
      return JPSDKHelper::GetInstance().GameExit();
    case android_kr_one:
    case android_kr_google:
    case android_kr_one_test:
    case android_kr_google_test:
      return OrvikHelper::GetInstance().OrvikExit();
    default:
      return;
  }
}

}  // namespace

void UIWindowsManager::RemoveAction() {
  if (!closeActions.empty()) closeActions.pop_back();
}

void UIWindowsManager::DoCloseAction() {
  if (currentState == GameState::GameStateInBattle) return;
  if (currentState == GameState::GameStateUI) return BackInLobby();
  UtilLog::Log(currentState == GameState::GameStateLogin ? "DoCloseAction GameStateLogin"
                                                         : "DoCloseAction GameStateNone");
  ShowExitDialog();
}

void UIWindowsManager::BackInLobby() {
  UtilLog::Log("DoCloseAction GameStateUI");
  DropDeadActions();
  const bool isHeld =
      NetworkAlertUI::CheckIsBlockIngUser() || Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning();
  const bool isOnMainScreen =
      UISceneManager::getInstance().GetCurrentUISceneState()->SceneID == UISceneID::MAIN_SCENE_NEW;
  if (isHeld || (isOnMainScreen && Count() <= 1)) return ShowExitDialog();
  RunTopAction();
}

void UIWindowsManager::CloseAllAndGoBackMain() {
  constexpr int kMostActions = 100;  // actions may open further windows without end
  for (int ran = 0; ran < kMostActions; ++ran) {
    DropDeadActions();
    const int before = Count();
    if (before <= 1) return;
    RunTopAction();
    if (Count() == before) RemoveAction();
  }
  if (Count() <= 1) return;
  engine::Log::Error("windows are still opening after {} were closed; the rest is dropped", kMostActions);
  closeActions.resize(1);
}

void UIWindowsManager::DropDeadActions() {
  std::erase_if(closeActions, [](const CloseAction& action) { return !action; });
}

void UIWindowsManager::RunTopAction() {
  if (closeActions.empty()) return;
  const CloseAction top = closeActions.back();  // a copy, since it usually pops itself
  try {
    top();
  } catch (...) {
    engine::Log::Caught();
  }
}

void UIWindowsManager::Describe(engine::TypeInfo<UIWindowsManager>& type) {
  using Self = UIWindowsManager;
  type.Static("GetInstance", +[] { return Ref<Self>(&GetInstance()); });
  METHODS(AddCloseAction, RemoveAction, ClearActions, CloseAllAndGoBackMain, DoCloseAction, ChangeGameState);
}

}  // namespace Tolvane
