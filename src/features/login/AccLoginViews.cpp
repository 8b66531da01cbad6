#include "features/login/AccLoginViews.h"

#include "config/ManagerCsv.h"
#include "core/RegUtils.h"
#include "engine/ui/Label.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/EncryptTools.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "net/NetMsgField.h"
#include "net/requests/AccountRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Rules = AccountScreenRules;

// AccLoginByPWView

void AccLoginByPWView::Show() {
  AccountView::Show();
  if (Edition::languageDefault() == Edition::Language::jp) switchSMSLoginBtn->Owner()->SetActive(false);
  CheckAccNameInputAndAccPWInputCount();
}

void AccLoginByPWView::ReturnBack2PrevView() { GoTo(LoginSubView::entryOptionView); }
void AccLoginByPWView::OnClickSwitchSMSLoginBtn() { GoTo(LoginSubView::accLoginBySMSView); }
void AccLoginByPWView::OnClickForgetPWBtn() { GoTo(LoginSubView::forgetCodeView); }

void AccLoginByPWView::AssignUIEvent() {
  loginBtn->onClick.Add({this, &AccLoginByPWView::OnClickLoginBtn});
  backBtn1->onClick.Add({this, &AccLoginByPWView::ReturnBack2PrevView});
  switchSMSLoginBtn->onClick.Add({this, &AccLoginByPWView::OnClickSwitchSMSLoginBtn});
  forgetPWBtn->onClick.Add({this, &AccLoginByPWView::OnClickForgetPWBtn});
  OnChange({accNameInput, accPWInput}, {this, &AccLoginByPWView::CheckAccNameInputAndAccPWInputCount});
}

void AccLoginByPWView::CheckAccNameInputAndAccPWInputCount() {
  constexpr int kShortestName = 6;
  constexpr int kLongestPassword = 20;  // as an account that was registered by e-mail may have it
  loginBtn->SetIsEnabled(Length(accNameInput) >= kShortestName && HasPassword(accPWInput, kLongestPassword));
}

void AccLoginByPWView::OnClickLoginBtn() {
  const std::string account = Trimmed(accNameInput);
  if (Rules::Refuses(Rules::CheckAccountName(account)) || ScreenTools::IsBusy()) return;
  const bool isEmail = Common::Utils::RegUtils::IsLegalEmailAdress(account);
  ctrl->CurrentSafetyProblemAccType =
      isEmail ? LoginFormal::currentSafetyProblemAccTypeMail : LoginFormal::currentSafetyProblemAccTypePhonePass;

  const auto request =
      std::make_shared<LoginByPassword>(account, EncryptTools::Encrypt(Trimmed(accPWInput)),
                                        isEmail ? NetMsgField::usertypeMail : NetMsgField::usertypePhone);
  request->OnSuccessfulDelegate += {this, &AccLoginByPWView::LoginByEmailSucc};
  request->OnFailedDelegate += {this, [this, account](Text code) { FailCheckAccountStatus(code, account); }};
  Send(request);
}

void AccLoginByPWView::Describe(engine::TypeInfo<AccLoginByPWView>& type) {
  FIELDS(accNameInput, accPWInput, loginBtn, backBtn1, switchSMSLoginBtn, forgetPWBtn);
}

// AccLoginBySMSView

void AccLoginBySMSView::Show() {
  AccountView::Show();
  ShowStep(false);
  CheckPhoneNumInputCount();
  CheckPhoneVerifyInputCount();
}

void AccLoginBySMSView::ShowStep(bool isCodeStep) {
  firstStep->SetActive(!isCodeStep);
  secStep->SetActive(isCodeStep);
}

void AccLoginBySMSView::ReturnBack2PrevView() { GoTo(LoginSubView::entryOptionView); }
Function AccLoginBySMSView::BackAction() {
  return {this, [this] { secStep->ActiveSelf() ? OnClickBackBtn2() : ReturnBack2PrevView(); }};
}

void AccLoginBySMSView::OnClickSwitchPWLoginBtn() { GoTo(LoginSubView::accLoginByPWView); }

void AccLoginBySMSView::AssignUIEvent() {
  backBtn1->onClick.Add({this, &AccLoginBySMSView::ReturnBack2PrevView});
  backBtn2->onClick.Add({this, &AccLoginBySMSView::OnClickBackBtn2});
  switchPWLoginBtn->onClick.Add({this, &AccLoginBySMSView::OnClickSwitchPWLoginBtn});
  nextBtn->onClick.Add({this, &AccLoginBySMSView::OnClickNextBtn});
  phoneLoginBtn->onClick.Add({this, &AccLoginBySMSView::OldUserPhoneLogin});
  OnChange({phoneNumInput}, {this, &AccLoginBySMSView::CheckPhoneNumInputCount});
  OnChange({phoneVerifyInput}, {this, &AccLoginBySMSView::CheckPhoneVerifyInputCount});
  codes->countdown = VerificationCodeStep::Countdown::LoginSms;
  codes->sendRequest = &SendSMS;
  codes->showCodeStep = {this, &AccLoginBySMSView::NextStep};
}

void AccLoginBySMSView::CheckPhoneNumInputCount() { nextBtn->SetIsEnabled(Length(phoneNumInput) > 10); }
void AccLoginBySMSView::CheckPhoneVerifyInputCount() { phoneLoginBtn->SetIsEnabled(HasCode(phoneVerifyInput)); }

void AccLoginBySMSView::OnClickNextBtn() {
  ctrl->CurrentSafetyProblemAccType = LoginFormal::currentSafetyProblemAccTypePhonePass;
  codes->Ask(phoneNumInput->GetText());
}

void AccLoginBySMSView::NextStep() {
  ShowStep(true);
  phoneToLoginLabel->SetText(GameTables().GetNameStatic("即将登录手机号：") + Trimmed(phoneNumInput));
}

void AccLoginBySMSView::OldUserPhoneLogin() {
  if (ScreenTools::IsBusy()) return;
  const std::string number = Trimmed(phoneNumInput);
  const auto request = std::make_shared<LoginBySMS>(number, Trimmed(phoneVerifyInput));
  request->OnSuccessfulDelegate += {this, &AccLoginBySMSView::LoginByPhoneSucc};
  request->OnFailedDelegate += {this, [this, number](Text code) { FailCheckAccountStatus(code, number); }};
  Send(request);
}

void AccLoginBySMSView::Describe(engine::TypeInfo<AccLoginBySMSView>& type) {
  FIELDS(firstStep, secStep, codes, backBtn1, backBtn2, nextBtn, switchPWLoginBtn, phoneLoginBtn, phoneNumInput,
         phoneVerifyInput, phoneToLoginLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
