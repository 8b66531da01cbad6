#include "features/login/ResetCodeViews.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/EncryptTools.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Rules = AccountScreenRules;

namespace {

std::string AccountLine() {
  return GameTables().GetNameStatic("重置账号：") + engine::TextLayout::Escape(ProtocolConstant::Instance().Account);
}

}  // namespace

// ResetStep

void ResetStep::Show() {
  AccountView::Show();
  CheckSMSInputAndAccPWInputCount();
}

void ResetStep::AssignUIEvent() {
  updatePassBtn->onClick.Add({this, &ResetStep::OnClickRegAndLoginBtn});
  SMSLostBtn->onClick.Add({this, &ResetStep::OnClickSMSLostBtn});
  OnChange({SMSInput, accPWInput}, {this, &ResetStep::CheckSMSInputAndAccPWInputCount});
}

Function ResetStep::BackAction() { return {backBtn, &ButtonEx::InvokeOnClickEvent}; }

void ResetStep::RequestCode(Text account, Function onSuccess) {
  const auto request =
      std::make_shared<AccountUpdatePassReqVerification>(account, NetMsgField::mflagForgetCode, usertype, "");
  request->OnSuccessfulDelegate += std::move(onSuccess);
  SendReset(request);
}

void ResetStep::SendReset(const Request& request) { ProtocolManager::GetInstance().SendNormalMassage(request); }

void ResetStep::CheckSMSInputAndAccPWInputCount() {
  updatePassBtn->SetIsEnabled(HasCode(SMSInput) && HasPassword(accPWInput));
}

void ResetStep::OnClickSMSLostBtn() { GoTo(LoginSubView::contactUSView); }

void ResetStep::OnClickRegAndLoginBtn() {
  if (ScreenTools::IsBusy()) return;
  const auto request = std::make_shared<AccountCheckCode>(codes->phone2ReciveSms, Trimmed(SMSInput), usertype,
                                                          NetMsgField::mflagForgetCode, "");
  request->DearResult += {this, &ResetStep::AccountCheckCodeSucc};
  SendReset(request);
}

void ResetStep::AccountCheckCodeSucc(Text unicode) {
  const std::string& password = accPWInput->GetText();
  if (Rules::Refuses(Rules::CheckPassword(password))) return;
  const auto request =
      std::make_shared<AccountModifyPassByCode>(codes->phone2ReciveSms, EncryptTools::Encrypt(password), unicode);
  request->OnSuccessfulDelegate += {this, &ResetStep::FinishUpdatePass};
  SendReset(request);
}

// Wherever he is by now: he has to know that his password has changed.
void ResetStep::FinishUpdatePass() { ctrl->SwitchSubView(ctrl->CurrentView(), LoginSubView::resetCodeSuccessView); }

void ResetStep::Describe(engine::TypeInfo<ResetStep>& type) {
  FIELDS(backBtn, updatePassBtn, SMSLostBtn, codes, SMSInput, accPWInput);
}

// ForgetCodeView

void ForgetCodeView::Show() {
  AccountView::Show();
  ShowStep(nullptr);
  CheckPhoneAsAccNameInputCount();
}

void ForgetCodeView::ShowStep(Ref<ResetStep> step) {
  firstStep->SetActive(!step);
  for (const Ref<ResetStep>& each : {secondePhoneStep, secondeMailStep}) {
    if (each == step)
      each->Show();
    else
      each->Hide();
  }
}

void ForgetCodeView::ReturnBack2PrevView() { GoTo(LoginSubView::accLoginByPWView); }

void ForgetCodeView::AssignUIEvent() {
  using Countdown = VerificationCodeStep::Countdown;
  backBtn->onClick.Add({this, &ForgetCodeView::ReturnBack2PrevView});
  nextBtn->onClick.Add({this, &ForgetCodeView::OnCLickJumpBtn});
  OnChange({phoneAsAccNameInput}, {this, &ForgetCodeView::CheckPhoneAsAccNameInputCount});

  secondePhoneStep->usertype = NetMsgField::usertypePhone;
  secondePhoneStep->codes->countdown = Countdown::RegistrationSms;
  secondePhoneStep->codes->showCodeStep = {this, &ForgetCodeView::ToPhoneNextStep};
  secondeMailStep->usertype = NetMsgField::usertypeMail;
  secondeMailStep->codes->countdown = Countdown::Mail;
  secondeMailStep->codes->showCodeStep = {this, &ForgetCodeView::ToMailNextStep};
  for (const Ref<ResetStep>& step : {secondePhoneStep, secondeMailStep}) {
    step->codes->sendRequest = {step, &ResetStep::RequestCode};
    step->backBtn->onClick.Add({this, &ForgetCodeView::OnClickBackFromStep});
  }
}

