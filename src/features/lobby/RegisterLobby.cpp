#include "engine/types/TypeRegistry.h"
#include "features/chat/UIChat.h"
#include "features/growth/HeroDevPanel.h"
#include "features/lobby/HaveNewView.h"
#include "features/lobby/HeroInfoControl.h"
#include "features/lobby/HeroInteraction.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainSceneGlobalMask.h"
#include "features/lobby/MainSceneManager.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/PlainScreen.h"
#include "features/lobby/UIAnnouncement.h"

namespace Tolvane {

void RegisterLobby(engine::TypeRegistry& types) {
  MainSceneManager::Provide<MainSceneGlobalManagerController>();

  types.Add<HaveNewView>();
  types.Add<HeroInteraction>();
  types.Add<LiuLiAnimStateComponet>();
  types.Add<MainCameraController>();
  types.Add<Mirel::View::Panel::HeroDevPanel>();
  types.Add<Mirel::View::Panel::HeroInfoControl>();
  types.Add<Mirel::View::Panel::MailShow>();
  types.Add<Mirel::View::Panel::MainMenuUI>();
  types.Add<UIChat>();
  types.Add<MainSceneGlobalMask>();
  types.Add<MainSceneManager>();
  types.Add<MainUIRoot>();
  types.Add<Mirel::View::Panel::PlainScreen>();
  types.Add<Mirel::View::Panel::MainScenePanel>();
  types.Add<UIAnnouncement>();
}

}  // namespace Tolvane
