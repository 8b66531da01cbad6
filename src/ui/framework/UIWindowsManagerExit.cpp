// UIWindowsManager: the question whether to leave the game.
#include "config/ManagerCsv.h"
#include "core/Edition.h"
#include "engine/app/App.h"
#include "model/GameState.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

// Returns false where the platform has no such dialog.
bool ShowPlatformExitDialog() {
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
      return false;
  }
}

}  // namespace

// In a window of its own above all others, since the player may want to leave because another one does not go away.
void UIWindowsManager::AskToExit() {
  if (ShowPlatformExitDialog()) return;
  if (currentState == GameState::GameStateUI && ShowQuitPanel()) return;
  exitQuestion_ = GUtilUISuper::show<UIAlert>("UIAlert", {}, false);
  if (!exitQuestion_) return;
  ManagerCsv& texts = GameTables();
  exitQuestion_->setData(texts.GetNameStatic("ExitGameTitle"), texts.GetNameStatic("ExitGameContent"));
  exitQuestion_->setButton(true, texts.GetNameStatic("ExitGameYes"), texts.GetNameStatic("ExitGameNo"));
  exitQuestion_->setListener([] { engine::App::Quit(); }, {});
  PutAboveAll(exitQuestion_->Owner());
}

bool UIWindowsManager::IsLeaving() const {
  return IsQuitPanelShown() || (exitQuestion_ && !exitQuestion_->IsClosing());
}

}  // namespace Tolvane
