#include "features/lobby/MainUIRoot.h"

#include "assets/PreLoadingComp.h"
#include "core/GlobalObjects.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {

using namespace Mirel::View::UIFrame;

void MainUIRoot::DoGoBackAction() { UIWindowsManager::GetInstance().DoCloseAction(); }
void MainUIRoot::DoGoBackMain() { UISceneManager::getInstance().GoBackMainScene(); }

void MainUIRoot::Awake() {
  GlobalObjects::MainUIRoot = this;
  UIWindowsManager::GetInstance().ChangeGameState(UIWindowsManager::GameState::GameStateUI);
}

// After a battle the play mode opens the screen on top of the stack, and closes the loading screen.
void MainUIRoot::Start() {
  UISceneManager& screens = UISceneManager::getInstance();
  if (screens.GetUiSceneStacksCount() == 0) screens.Goto(nullptr, StateOf(UISceneID::MAIN_SCENE_NEW));
  if (PreLoadingComp::mode() == PreLoadingComp::LoadMode::LoadingFromBattle) return;
  if (Ref<PreLoadingComp> loading = PreLoadingComp::GetInstance()) loading->Unload();
}

void MainUIRoot::Describe(engine::TypeInfo<MainUIRoot>& type) {
  type.Method("DoGoBackAction", &MainUIRoot::DoGoBackAction).Method("DoGoBackMain", &MainUIRoot::DoGoBackMain);
}

}  // namespace Tolvane
