// The services tab of UserSettingControl, which each operator fills in his own way.
#include "config/ManagerCsv.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/files/Options.h"
#include "engine/native/Device.h"
#include "engine/ui/Table.h"
#include "features/login/BindAccountControl.h"
#include "features/login/JPCustomerServiceWindow.h"
#include "features/login/UIShare.h"
#include "features/login/YijieHelper.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetworkAlertUI.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UtilWebViewHelp.h"
#include "ui/widgets/text/CustomInput.h"
#include "ui/widgets/text/UILabelLanguage.h"

namespace Tolvane::Mirel::View::Panel {

using Data::NetIO::ProtocolConstant;
using ScreenTools::StaticText;

namespace {

std::string Constant(std::string_view id) { return GameTables().GetClientPlatformConstant(id); }

void SetCaption(const Ref<ButtonEx>& button, std::string_view constant) {
  UILabelLanguage::AddDictionaryStatic(ScreenTools::Child<engine::Label>(button->Owner(), "label"), Constant(constant));
}

// The publisher's windows ask who is playing.
void OpenWithRole(void (OrvikHelper::*window)(const std::string&, const std::string&, const std::string&,
                                              const std::string&, int, int)) {
  const Data::Entity::SvrZone* zone = Data::Entity::ZoneRoleInfo::GetInstance().GetCurrZone();
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  (OrvikHelper::GetInstance().*window)(zone ? zone->zid : "", zone ? zone->name : "",
                                       ProtocolConstant::Instance().RoleID, player.Rolename(), player.Level(),
                                       player.Vip());
}

}  // namespace

void UserSettingControl::WireServices() {
  const struct {
    Ref<ButtonEx> button;
    const char* caption;
    const char* address;
    bool isOpenIn;
  } links[] = {{btn1, "FundsBtn", "URL_Funds", true},
               {btn2, "SpecificQuotientDerivationBtn", "URL_SpecificQuotientDerivationGoogle", false},
               {btn3, "PrivacyPolicyBtn", "URL_PrivacyPolicy", false},
               {btn4, "TermsOfUseBtn", "URL_TermsOfUseGoogle", false}};
  for (const auto& link : links) {
    SetCaption(link.button, link.caption);
    link.button->onClick.Add({this, [=, this] { GoWeb(Constant(link.address), link.isOpenIn); }});
  }
  SetCaption(btn5, "LinkData");
  btn5->onClick.Add({this, &UserSettingControl::JPWarningBindAccount});
  OfficialBtn->onClick.Add({this, [this] { GoWeb(engine::Options::Text("homePage"), false); }});
  ShareBtn->onClick.Add({this, &UserSettingControl::Share});
  copyBtn->onClick.Add({this, &UserSettingControl::CopyID});

  KefuBtn->onClick.Add([] { OpenWithRole(&OrvikHelper::OrvikShowCustomerService); });
  KrBindBtn->onClick.Add({this, &UserSettingControl::OpenUserCentre});
  KrGoActivityBtn->onClick.Add({this, &UserSettingControl::ActionCenter});

  ConsumptionQuestionBtn->onClick.Add({this, &UserSettingControl::ConsumptionQuestionBtnClick});
  BugReportBtn->onClick.Add({this, &UserSettingControl::BugReportBtnClick});
  SuggestBtn->onClick.Add([] { SendServiceMail("JpServiceEmailSuggestBody"); });
  OtherConditionBtn->onClick.Add([] { SendServiceMail("JpServiceEmailOtherBody"); });
  JPBindAccountViewBtn->onClick.Add({this, &UserSettingControl::ClickJPBindAccountViewBtn});
  JPSendMailViewBtn->onClick.Add({this, &UserSettingControl::ClickJPSendMailViewBtn});
  JPSendMailBtn->onClick.Add({this, &UserSettingControl::ClickJPSendMailBtn});
  JPGoStoreBtn->onClick.Add([] { JPSDKHelper::GetInstance().GotoAppStore(); });
}

void UserSettingControl::Quilt() {
  if (GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_YIJIE)
    return YijieHelper::GetInstance()->DoLogout();
  ScreenTools::Alert(StaticText("Sign out"), StaticText("SignOutQuestion"), [] {
    Data::Local::UserAccCacheMngr::GetInstance().SignOut();
    NetworkAlertUI::RestartGame();
  });
}

void UserSettingControl::GoWeb(const std::string& _url, bool _isOpenIn) { UtilWebViewHelp::ShowWeb(_url, _isOpenIn); }
void UserSettingControl::Share() { UIShare::Show(UIShare::kFromSettings); }

void UserSettingControl::CopyID() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  engine::Device::SetClipboard(session.Account + ',' + session.RoleID);
}

