#include "features/login/AccRegisterViews.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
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

using Data::NetIO::NetMsgField;
using Data::NetIO::RegistUser;
using Rules = AccountScreenRules;

// AccRegisterView

void AccRegisterView::Show() {
  AccountView::Show();
  ShowStep(ctrl->PreView == LoginSubView::gameClauseView || ctrl->PreView == LoginSubView::contactUSView);
  CheckInputs();
}

void AccRegisterView::ShowStep(bool isSecond) {
  firstStep->SetActive(!isSecond);
  secStep->SetActive(isSecond);
}

void AccRegisterView::ReturnBack2PrevView() { GoTo(LoginSubView::entryOptionView); }

Function AccRegisterView::BackAction() {
  return {this, [this] { secStep->ActiveSelf() ? OnClickBackBtn2() : ReturnBack2PrevView(); }};
}
void AccRegisterView::OnClickReadContractBtn() { GoTo(LoginSubView::gameClauseView); }

void AccRegisterView::AssignUIEvent() {
  for (const Ref<ButtonEx>& back : {backBtn1, jumpBtn})
    back->onClick.Add({this, &AccRegisterView::ReturnBack2PrevView});
  backBtn2->onClick.Add({this, &AccRegisterView::OnClickBackBtn2});
  nextBtn->onClick.Add({this, &AccRegisterView::OnClickNextBtn});
  regAndLoginBtn->onClick.Add({this, &AccRegisterView::OnClickRegAndLoginBtn});
  agreeContractBtn->onClick.Add({this, &AccRegisterView::OnClickAgreeContractBtn});
  readContractBtn->onClick.Add({this, &AccRegisterView::OnClickReadContractBtn});
  OnChange({accPWInput}, {this, &AccRegisterView::CheckInputs});
}

void AccRegisterView::OnClickAgreeContractBtn() {
  IsAgreeContract = !IsAgreeContract;
  const auto marks = agreeContractBtn->Owner()->Children();
  marks[0]->SetActive(IsAgreeContract);
  marks[1]->SetActive(!IsAgreeContract);
}

bool AccRegisterView::MayRegister() {
  return !ScreenTools::IsBusy() && !Rules::Refuses(IsAgreeContract ? nullptr : GlobalErrorCode::NOT_OBEY_GAME_CLAUSE) &&
         !Rules::Refuses(Rules::CheckPassword(accPWInput->GetText()));
}

void AccRegisterView::Register(Text account, const char* usertype, Text code) {
  const auto request =
      std::make_shared<RegistUser>(account, EncryptTools::Encrypt(accPWInput->GetText()), usertype, code);
  request->OnSuccessfulDelegate += {this, &AccRegisterView::FinishSignIn};
  Send(request);
}

void AccRegisterView::Describe(engine::TypeInfo<AccRegisterView>& type) {
  FIELDS(firstStep, secStep, accPWInput, backBtn1, jumpBtn, nextBtn, backBtn2, regAndLoginBtn, agreeContractBtn,
         readContractBtn);
}

// AccRegisterByEmailView

void AccRegisterByEmailView::Show() {
  AccRegisterView::Show();
  if (Edition::languageDefault() == Edition::Language::jp) switchPhoneRegBtn->Owner()->SetActive(false);
}

void AccRegisterByEmailView::AssignUIEvent() {
  AccRegisterView::AssignUIEvent();
  switchPhoneRegBtn->onClick.Add({this, &AccRegisterByEmailView::OnClickSwitchPhoneRegBtn});
  OnChange({emailAsAccNameInput}, {this, &AccRegisterByEmailView::CheckInputs});
}

void AccRegisterByEmailView::CheckInputs() {
  nextBtn->SetIsEnabled(Length(emailAsAccNameInput) > 5);
  regAndLoginBtn->SetIsEnabled(Length(accPWInput) >= 6);
}

void AccRegisterByEmailView::OnClickSwitchPhoneRegBtn() { GoTo(LoginSubView::accRegisterByPhoneView); }

std::string AccRegisterByEmailView::AddressLine() const {
  return GameTables().GetNameStatic("即将注册帐号：") + Trimmed(emailAsAccNameInput);
}

void AccRegisterByEmailView::OnClickNextBtn() {
  constexpr int kLongestLine = 24;
  if (Rules::Refuses(Rules::CheckEmail(Trimmed(emailAsAccNameInput)))) return;
  ShowStep(true);
  std::string line = AddressLine();
  if (engine::Text::Length16(line) > kLongestLine) line = engine::Text::Slice16(line, 0, kLongestLine) + "...";
  regEmailLabel->SetText(engine::TextLayout::Escape(line));
}

void AccRegisterByEmailView::OnClickRegAndLoginBtn() {
  if (!MayRegister()) return;
  regEmailLabel->SetText(engine::TextLayout::Escape(AddressLine()));  // whole, to see what has been asked for
  Register(Trimmed(emailAsAccNameInput), NetMsgField::usertypeMail, "");
}

void AccRegisterByEmailView::Describe(engine::TypeInfo<AccRegisterByEmailView>& type) {
  FIELDS(switchPhoneRegBtn, regEmailLabel, emailAsAccNameInput);
}

// AccRegisterByPhoneView

void AccRegisterByPhoneView::AssignUIEvent() {
  AccRegisterView::AssignUIEvent();
  switchEmailRegBtn->onClick.Add({this, &AccRegisterByPhoneView::OnClickSwitchEmailRegBtn});
  SMSLostBtn->onClick.Add({this, &AccRegisterByPhoneView::OnClickSMSLostBtn});
  OnChange({phoneAsAccNameInput, SMSInput}, {this, &AccRegisterByPhoneView::CheckInputs});
  codes->countdown = VerificationCodeStep::Countdown::RegistrationSms;
  codes->sendRequest = &SendSMS;
  codes->showCodeStep = {this, &AccRegisterByPhoneView::NextStep};
}

void AccRegisterByPhoneView::CheckInputs() {
  nextBtn->SetIsEnabled(Length(phoneAsAccNameInput) > 10);
  regAndLoginBtn->SetIsEnabled(HasCode(SMSInput) && HasPassword(accPWInput));
}

void AccRegisterByPhoneView::OnClickSwitchEmailRegBtn() { GoTo(LoginSubView::accRegisterByEmailView); }
void AccRegisterByPhoneView::OnClickSMSLostBtn() { GoTo(LoginSubView::contactUSView); }
void AccRegisterByPhoneView::OnClickNextBtn() { codes->Ask(phoneAsAccNameInput->GetText()); }

void AccRegisterByPhoneView::OnClickRegAndLoginBtn() {
  if (MayRegister()) Register(codes->phone2ReciveSms, NetMsgField::usertypePhone, Trimmed(SMSInput));
}

void AccRegisterByPhoneView::Describe(engine::TypeInfo<AccRegisterByPhoneView>& type) {
  FIELDS(switchEmailRegBtn, SMSLostBtn, phoneAsAccNameInput, SMSInput, codes);
}

}  // namespace Tolvane::Mirel::View::Panel
