// The two views that offer ways to sign in when the device has no usable account.
#pragma once

#include "features/login/RegAndLoginSubView.h"
#include "features/login/YijieHelper.h"

namespace Tolvane::Mirel::View::Panel {

class EntryOptionView : public RegAndLoginSubView, public YijieHelper::YijieLoginCallback {
 public:
  using Text = const std::string&;

  void Show() override;  // with the buttons of this edition
  void AssignUIEvent() override;

  void OnClickLoginBtn();
  void OnClickRegistBtn();
  void OnClickVisitorBtn();
  void successfulRegistGuest();
  void OnClickQQLoginBtn();
  void OnClickWeChatLoginBtn();
  void SuccessfulGet();  // the WeChat keys have arrived
  void OnClickJpFbLoginBtn();
  void OnClickJpGoogleLoginBtn();
  void OnClickYijieLogin();
  void OnLoginMessage(bool loginSucc, Text channelUserID, Text token, Text channelID, Text username) override;

  Ref<ButtonEx> LoginBtn, RegistBtn, VisitorBtn, QQLoginBtn, WeChatLoginBtn, JpFbLoginBtn, JpGoogleLoginBtn;

  static void Describe(engine::TypeInfo<EntryOptionView>& type);
};

// The Japanese editions start with this one instead.
class JPSelectLoginView : public RegAndLoginSubView {
 public:
  using FinishGuestLogin = Function;

  void ShowSelectJPLogin(FinishGuestLogin finishAction);  // platform logins end in LoginFormal instead
  Function BackAction() override;
  void AssignUIEvent() override;

  void OnClickGoogleBtn();
  void OnClickFacebookBtn();
  void OnClickTwitterBtn();
  void OnClickGameCenterBtn();
  void OnClickMailBtn();
  void OnClickGuestBtn();
  void OnClickBackBtn();  // who has an account may keep it
  void successfulRegistGuest();

  // Enough presses on both unseen corner buttons reveal the mail button, for testers.
  void OnClickHackLeftBtn() { CountPress(leftCount_); }
  void OnClickHackRightBtn() { CountPress(rightCount_); }

  Ref<ButtonEx> GoogleBtn, FacebookBtn, GuestBtn, TwitterBtn, GameCenterBtn, MailBtn, BackBtn, hackLeftBtn,
      hackRightBtn;
  int HackTriggerTime = 5;

  static void Describe(engine::TypeInfo<JPSelectLoginView>& type);

 private:
  void CountPress(int& count);

  FinishGuestLogin finishGuestLogin_;
  int leftCount_ = 0, rightCount_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