void UserSettingControl::ClickNeedHelp() {
  ScreenTools::Alert(StaticText(GlobalErrorCode::INFO_TITLE), StaticText(GlobalErrorCode::INFO_TO_BIND),
                     {this, [this] { BtnsClick(kServiceTab); }});
}

void UserSettingControl::alertQQYesHD() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  const std::string& user = session.LoginPhone.empty() ? session.LoginMail : session.LoginPhone;
  if (user.empty()) return UtilLog::LogError("没有手机或者邮箱 不能提交工单");
  UtilWebViewHelp::Clear();
  const std::string host = engine::Options::Text("ticketHost", "https://www.example.org/tickets");
  GoWeb(fmt::format("{}/index.html?user={}", host, YijieUtil::ToUrlEncode(user)), true);
}

// The Korean publisher

void UserSettingControl::OpenUserCentre() { OpenWithRole(&OrvikHelper::OrvikShowUserCenter); }

void UserSettingControl::ActionCenter() {
  const OrvikHelper& platform = OrvikHelper::GetInstance();
  const std::string host = engine::Options::Text("orvik.host", "https://platform.example.org");
  OrvikHelper::GetInstance().GoURL(
      fmt::format("{0}/redirect_login.html?redirectUrl={1}&gameCode={2}&sign={3}&timestamp={4}&userId={5}&fromType=app",
                  host, YijieUtil::ToUrlEncode(host + "/funZone/mission"),
                  engine::Options::Text("orvik.gameCode", "sample"), YijieUtil::ToUrlEncode(platform.currentSign),
                  YijieUtil::ToUrlEncode(platform.currentTimeStamp), YijieUtil::ToUrlEncode(platform.currentUserId)));
}

void UserSettingControl::OrvikMessageResult(bool hasUnReadMessage) {
  UtilLog::Log("unread messages: {}", hasUnReadMessage);
  if (redPoint) redPoint->SetActive(hasUnReadMessage);
}

// The Japanese service

void UserSettingControl::JPWarningBindAccount() {
  ScreenTools::Alert(Constant("JPWarningBindAccountTitle"), Constant("JPWarningBindAccountContent"),
                     {this, &UserSettingControl::JPBindAccountFunc});
}

void UserSettingControl::JPBindAccountFunc() { bindAccountControl->OpenPanel(nullptr); }

void UserSettingControl::ConsumptionQuestionBtnClick() {
  UIFrame::UISceneManager::getInstance().GoBackMainScene();
  JPCustomerServiceWindowManager::ShowJPCustomerServiceWindow(JPCustomerServiceWindowType::ConsumptionWindow);
}

void UserSettingControl::BugReportBtnClick() {
  UIFrame::UISceneManager::getInstance().GoBackMainScene();
  JPCustomerServiceWindowManager::ShowJPCustomerServiceWindow(JPCustomerServiceWindowType::BugReportWindow);
}

void UserSettingControl::HideViews() {
  for (const Ref<SceneObject>& view : views) view->SetActive(false);
  JpTable->Owner()->SetActive(false);
  SendMailView->SetActive(false);
}

void UserSettingControl::ClickJPBindAccountViewBtn() {
  HideViews();
  JPBindAccountViewBtn->SetState(ButtonEx::Normal, true);
}

void UserSettingControl::ClickJPSendMailViewBtn() {
  HideViews();
  SendMailView->SetActive(true);
}

void UserSettingControl::ClickJPSendMail() { JPSDKHelper::GetInstance().SendEmail("", "", ""); }

void UserSettingControl::ClickJPSendMailBtn() {
  JPSDKHelper::GetInstance().SendEmail(JPMailAdressInput->GetText(), JPMailTitleInput->GetText(),
                                       JPMailContentInput->GetText());
}

}  // namespace Tolvane::Mirel::View::Panel
