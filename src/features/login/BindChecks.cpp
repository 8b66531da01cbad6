#include "features/login/BindChecks.h"

#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/EncryptTools.h"
#include "features/login/IdCardCheckControl.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "net/NetMsgField.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProfileRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane {

using namespace Mirel::Data::NetIO;
using Mirel::View::Panel::CodeWait;
using Rules = Mirel::View::Panel::AccountScreenRules;

namespace {

constexpr const char* kIdentityOnly = "3";
constexpr const char* kEmailAndIdentity = "4";
constexpr const char* kPhoneAndIdentity = "5";
constexpr int kShortestPassword = 6;

}  // namespace

// IdentityForm

void IdentityForm::Awake() {
  CannelBtn->onClick.Add([] { IdCardCheckControl::GetInstance()->ClosePanel(); });
}

void IdentityForm::Send(const Binding& binding, bool restartsOnTimeOut) {
  const auto request = std::make_shared<BindPhoneOrEmailAndIDCardVerification>(
      binding.flag, binding.email, binding.phone, binding.password, binding.code, binding.name, binding.idNumber);
  request->OnSuccessfulDelegate += {this, &IdentityForm::CheckSuccessful};
  request->OnFailedDelegate += {this, &IdentityForm::CheckFail};
  request->OnErrorDelegate += &NetworkAlertUI::ShowRestartOnError;
  if (restartsOnTimeOut) request->OnTimeOutDelegate += &NetworkAlertUI::ShowRestartOnTimeOut;
  request->DealResult += {this, &IdentityForm::GetBindLoot};
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
}

void IdentityForm::GetBindLoot(const Loot& loot, const Loot& weapon) {
  UtilLog::Log("拿到绑定成功奖励");
  const Ref<IdCardCheckControl> panel = IdCardCheckControl::GetInstance();
  panel->loot = loot;
  panel->weapon = weapon;
}

void IdentityForm::CheckSuccessful() { IdCardCheckControl::GetInstance()->CheckSuccessful(); }

void IdentityForm::CheckFail(const std::string& error) {
  errorCodeText->SetText(Mirel::GlobalErrorMsgManager::GetInstance().GetItem(error));
}

void IdentityForm::Describe(engine::TypeInfo<IdentityForm>& type) { FIELDS(CannelBtn, errorCodeText); }

// BindCheck

void BindCheck::Awake() {
  IdentityForm::Awake();
  CheckIdCardBtn->onClick.Add({this, &BindCheck::Check});
}

void BindCheck::Init() { errorCodeText->SetText(""); }

void BindCheck::Check() {
  if (ScreenTools::IsBusy() || Rules::Refuses(Rules::CheckIdentity(GetName(), GetIdCard()))) return;
  if (IsGuestWithoutContact())
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::BIND_ID_CARD_BIND_VISITOR);
  Send({.flag = kIdentityOnly, .name = GetName(), .idNumber = GetIdCard()}, false);
}

bool BindCheck::IsGuestWithoutContact() {
  constexpr int kGuest = static_cast<int>(Mirel::Data::Entity::UserLoginType::guest);
  return ProtocolConstant::Instance().RegistUserType == kGuest && Rules::HasNoContact();
}

const std::string& BindCheck::GetName() const { return InputName->GetText(); }
const std::string& BindCheck::GetIdCard() const { return InputIdCard->GetText(); }

void BindCheck::Describe(engine::TypeInfo<BindCheck>& type) { FIELDS(CheckIdCardBtn, InputName, InputIdCard); }

// UnBindCheck

void UnBindCheck::Awake() {
  IdentityForm::Awake();
  TelPhoneBtn->onClick.Add({this, &UnBindCheck::ClickTelPhone});
  EmailBtn->onClick.Add({this, &UnBindCheck::ClickEmail});
  GetTelCodeBtn->onClick.Add({this, &UnBindCheck::GetTelCode});
  GetEmCodeBtn->onClick.Add({this, &UnBindCheck::GetEmCode});
  BindBtn->onClick.Add({this, &UnBindCheck::OnClickBind});
}

