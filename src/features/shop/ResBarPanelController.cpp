#include "features/shop/ResBarPanelController.h"

#include "core/GlobalObjects.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/MoneyUIData.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace UIFrame;

void ResBarPanelController::UpdatePanel() {
  UIPanelBase::UpdatePanel();
  const auto data = DataAs<MoneyUIData>();
  if (!data || !data->uiscene) return;
  resources->SetActive(data->uiscene->uITopBarType != UITopBarType::NoTopBar);
  backButton->SetActive(data->uiscene->uIBackButtonType == UIBackButtonType::ShowBackButton);
  homeButton->SetActive(data->uiscene->uIHomeButtonType == UIHomeButtonType::ShowHomeButton);
}

void ResBarPanelController::GoBack() { GlobalObjects::MainUIRoot->DoGoBackAction(); }
void ResBarPanelController::GoHome() { GlobalObjects::MainUIRoot->DoGoBackMain(); }

void ResBarPanelController::PhoneRemind(bool _isPlay) {
  if (!NewRemind) return;
  NewRemind->Owner()->SetActive(_isPlay);
  NewRemind->SetEnabled(_isPlay);
  if (_isPlay) NewRemind->Play("Remind");
}

void ResBarPanelController::Update() {
  stamina->SetText(engine::Text::Of(CurrentPlayer().Stamina()));
  gold->SetText(engine::Text::Of(CurrentPlayer().Gold()));
  diamonds->SetText(engine::Text::Of(CurrentPlayer().TotalDiamond()));
}

void ResBarPanelController::Describe(engine::TypeInfo<ResBarPanelController>& type) {
  using Self = ResBarPanelController;
  type.Field("resources", &Self::resources)
      .Field("backButton", &Self::backButton)
      .Field("homeButton", &Self::homeButton);
  type.Field("stamina", &Self::stamina).Field("gold", &Self::gold).Field("diamonds", &Self::diamonds);
  type.Optional("NewRemind", &Self::NewRemind);
  type.Method("GoBack", &Self::GoBack).Method("GoHome", &Self::GoHome);
}

}  // namespace Tolvane::Mirel::View::Panel
