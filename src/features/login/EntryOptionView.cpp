#include "features/login/EntryOptionView.h"

#include "core/Edition.h"
#include "core/UtilLog.h"
#include "features/login/LoginFormal.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"
#include "platforms/JPSDKHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Data::Local::UserAccCacheMngr;
using enum Edition::SDKPlatform;

namespace {

bool IsOneOf(std::initializer_list<Edition::SDKPlatform> editions) {
  return std::ranges::count(editions, Edition::sdkPlatform()) > 0;
}

bool HasAccount() { return UserAccCacheMngr::GetInstance().GetCurrUser() != nullptr; }

}  // namespace

// EntryOptionView

void EntryOptionView::Show() {
  RegAndLoginSubView::Show();
  JpFbLoginBtn->Owner()->SetActive(false);
  JpGoogleLoginBtn->Owner()->SetActive(false);
  WeChatLoginBtn->Owner()->SetActive(
      IsOneOf({android_taptap, android_kr_one, android_kr_google, android_kr_one_test, android_kr_google_test}));
  if (Edition::languageDefault() == Edition::Language::jp) VisitorBtn->Owner()->SetActive(false);
}

void EntryOptionView::AssignUIEvent() {
  LoginBtn->onClick.Add({this, &EntryOptionView::OnClickLoginBtn});
  RegistBtn->onClick.Add({this, &EntryOptionView::OnClickRegistBtn});
  VisitorBtn->onClick.Add({this, &EntryOptionView::OnClickVisitorBtn});
  QQLoginBtn->onClick.Add({this, &EntryOptionView::OnClickQQLoginBtn});
  WeChatLoginBtn->onClick.Add({this, &EntryOptionView::OnClickWeChatLoginBtn});
  JpFbLoginBtn->onClick.Add({this, &EntryOptionView::OnClickJpFbLoginBtn});
  JpGoogleLoginBtn->onClick.Add({this, &EntryOptionView::OnClickJpGoogleLoginBtn});
}

void EntryOptionView::OnClickLoginBtn() {
  if (ScreenTools::IsBusy()) return;
  ctrl->SwitchSubView(LoginSubView::entryOptionView, LoginSubView::accLoginByPWView);
}

void EntryOptionView::OnClickRegistBtn() {
  if (ScreenTools::IsBusy()) return;
  ctrl->SwitchSubView(LoginSubView::entryOptionView, LoginSubView::accRegisterByEmailView);
}

void EntryOptionView::OnClickVisitorBtn() { RegisterGuest({this, &EntryOptionView::successfulRegistGuest}); }

void EntryOptionView::successfulRegistGuest() {
  UserAccCacheMngr::GetInstance().AddLastLoginAccCache();
  ctrl->TryShowGameZoneNotice();
}

void EntryOptionView::OnClickQQLoginBtn() {
  UtilLog::Log("DoQQLogin");
  NativeBridge::Call("DoQQLogin");
}

