#include "features/login/BindAccountControl.h"

#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "platforms/JPSDKHelper.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

bool BindAccountControl::TakeAskedPlatform(UserLoginType platform) {
  if (!current_ || current_->asked_ != platform) return false;
  current_->asked_ = UserLoginType::unassign;
  return true;
}

void BindAccountControl::Awake() {
  SettingWindow::Awake();
  current_ = Ref<BindAccountControl>(this);
  AddEvent();
}

void BindAccountControl::AddEvent() {
  closePanelBtn->onClick.Add({this, &BindAccountControl::CloseNow});
  JPBindFBBtn->onClick.Add({this, &BindAccountControl::ClickJPBindFBBtn});
  JPBindTWBtn->onClick.Add({this, &BindAccountControl::ClickJPBindTWBtn});
  JPBindGoogleBtn->onClick.Add({this, &BindAccountControl::ClickJPBindGoogleBtn});
  JPBindGameCenterBtn->onClick.Add({this, &BindAccountControl::ClickJPBindGameCenterBtn});
  gameCenterChoice->SetActive(false);
}

void BindAccountControl::ClickJPBindFBBtn() {
  asked_ = UserLoginType::jp_fb;
  JPSDKHelper::GetInstance().DoFacebookLogin();
}

void BindAccountControl::ClickJPBindTWBtn() {
  asked_ = UserLoginType::jp_Twitter;
  JPSDKHelper::GetInstance().DoTwitterLogin();
}

void BindAccountControl::ClickJPBindGoogleBtn() {
  asked_ = UserLoginType::jp_google;
  JPSDKHelper::GetInstance().DoGoogleLogin();
}

void BindAccountControl::ClickJPBindGameCenterBtn() {
  asked_ = UserLoginType::jp_IOSGameCenter;
  JPSDKHelper::GetInstance().DoGameCenterLogin();
}

void BindAccountControl::ClosePanel(Function) { SettingWindow::ClosePanel({}); }

void BindAccountControl::Describe(engine::TypeInfo<BindAccountControl>& type) {
  FIELDS(closePanelBtn, JPBindFBBtn, JPBindTWBtn, JPBindGoogleBtn, JPBindGameCenterBtn, gameCenterChoice);
}

}  // namespace Tolvane

namespace Tolvane::Mirel::Data::NetIO {

JPBindAccount::JPBindAccount(const std::string& uid, const std::string& useraccount, std::string usertype)
    : ConfirmedRequest(
          10106, {{NetMsgField::uid, uid}, {NetMsgField::useraccount, useraccount}, {NetMsgField::usertype, usertype}}),
      usertype_(std::move(usertype)) {}

void JPBindAccount::AddArgumentsBeforeSend() {
  ConfirmedRequest::AddArgumentsBeforeSend();
  argumentDic[NetMsgField::password] = std::nullopt;  // a platform account has none
}

void JPBindAccount::OnConfirmed() { ProtocolConstant::Instance().UserType = usertype_; }

}  // namespace Tolvane::Mirel::Data::NetIO