void UnBindCheck::Init() {
  ClickTelPhone();
  CodeWait::Show(GetTelCodeBtn, telWaitTimer, false);
}

void UnBindCheck::ShowTab(BindType type) {
  const bool isPhone = type == BindType::BindTelphone;
  telphone->SetActive(isPhone);
  email->SetActive(!isPhone);
  (isPhone ? TelPhoneBtn : EmailBtn)->SetState(ButtonEx::Normal, true);
  currentType = type;
  errorCodeText->SetText("");
}

void UnBindCheck::GetTelCode() {
  if (ScreenTools::IsBusy() || Rules::Refuses(Rules::CheckPhone(GetTelephone()))) return;
  Rules::AskForCode(GetTelephone(), NetMsgField::usertypePhone, {this, &UnBindCheck::SendTelephoneSuccessful});
}

void UnBindCheck::GetEmCode() {
  if (ScreenTools::IsBusy() || Rules::Refuses(Rules::CheckEmail(GetEmail()))) return;
  Rules::AskForCode(GetEmail(), NetMsgField::usertypeMail, {this, &UnBindCheck::SendEmailSuccessful});
}

void UnBindCheck::SendTelephoneSuccessful() {
  UtilLog::Log("获取手机验证码");
  CodeWait::Start(GetTelCodeBtn, telWaitTimer);
}

void UnBindCheck::SendEmailSuccessful() {
  UtilLog::Log("获取邮箱验证码");
  CodeWait::Start(GetEmCodeBtn, emailWaitTimer);
}

void UnBindCheck::SetTelWaitTimeText(float value) { CodeWait::ShowSeconds(*telWaitTimer, value); }
void UnBindCheck::SetEmailWaitTimeText(float value) { CodeWait::ShowSeconds(*emailWaitTimer, value); }

void UnBindCheck::OnClickBind() {
  if (currentType == BindType::BindEmail)
    BindEmailCheckIDcard();
  else
    BindTelphoneCheckIDcard();
}

void UnBindCheck::BindTelphoneCheckIDcard() {
  Bind({kPhoneAndIdentity, "", GetTelephone(), GetTelephonePw(), GetTelephoneCode(), GetTelphoneName(),
        GetTelphoneIdCard()});
}

void UnBindCheck::BindEmailCheckIDcard() {
  Bind({kEmailAndIdentity, GetEmail(), "", GetEmailPw(), GetEmailCode(), GetEmailName(), GetEmailIdCard()});
}

void UnBindCheck::Bind(Binding binding) {
  if (ScreenTools::IsBusy()) return;
  if (engine::Text::Length16(binding.password) < kShortestPassword)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::PASSWORD_LENGTH_ILLEGAL_STR);
  if (Rules::Refuses(Rules::CheckPassword(binding.password))) return;
  if (Rules::Refuses(Rules::CheckIdentity(binding.name, binding.idNumber))) return;
  // An account with a phone or an address has a password already.
  binding.password = Rules::HasNoContact() ? EncryptTools::Encrypt(binding.password) : "";
  Send(binding, true);
}

std::string UnBindCheck::TextOf(const Input& input) { return input->GetText(); }

// Empty for accounts with a password of their own. Without a phone and an address the account can only come from a
// platform, even if the server has not named that.
std::string UnBindCheck::PasswordOf(const Input& input) {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  return Rules::HasNoContact() || session.Account == session.LoginThirdParty ? input->GetText() : "";
}

void UnBindCheck::Describe(engine::TypeInfo<UnBindCheck>& type) {
  FIELDS(TelPhoneBtn, EmailBtn, BindBtn, telphone, email, GetTelCodeBtn, telWaitTimer, GetEmCodeBtn, emailWaitTimer,
         TelephoneInputTel, EmailInputEm, TelephoneInputPw, EmailInputPw, TelephoneInputCode, EmailInputCode,
         TelIdCardInputName, EmIdCardInputName, TelIdCardInputCard, EmIdCardInputCard);
}

}  // namespace Tolvane
