// The second half of LoginFormal: from the end of the opening to the role login view.
#include "assets/LoginMsgProxy.h"
#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/lobby/UIAnnouncement.h"
#include "features/login/EntryOptionView.h"
#include "features/login/LoginFormal.h"
#include "features/login/RoleLoginView.h"
#include "features/profile/UserSettingComponent.h"
#include "model/player/SystemNoticeMngr.h"
#include "net/NetMsgErrorCodeManager.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"
#include "net/requests/NoticeRequests.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Data::Entity::SystemNoticeMngr;
using Data::Entity::UserLoginType;
using Data::Local::UserAccCacheMngr;

namespace {

constexpr const char* kTokenExpired = "ASE0001";
constexpr const char* kUnknownFailure = "-100";

bool SignsInByPlatformId(UserLoginType type) {
  using enum UserLoginType;
  return type == qq || type == wechat || type == jp_google || type == jp_fb;
}

// For the log: a platform's id signs in on its own, and phone numbers and addresses are private.
std::string LoggedName(const Data::Entity::UserAccCache& account) {
  if (SignsInByPlatformId(account.logintype)) return account.nickName;
  if (account.logintype == UserLoginType::phone) return UserSettingComponent::MaskPhone(account.name);
  if (account.logintype == UserLoginType::email) return UserSettingComponent::MaskEmail(account.name);
  return account.name;
}

void StopLoginFetch() {
  if (LoginMsgProxy::GetInstance()) ProtocolManager::GetInstance().loginCoroutine.Stop();
}

void ShowCodeOr(const std::string& code, const std::string& fallbackKey) {
  if (const auto text = NetMsgErrorCodeManager::GetInstance().GetItem(code))
    NetworkAlertUI::TryShowWarningTipBox(*text);
  else
    NetworkAlertUI::TryShowWarningTipByTag(fallbackKey);
}

}  // namespace

void LoginFormal::Send(const std::shared_ptr<NetMsgBase>& request) {
  const auto end = [sent = request.get()] { sent->Cancel(); };
  request->OnErrorDelegate += [end](const std::string&) { end(); };
  request->OnTimeOutDelegate += [end](engine::HttpState) { end(); };
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
}

// The account server

void LoginFormal::ChechAccServerState() {
  const auto request = std::make_shared<AccountServerState>();
  request->OnSuccessfulDelegate += {this, &LoginFormal::AfterCheckServerState};
  request->OnFailedDelegate += {this, &LoginFormal::ChechAccServerStateFail};
  request->OnErrorDelegate += {this, &LoginFormal::ChechAccServerStateError};
  request->OnTimeOutDelegate += {this, &LoginFormal::ChechAccServerTimeout};
  Send(request);
}

void LoginFormal::ChechAccServerStateFail(Text) {
  const GlobalErrorMsgManager& texts = GlobalErrorMsgManager::GetInstance();
  NetworkAlertUI::ShowRestart(texts.GetItem(GlobalErrorCode::NOTICE_TITLE),
                              texts.GetItem(GlobalErrorCode::CAN_NOT_CONNECT_TO_SERVER));
}

void LoginFormal::AfterCheckServerState() {
  const int client = GlobalConstant::CLIENT_VERSION();
  if (client == GlobalConstant::CLIENT_VERSION_YIJIE) return StartYijieLogin();
  if (client == GlobalConstant::CLIENT_VERSION_ORVIK) return StartOrvikLogin();
  LoginProgress();
}

// The cached account

void LoginFormal::LoginProgress() {
  const Data::Entity::UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
  if (!account) return SwitchSubView(LoginSubView::uninit, LoginSubView::entryOptionView);
  if (UserAccCacheMngr::GetInstance().HasSignedOut())
    return SwitchSubView(LoginSubView::uninit, LoginSubView::selectAccView);
  const bool byPlatformId = SignsInByPlatformId(account->logintype);
  UtilLog::Log("Signing in {}, login type {}", LoggedName(*account), account->typeStr());

  std::shared_ptr<NetMsgBase> request;
  if (byPlatformId)
    request = std::make_shared<RegistUserByThirdParty>(account->name, account->typeStr(), account->nickName, "");
  else
    request = std::make_shared<AccountTokenLogin>(account->name, account->token, account->typeStr(), account->nickName);
  request->OnSuccessfulDelegate += {this, &LoginFormal::DefaultUserLoginSucc};
  request->OnFailedDelegate += {this, &LoginFormal::DefaultUserLoginFail};
  request->OnErrorDelegate += {this, &LoginFormal::DefaultUserLoginError};
  if (byPlatformId) return ProtocolManager::GetInstance().SendNormalMassage(request);
  request->OnTimeOutDelegate += {this, &LoginFormal::DefaultUserLoginTimeout};
  Send(request);
}

