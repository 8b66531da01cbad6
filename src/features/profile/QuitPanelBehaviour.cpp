#include "features/profile/QuitPanelBehaviour.h"

#include "core/GUtilListener.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/files/Options.h"
#include "engine/native/Device.h"
#include "features/lobby/MainScenePanel.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"
#include "net/requests/RoleRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

// Above the dialog, which lies above all else.
void AskToOpen(const char* question, std::string address) {
  const Ref<UIAlert> alert = Alert(StaticText(GlobalErrorCode::INFO_TITLE), StaticText(question),
                                   [address = std::move(address)] { engine::Device::OpenUrl(address); });
  if (alert) UIWindowsManager::GetInstance().PutAboveAll(alert->Owner());
}

}  // namespace

bool QuitPanelBehaviour::Show() {
  if (!SharedPopup(current, "UI/Prefab/UserSetting/QuitPanel")) return false;
  current->CloseConfirmPanel();
  current->Owner()->SetActive(true);
  UIWindowsManager::GetInstance().PutAboveAll(current->Owner());
  UIWindowsManager::GetInstance().Open(current, {current.Get(), &QuitPanelBehaviour::Back});
  return true;
}

bool QuitPanelBehaviour::IsShown() { return current && current->Owner()->ActiveSelf(); }
void QuitPanelBehaviour::Back() { ScreenTools::IsShown(confirmPanel) ? CloseConfirmPanel() : CloseQuit(); }

void QuitPanelBehaviour::Awake() {
  OnClick(quitButton, {this, &QuitPanelBehaviour::OpenConfirmPanel});
  OnClick(closeButton, {this, &QuitPanelBehaviour::CloseQuit});
  OnClick(confirm, {this, &QuitPanelBehaviour::ClickQuit});
  OnClick(cannel, {this, &QuitPanelBehaviour::CloseConfirmPanel});
  OnClick(needHelp, {this, &QuitPanelBehaviour::ClickNeedHelp});
  OnClick(order, {this, &QuitPanelBehaviour::ClickOrder});
}

void QuitPanelBehaviour::Start() {
  const auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  SetText(_name, session.Account);
  SetText(_id, session.RoleID);
}

void QuitPanelBehaviour::OpenConfirmPanel() {
  Hide(messageBox);
  ScreenTools::Show(confirmPanel);
}

void QuitPanelBehaviour::CloseConfirmPanel() {
  UtilLog::Log("取消");
  ScreenTools::Show(messageBox);
  Hide(confirmPanel);
}

void QuitPanelBehaviour::CloseQuit() {
  UIWindowsManager::GetInstance().Close(*this);
  Owner()->SetActive(false);
  if (const auto& lobby = Mirel::View::Panel::MainScenePanel::current) lobby->OpenDrag();
}

void QuitPanelBehaviour::ClickNeedHelp() {
  UtilLog::Log("联系客服");
  AskToOpen(GlobalErrorCode::INFO_TO_CUSTOMER_SERVICE,
            engine::Options::Text("ticketHost", "https://www.example.org/tickets"));
}

void QuitPanelBehaviour::ClickOrder() {
  AskToOpen(GlobalErrorCode::INFO_TO_OFFICIAL_WEB, engine::Options::Text("homePage"));
}

// A server that is silent keeps nobody in the game, nor does a dialog that is closed meanwhile.
void QuitPanelBehaviour::ClickQuit() {
  constexpr double kPatience = 1;
  const Function quit = [] { engine::App::Quit(); };
  const auto logout = std::make_shared<Mirel::Data::NetIO::RoleLogoutLogic>();
  logout->OnSuccessfulDelegate += quit;
  GUtilListener::calledTime(quit, kPatience);
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(logout);
  if (engine::App::IsDeveloper()) UtilLog::LogError("Editor 模式下，退出函数不实际生效 @RoleLogoutLogic");
}

void QuitPanelBehaviour::Describe(engine::TypeInfo<QuitPanelBehaviour>& type) {
  FIELDS(_name, _id, messageBox, confirmPanel, closeButton, quitButton, confirm, cannel, needHelp, order);
}

void ProvideQuitPanelBehaviour() {
  UIWindowsManager::ShowQuitPanel = &QuitPanelBehaviour::Show;
  UIWindowsManager::IsQuitPanelShown = &QuitPanelBehaviour::IsShown;
}

}  // namespace Tolvane
