#include "features/login/NotifyJpUserWindow.h"

#include "assets/_DocumentFlow.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

// Other editions have no such texts.
void OpenPage(const char* android, const char* ios) {
  using enum Edition::SDKPlatform;
  const auto platform = Edition::sdkPlatform();
  std::string address;
  if (platform == android_jp || platform == android_jp_test) address = GameTables().GetClientPlatformConstant(android);
  if (platform == ios_jp || platform == ios_jp_test) address = GameTables().GetClientPlatformConstant(ios);
  UtilWebViewHelp::ShowWeb(address, false);
}

}  // namespace

void NotifyJpUserWindow::Awake() {
  OnClick(CheckProtoBtn, {this, &NotifyJpUserWindow::OnClickCheckProtoBtn});
  OnClick(AgreeProtoTextBtn, {this, &NotifyJpUserWindow::OnClickCheckProtoBtn});
  OnClick(AgreePrivacyTextBtn, {this, &NotifyJpUserWindow::OnClickAgreePrivacyBtn});
  OnClick(CancelBtn, {this, &NotifyJpUserWindow::OnClickCancelBtn});
  OnClick(ConfirmBtn, {this, &NotifyJpUserWindow::OnClickConfirmBtn});
  AgreeProtoToggle->onChange.Add({this, &NotifyJpUserWindow::OnToggle});
  AgreePrivacyToggle->onChange.Add({this, &NotifyJpUserWindow::OnToggle});
  OnToggle();
  SetText(CheckProtoBtnText, StaticText("jp_CheckProto"));
  SetText(ProtoContentText, GameTables().GetClientPlatformConstant("UserProtoContent_JP"));
  scrollBar->SetValue(0.01f);
}

void NotifyJpUserWindow::OnToggle() {
  isAgreeProto = AgreeProtoToggle->Value();
  isAgreePrivacy = AgreePrivacyToggle->Value();
  SetSpriteName(ChildAt<engine::Sprite>(ConfirmBtn->Owner(), 0),
                isAgreeProto && isAgreePrivacy ? "Button_Y_Normal" : "Button_M_Normal");
}

void NotifyJpUserWindow::OnClickCheckProtoBtn() { OpenPage("URL_TermsOfUseGoogle", "URL_TermsOfUseIOS"); }
void NotifyJpUserWindow::OnClickAgreePrivacyBtn() { OpenPage("URL_PrivacyPolicy", "URL_PrivacyPolicy"); }

void NotifyJpUserWindow::OnClickCancelBtn() { Warn("jp_ProtoRefused"); }

void NotifyJpUserWindow::OnClickConfirmBtn() {
  if (!AgreeProtoToggle->Value() || !AgreePrivacyToggle->Value()) return;
  Owner()->SetActive(false);
  Data::NetIO::ProtocolConstant::SetIsJpUserReadProto(1);
  confirmAction();
  _DocumentFlow::AllFinished();
}

void NotifyJpUserWindow::Describe(engine::TypeInfo<NotifyJpUserWindow>& type) {
  FIELDS(CheckProtoBtn, CancelBtn, ConfirmBtn, AgreeProtoTextBtn, AgreePrivacyTextBtn, AgreeProtoToggle,
         AgreePrivacyToggle, CheckProtoBtnText, CancelBtnText, ConfirmBtnText, AgreeProtoToggleText, TitleText,
         ProtoContentText, scrollBar);
}

// On demand

Ref<NotifyJpUserWindow> NotifyJpUserWindowManager::GetBox() {
  if (!boxContainer_)
    boxContainer_ = AssetsManager::LoadAndInstantiate("UI/Prefab/NotifyJpUserWindow/NotifyJpUserWindow",
                                                      AssetsManager::AssetsType::Guide);
  if (!boxContainer_) return nullptr;
  const auto window = boxContainer_->Get<NotifyJpUserWindow>();
  if (!window) UtilLog::LogError("_boxContainer 所属的prefab资源未配置NotifyJpUserWindow");
  return window;
}

void NotifyJpUserWindowManager::ShowNotifyJpUserWindow(Function action) {
  const Ref<NotifyJpUserWindow> window = GetBox();
  if (!window) return;
  window->SetConfirmAction(std::move(action));
  window->Show();
}

}  // namespace Tolvane::Mirel::View::Panel
