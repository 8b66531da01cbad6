#include "engine/types/TypeRegistry.h"
#include "features/lobby/HaveNewView.h"
#include "features/lobby/HeroInfoControl.h"
#include "features/lobby/HeroInteraction.h"
#include "features/lobby/LiuLiAnimStateComponet.h"
#include "features/lobby/MainBtn.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainSceneManager.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/TelphoneUI.h"
#include "features/lobby/UIAnnouncement.h"
#include "features/lobby/UIPublicity.h"
#include "features/lobby/UnlockNotificationPanel.h"
#include "features/lobby/UserPlayerHeadIconView.h"
#include "features/lobby/WheelMenu.h"
#include "features/lobby/retired/EmptySystems.h"
#include "features/lobby/retired/InteractionUtils.h"
#include "features/lobby/retired/LobbyPanels.h"
#include "features/lobby/retired/RolePose.h"
#include "features/lobby/retired/UIMainSenceAutoFlow.h"

namespace Tolvane {

void RegisterLobby(engine::TypeRegistry& types) {
  MainSceneManager::Provide<MainSceneGlobalManagerController>();

  types.Add<DevelopMainController>();
  types.Add<GiftCouponNumView>();
  types.Add<Grid>();
  types.Add<LoadingBackToMainUI>();
  types.Add<MoneyManager>();
  types.Add<Mirel::View::Panel::MPElement>();
  types.Add<Mirel::View::Panel::MoneyPanelUI>();
  types.Add<PresentMail>();
  types.Add<Mirel::View::Panel::UserLevelUp>();
  types.Add<HaveNewView>();
  types.Add<HeroInteraction>();
  types.Add<HeroInteractionCfgList>();
  types.Add<HeroInteractionSMB>();
  types.Add<InteractionUtils>();
  types.Add<LiuLiAnimState>();
  types.Add<LiuLiAnimStateComponet>();
  types.Add<MainCameraController>();
  types.Add<Mirel::View::Panel::HeroInfoControl>();
  types.Add<Mirel::View::Panel::MailShow>();
  types.Add<Mirel::View::Panel::MainMenuUI>();
  types.Add<MainSceneManager>();
  types.Add<MainUIRoot>();
  types.Add<RolePose>();
  types.Add<Mirel::View::Panel::TelphoneUI>();
  types.Add<Mirel::View::Panel::MainScenePanel>();
  types.Add<UIAnnouncement>();
  types.Add<UIMainSenceAutoFlow>();
  types.Add<UIPublicity>();
  types.Add<UserPlayerHeadIconView>();
  types.Add<Mirel::View::Panel::UnlockNotificationPanel>();

  using Sequence = GestureSequenceTypes;
  types.AddEnum<Sequence>("Tolvane.GestureSequenceTypes", VALUES(Sequence, None, Once, Sequence, Mult));
  using Gesture = GestureResult::GestureTypes;
  types.AddEnum<Gesture>("Tolvane.GestureResult.GestureTypes",
                         VALUES(Gesture, Unknown, Click, LongPress, Swipe, Knead));
  using Swipe = GestureResult::SwipeDirectionTypes;
  types.AddEnum<Swipe>("Tolvane.GestureResult.SwipeDirectionTypes", VALUES(Swipe, Unknown, Up, Down, Left, Right));
  types.Add<MainBtn>();
}

}  // namespace Tolvane
