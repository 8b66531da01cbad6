#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneGlobalMask.h"
#include "features/lobby/MainSceneManager.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/PlainScreen.h"
#include "features/lobby/UIAnnouncement.h"

namespace Tolvane {

void RegisterLobby(engine::TypeRegistry& types) {
  MainSceneManager::Provide<MainSceneGlobalManagerController>();

  types.Add<MainSceneGlobalMask>();
  types.Add<MainSceneManager>();
  types.Add<MainUIRoot>();
  types.Add<Mirel::View::Panel::PlainScreen>();
  types.Add<Mirel::View::Panel::MainScenePanel>();
  types.Add<UIAnnouncement>();
}

}  // namespace Tolvane
