#include "features/guide/GuideScenePanel.h"

#include "assets/UtilStringDFA.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/Edition.h"
#include "core/GlobalErrorCode.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextInput.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/RoleRequests.h"
#include "platforms/AdjustJP.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using Data::NetIO::ProtocolManager, Data::NetIO::RoleRenameLogic;

namespace {

void ReportInJapan(const std::string& event) {
  if (Edition::languageDefault() == Edition::Language::jp)
    GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(event);
}

}  // namespace

void GuideScenePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  newNameInput->onChange.Add({this, &GuideScenePanel::CheckName});
  ScreenTools::OnClick(newNameConfirmBtn, {this, &GuideScenePanel::Confirm});
}

void GuideScenePanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(data);
  newNameConfirmBtn->SetIsEnabled(false);
  idleSteps_ = 0;
  ReportEntering();
}

void GuideScenePanel::ReportEntering() {
  using namespace Guide::Event;
  Framework::Event::EventEngine::FireEvent_UIGuide(GuideUIEvent(UIEvtType::EnterInitialGuideScene, ""));
}

void GuideScenePanel::Update() {
  constexpr int kPatience = 60;
  idleSteps_ = IsLedOn() ? 0 : idleSteps_ + 1;
  if (idleSteps_ == kPatience) UIFrame::UISceneManager::getInstance().GoBackMainScene();
}

// By the form, a lesson, what is shown before one, a reply that may bring one, or the battle after it.
bool GuideScenePanel::IsLedOn() const {
  const Playmode::IPlayMode* battle = Playmode::PlayModeMngr::CurrentMode();
  return newNameContainer->ActiveSelf() || Guide::GuideLessonExecutor::GetInstance().isRunning() ||
         MngrAntMethod::instance()->GetCurrPlayListLen() > 0 ||
         ProtocolManager::GetInstance().IsAngNormalMsgNotHandled() ||
         (battle && battle->GetState() >= Playmode::PlayModeState::LoadIn);
}

// The name

void GuideScenePanel::ShowNewNamePanel() {
  if (!current) return;
  current->newNameContainer->SetActive(true);
  ReportInJapan(AdjustJP::JP_ADJUST_EVENT_GUIDE_NAME());
}

void GuideScenePanel::CheckName() {
  const std::string name = engine::Text::Trim(newNameInput->Value());
  if (name != newNameInput->Value()) newNameInput->SetValue(name);
  newNameConfirmBtn->SetIsEnabled(engine::Text::Length16(name) > 1);
}

void GuideScenePanel::Confirm() {
  if (ScreenTools::IsBusy()) return;
  ReportInJapan(AdjustJP::JP_ADJUST_EVENT_GUIDE_NAME_FINISH());
  nickName_ = engine::Text::Trim(newNameInput->Value());
  if (UtilStringDFA::IsHasFuck(nickName_)) return ScreenTools::Warn(GlobalErrorCode::NAME_ILLEGAL);
  const auto request = std::make_shared<RoleRenameLogic>(nickName_);
  request->OnSuccessfulDelegate += {this, &GuideScenePanel::SyncGuide};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void GuideScenePanel::SyncGuide() {
  UtilLog::Log("SyncGuide");
  CurrentPlayer().SetRolename(nickName_);
  UtilLog::Log("SyncSucc");
  newNameContainer->SetActive(false);
  ReportEntering();
  UtilLog::Log("continue to next guide step");
}

void GuideScenePanel::Describe(engine::TypeInfo<GuideScenePanel>& type) {
  FIELDS(newNameContainer, newNameInput, newNameConfirmBtn);
}

}  // namespace Tolvane::Mirel::View::Panel
