#include "features/shop/ResBarPanelController.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GlobalObjects.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/MoneyUIData.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace UIFrame;

void ResBarPanelController::UpdatePanel() {
  UIPanelBase::UpdatePanel();
  const auto data = DataAs<MoneyUIData>();
  if (!data || !data->uiscene) return;
  resources->SetActive(data->uiscene->uITopBarType != UITopBarType::NoTopBar);
  backButton->SetActive(data->uiscene->uIBackButtonType == UIBackButtonType::ShowBackButton);
  homeButton->SetActive(data->uiscene->uIHomeButtonType == UIHomeButtonType::ShowHomeButton);
  const bool hasOwnPhone = data->uiscene->uISceneID == UISceneID::MAIN_SCENE_NEW;
  phone->SetActive(data->uiscene->uIShowPhoneMode == UIShowPhoneMode::ShowPhone && !hasOwnPhone);
}

void ResBarPanelController::GoBack() { GlobalObjects::MainUIRoot->DoGoBackAction(); }
void ResBarPanelController::GoHome() { GlobalObjects::MainUIRoot->DoGoBackMain(); }

void ResBarPanelController::OpenPhone() { UISceneManager::getInstance().OpenPhone(); }

void ResBarPanelController::PhoneRemind(bool _isPlay) {
  if (!NewRemind) return;
  NewRemind->Owner()->SetActive(_isPlay);
  NewRemind->SetEnabled(_isPlay);
  if (_isPlay) NewRemind->Play("Remind");
}

void ResBarPanelController::Update() {
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(player.Level());
  stamina->SetText(level ? fmt::format("{}/{}", player.Stamina(), level->stamina_cap)
                         : engine::Text::Of(player.Stamina()));
  gold->SetText(UIUtil::GetToString(engine::Text::Of(player.Gold())));
  diamonds->SetText(UIUtil::GetToString(engine::Text::Of(player.TotalDiamond())));
}

void ResBarPanelController::Describe(engine::TypeInfo<ResBarPanelController>& type) {
  FIELDS(resources, backButton, homeButton, phone, stamina, gold, diamonds);
  OPTIONALS(NewRemind);
  METHODS(GoBack, GoHome, OpenPhone);
}

}  // namespace Tolvane::Mirel::View::Panel