// The reply may bring a new token, and the next sign-in needs that one.
void LoginFormal::DefaultUserLoginSucc() {
  UserAccCacheMngr::GetInstance().AddLastLoginAccCache();
  TryShowGameZoneNotice();
}

void LoginFormal::DefaultUserLoginFail(Text text) {
  UtilLog::LogError("自动登录 失败:" + text);
  const auto request = GuestSignIn();
  if (!request) return ShowSignInRefused(text);
  request->OnSuccessfulDelegate += {this, &LoginFormal::DefaultUserLoginSucc};
  request->OnFailedDelegate += {this, &LoginFormal::ShowSignInRefused};
  request->OnErrorDelegate += {this, &LoginFormal::DefaultUserLoginError};
  request->OnTimeOutDelegate += {this, &LoginFormal::DefaultUserLoginTimeout};
  Send(request);
}

void LoginFormal::ShowSignInRefused(Text code) {
  if (code != kTokenExpired) return SwitchSubView(LoginSubView::uninit, LoginSubView::accLoginErrorView);
  SwitchSubView(LoginSubView::uninit, LoginSubView::accLoginByPWView);
  NetworkAlertUI::TryShowWarningTipByTag(kTokenExpired);
}

// The token may have expired, or the reply that brought the next one may have been lost.
std::shared_ptr<NetMsgBase> LoginFormal::GuestSignIn() {
  const Data::Entity::UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
  if (!account || account->logintype != UserLoginType::guest || account->password.empty()) return nullptr;
  return std::make_shared<LoginByPassword>(account->name, account->password, account->typeStr());
}

// Who is not signed in for now chooses his account again. Among the entry options a guest would make another one.
void LoginFormal::DefaultUserLoginError(Text code) {
  SwitchSubView(LoginSubView::uninit, LoginSubView::selectAccView);
  LoginError(code);
}

void LoginFormal::DefaultUserLoginTimeout(engine::HttpState status) {
  SwitchSubView(LoginSubView::uninit, LoginSubView::selectAccView);
  LoginTimeout(status);
}

void LoginFormal::LoginError(Text code) {
  ShowCodeOr(code, GlobalErrorCode::CAN_NOT_CONNECT_TO_SERVER);
  StopLoginFetch();
}

void LoginFormal::LoginTimeout(engine::HttpState) {
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::TIME_OUT_CONNECT_TO_SERVER);
  StopLoginFetch();
}

void LoginFormal::loginFailed(Text text) {
  if (text == kUnknownFailure)
    NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::SERVER_OR_NETWORK_ERROR);
  else
    ShowCodeOr(text, GlobalErrorCode::SERVER_OR_NETWORK_ERROR);
  StopLoginFetch();
}

// Accounts of other platforms