void EntryOptionView::OnClickWeChatLoginBtn() {
  UtilLog::Log("AccountWeixinKey");
  const auto request = std::make_shared<AccountWeixinKey>();
  request->OnSuccessfulDelegate += {this, &EntryOptionView::SuccessfulGet};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void EntryOptionView::SuccessfulGet() {
  UtilLog::Log("DoWXLogin");
  const AccountWeixinKey::Keys& keys = AccountWeixinKey::Received();
  NativeBridge::Call("DoWXLogin", {keys.APPID, keys.SecureKey});
}

void EntryOptionView::OnClickJpFbLoginBtn() { JPSDKHelper::GetInstance().DoFacebookLogin(); }
void EntryOptionView::OnClickJpGoogleLoginBtn() { JPSDKHelper::GetInstance().DoGoogleLogin(); }
void EntryOptionView::OnClickYijieLogin() { YijieHelper::GetInstance()->DoLogin(this); }

void EntryOptionView::OnLoginMessage(bool loginSucc, Text channelUserID, Text, Text, Text username) {
  if (loginSucc && !channelUserID.empty()) ctrl->YijieRegist(channelUserID, username);
}

void EntryOptionView::Describe(engine::TypeInfo<EntryOptionView>& type) {
  FIELDS(LoginBtn, RegistBtn, VisitorBtn, QQLoginBtn, WeChatLoginBtn, JpFbLoginBtn, JpGoogleLoginBtn);
  METHODS(OnClickYijieLogin);
}

// JPSelectLoginView

void JPSelectLoginView::ShowSelectJPLogin(FinishGuestLogin finishAction) {
  Show();
  finishGuestLogin_ = std::move(finishAction);
  GoogleBtn->Owner()->SetActive(IsOneOf({android_jp, android_jp_test}));
  GameCenterBtn->Owner()->SetActive(IsOneOf({ios_jp, ios_jp_test}));
  BackBtn->Owner()->SetActive(HasAccount());
}

Function JPSelectLoginView::BackAction() {
  return HasAccount() ? Function{this, &JPSelectLoginView::OnClickBackBtn} : Function();
}

void JPSelectLoginView::AssignUIEvent() {
  GoogleBtn->onClick.Add({this, &JPSelectLoginView::OnClickGoogleBtn});
  FacebookBtn->onClick.Add({this, &JPSelectLoginView::OnClickFacebookBtn});
  TwitterBtn->onClick.Add({this, &JPSelectLoginView::OnClickTwitterBtn});
  GameCenterBtn->onClick.Add({this, &JPSelectLoginView::OnClickGameCenterBtn});
  MailBtn->onClick.Add({this, &JPSelectLoginView::OnClickMailBtn});
  GuestBtn->onClick.Add({this, &JPSelectLoginView::OnClickGuestBtn});
  BackBtn->onClick.Add({this, &JPSelectLoginView::OnClickBackBtn});
  hackLeftBtn->onClick.Add({this, &JPSelectLoginView::OnClickHackLeftBtn});
  hackRightBtn->onClick.Add({this, &JPSelectLoginView::OnClickHackRightBtn});
}

void JPSelectLoginView::OnClickGoogleBtn() { JPSDKHelper::GetInstance().DoGoogleLogin(); }
void JPSelectLoginView::OnClickFacebookBtn() { JPSDKHelper::GetInstance().DoFacebookLogin(); }
void JPSelectLoginView::OnClickTwitterBtn() { JPSDKHelper::GetInstance().DoTwitterLogin(); }
void JPSelectLoginView::OnClickGameCenterBtn() { JPSDKHelper::GetInstance().DoGameCenterLogin(); }

void JPSelectLoginView::OnClickMailBtn() {
  Hide();
  ctrl->SwitchSubView(LoginSubView::uninit, LoginSubView::entryOptionView);
}

void JPSelectLoginView::OnClickGuestBtn() { RegisterGuest({this, &JPSelectLoginView::successfulRegistGuest}); }

void JPSelectLoginView::successfulRegistGuest() {
  UserAccCacheMngr::GetInstance().AddLastLoginAccCache();
  Hide();
  finishGuestLogin_();
}

void JPSelectLoginView::OnClickBackBtn() {
  if (ScreenTools::IsBusy()) return;
  Hide();
  ctrl->SwitchSubView(LoginSubView::uninit, ctrl->CurrentView());
}

void JPSelectLoginView::CountPress(int& count) {
  ++count;
  if (leftCount_ > HackTriggerTime && rightCount_ > HackTriggerTime) MailBtn->Owner()->SetActive(true);
}

void JPSelectLoginView::Describe(engine::TypeInfo<JPSelectLoginView>& type) {
  FIELDS(GoogleBtn, FacebookBtn, TwitterBtn, GameCenterBtn, GuestBtn, MailBtn, BackBtn, hackLeftBtn, hackRightBtn,
         HackTriggerTime);
}

}  // namespace Tolvane::Mirel::View::Panel