void ForgetCodeView::CheckPhoneAsAccNameInputCount() {
  const std::string& name = phoneAsAccNameInput->GetText();
  const bool isNumber =
      name.find_first_not_of("0123456789", name.starts_with('+') || name.starts_with('-')) == name.npos;
  nextBtn->SetIsEnabled(Length(phoneAsAccNameInput) > (isNumber ? 10 : 5));
}

void ForgetCodeView::OnCLickJumpBtn() {
  const std::string& name = phoneAsAccNameInput->GetText();
  const bool isPhone = name.find_first_not_of("0123456789") == name.npos;
  (isPhone ? secondePhoneStep : secondeMailStep)->codes->Ask(name);
}

void ForgetCodeView::Describe(engine::TypeInfo<ForgetCodeView>& type) {
  FIELDS(firstStep, secondePhoneStep, secondeMailStep, phoneAsAccNameInput, backBtn, nextBtn);
}

// ResetCodePhonePassView

void ResetCodePhonePassView::Show() {
  ResetStep::Show();
  phoneToLoginLabel->SetText(AccountLine());
  codes->phone2ReciveSms = ProtocolConstant::Instance().Account;
  codes->StartCountdown();
}

void ResetCodePhonePassView::ReturnBack2PrevView() { GoTo(ctrl->LoginSubViewBeforeSafetyProblem); }

void ResetCodePhonePassView::AssignUIEvent() {
  ResetStep::AssignUIEvent();
  backBtn->onClick.Add({this, &ResetCodePhonePassView::ReturnBack2PrevView});
  usertype = NetMsgField::usertypePhone;
  codes->countdown = VerificationCodeStep::Countdown::RegistrationSms;
  codes->sendRequest = {this, &ResetStep::RequestCode};
}

void ResetCodePhonePassView::Describe(engine::TypeInfo<ResetCodePhonePassView>& type) { FIELDS(phoneToLoginLabel); }

// ResetCodeView

void ResetCodeView::Show() {
  AccountView::Show();
  CheckPWInputCount();
  CurrentAcout->SetText(AccountLine());
}

void ResetCodeView::ReturnBack2PrevView() { GoTo(ctrl->LoginSubViewBeforeSafetyProblem); }

void ResetCodeView::AssignUIEvent() {
  CommitBtn->onClick.Add({this, &ResetCodeView::OnClickCommitBtn});
  BackBtn->onClick.Add({this, &ResetCodeView::ReturnBack2PrevView});
  OnChange({PassInput, ConfirmPassInput}, {this, &ResetCodeView::CheckPWInputCount});
}

void ResetCodeView::CheckPWInputCount() {
  CommitBtn->SetIsEnabled(HasPassword(PassInput) && HasPassword(ConfirmPassInput));
}

// Returns the key of the tip, or null.
const char* ResetCodeView::FaultOfInputs() const {
  if (!IsPasswordLength(Trimmed(PassInput)) || !IsPasswordLength(Trimmed(ConfirmPassInput)))
    return GlobalErrorCode::UPDATEPASS_FAIL_PASS_LENGTH;
  if (PassInput->GetText() != ConfirmPassInput->GetText()) return GlobalErrorCode::UPDATEPASS_FAIL_PASS_NOT_SAME;
  return Rules::CheckPassword(PassInput->GetText());
}

void ResetCodeView::OnClickCommitBtn() {
  if (ScreenTools::IsBusy() || Rules::Refuses(FaultOfInputs())) return;
  const auto request = std::make_shared<AccountUpdatePass>(ProtocolConstant::Instance().Account,
                                                           EncryptTools::Encrypt(PassInput->GetText()));
  request->OnSuccessfulDelegate += {this, &ResetCodeView::ResetSucc};
  Send(request);
}

void ResetCodeView::ResetSucc() {
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::UPDATEPASS_SUCCESS);
  GoTo(LoginSubView::resetCodeSuccessView);
}

void ResetCodeView::Describe(engine::TypeInfo<ResetCodeView>& type) {
  FIELDS(PassInput, ConfirmPassInput, CommitBtn, BackBtn, CurrentAcout);
}

}  // namespace Tolvane::Mirel::View::Panel