void LoginFormal::RegisterPlatformAccount(UserLoginType type, Text id, Text nickname, Text sign, Function onSuccess,
                                          Delegate<void(Text)> onRefusal) {
  UtilLog::Log("Platform sign-in, login type {}", TypeText(type));
  if (id.empty()) return UtilLog::Log("The platform has named no id");  // all such players would share one account
  // Who is on his way into the game would take the new account's session there.
  roleLoginView->StopEntering();
  const auto request = std::make_shared<RegistUserByThirdParty>(id, TypeText(type), nickname, sign);
  request->OnSuccessfulDelegate += std::move(onSuccess);
  request->OnFailedDelegate += std::move(onRefusal);
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void LoginFormal::StartYijieLogin() { YijieHelper::GetInstance()->DoLogin(this); }

// A platform login without an id counts as failed. The next attempt waits for a later frame, so that a platform that
// fails at once cannot recurse.
void LoginFormal::OnLoginMessage(bool loginSucc, Text channelUserID, Text, Text, Text username) {
  if (loginSucc && !channelUserID.empty())
    YijieRegist(channelUserID, username);
  else
    CallLater("StartYijieLogin", 0);
}

void LoginFormal::YijieRegist(Text token, Text nickname) {
  RegisterPlatformAccount(UserLoginType::yijie, token, nickname, "", {this, &LoginFormal::successfulQQRegist},
                          &NetworkAlertUI::ShowRestartOnFailed);
}

void LoginFormal::QQRegist(Text token, Text nickname) {
  RegisterPlatformAccount(UserLoginType::qq, token, nickname, "", {this, &LoginFormal::successfulQQRegist});
}

void LoginFormal::WeixinRegist(Text token, Text nickname) {
  RegisterPlatformAccount(UserLoginType::wechat, token, nickname, "", {this, &LoginFormal::successfulQQRegist});
}

void LoginFormal::successfulQQRegist() {
  UtilLog::Log("Finish RegistAndLoginThirdPart");
  successfulWeixinRegist();
}

void LoginFormal::OrvikUIEvent(OrvikHelper::OrvikUIEventType type) {
  if (type == OrvikHelper::OrvikUIEventType::AuthWindowClose) AfterOrvikShowPermissionWindow();
  if (type == OrvikHelper::OrvikUIEventType::AnnouceWindowClose) AfterOrvikShowAnnouce();
}

void LoginFormal::AfterOrvikShowPermissionWindow() { OrvikHelper::GetInstance().OrvikShowAnnouce(); }

void LoginFormal::StartOrvikLogin() { OrvikHelper::GetInstance().OrvikLogin(); }

void LoginFormal::OrvikLoginResult(bool isSucc, Text id, Text sign, Text msg) {
  if (!isSucc || id.empty()) {
    UtilLog::Log(msg);
    return CallLater("StartOrvikLogin", 0);
  }
  OrvikHelper::GetInstance().OrvikShowAds();
  OrvikRegistAndLoginThirdPart(id, sign);
}

void LoginFormal::OrvikRegistAndLoginThirdPart(Text id, Text sign) {
  RegisterPlatformAccount(UserLoginType::orvik, id, "", sign, {this, &LoginFormal::successfulQQRegist});
}

void LoginFormal::OnJpFacebookLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnJpLoginComplete(isSucc, id, name, msg, UserLoginType::jp_fb);
}

void LoginFormal::OnJpGoogleLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnJpLoginComplete(isSucc, id, name, msg, UserLoginType::jp_google);
}

void LoginFormal::OnTwitterLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnJpLoginComplete(isSucc, id, name, msg, UserLoginType::jp_Twitter);
}

void LoginFormal::OnIOSGameCenterLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnJpLoginComplete(isSucc, id, name, msg, UserLoginType::jp_IOSGameCenter);
}

void LoginFormal::OnJpLoginComplete(bool isSucc, Text id, Text name, Text msg, UserLoginType type) {
  if (!isSucc || id.empty()) return UtilLog::Log("The platform login of type {} failed: {}", TypeText(type), msg);
  jPSelectLoginView->Hide();
  JpRegist(id, name, type);
}

void LoginFormal::JpRegist(Text token, Text name, UserLoginType userLoginType) {
  RegisterPlatformAccount(userLoginType, token, name, "", {this, &LoginFormal::finishJPRegist},
                          {this, [this](Text) { ChoosePlatform(); }});
}

void LoginFormal::finishJPRegist() {
  UtilLog::Log("JP Finish RegistAndLoginThirdPart");
  UserAccCacheMngr::GetInstance().AddLastLoginAccCache();
  FetchGameNotice();
}

// Zone notices

void LoginFormal::TryShowGameZoneNotice() {
  SystemNoticeMngr::GetInstance().CurrentPopZoneNoticeIndex = 0;
  const auto request = std::make_shared<GetGameZoneNotice>();
  request->OnSuccessfulDelegate += {this, &LoginFormal::GetNoticeSuccessful};
  request->OnFailedDelegate += {this, &LoginFormal::GetNoticeFail};
  request->OnErrorDelegate += {this, &LoginFormal::GetNoticeError};
  request->OnTimeOutDelegate += {this, &LoginFormal::GetNoticeTimeOutDelegate};
  Send(request);
}

void LoginFormal::GetNoticeSuccessful() {
  const SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  if (notices.CurrentPopZoneNoticeIndex < std::ssize(notices.popZoneEntryNoticeList)) {
    SwitchSubView(currView_, LoginSubView::zoneNoticeView);
    if (const auto board = GUtilUISuper::getUI<UIAnnouncement>()) {
      board->openTitle = notices.popZoneEntryNoticeList[notices.CurrentPopZoneNoticeIndex]->ID;
      return;
    }
  }
  SwitchSubView(currView_, LoginSubView::roleLoginView);
}

void LoginFormal::GetNoticeFail(Text) { SwitchSubView(currView_, LoginSubView::roleLoginView); }

}  // namespace Tolvane::Mirel::View::Panel
