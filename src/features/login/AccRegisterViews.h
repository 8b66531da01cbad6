// The views that make an account of the game's own service and sign the player in with it.
#pragma once

#include "features/login/AccountView.h"

namespace Tolvane::Mirel::View::Panel {

class VerificationCodeStep;

// Takes the account's name first, and then a password with the consent to the terms.
class AccRegisterView : public AccountView {
 public:
  void Show() override;  // from the terms or the contact notice, at the second step
  void ReturnBack2PrevView() override;
  Function BackAction() override;
  void AssignUIEvent() override;
  virtual void OnClickNextBtn() = 0;
  virtual void OnClickRegAndLoginBtn() = 0;
  void OnClickBackBtn2() { ShowStep(false); }
  void OnClickAgreeContractBtn();
  void OnClickReadContractBtn();

  Ref<SceneObject> firstStep, secStep;
  Ref<ButtonEx> backBtn1, jumpBtn, nextBtn, backBtn2, regAndLoginBtn;
  Ref<ButtonEx> agreeContractBtn, readContractBtn;  // the first has a mark for yes and one for no
  Input accPWInput;
  bool IsAgreeContract = true;

  static void Describe(engine::TypeInfo<AccRegisterView>& type);

 protected:
  virtual void CheckInputs() = 0;  // lets the buttons of both steps live or not
  void ShowStep(bool isSecond);
  bool MayRegister();  // tells the player why not
  void Register(Text account, const char* usertype, Text code);
};

class AccRegisterByEmailView : public AccRegisterView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void OnClickNextBtn() override;
  void OnClickRegAndLoginBtn() override;
  void OnClickSwitchPhoneRegBtn();

  Ref<ButtonEx> switchPhoneRegBtn;
  Input emailAsAccNameInput;
  Ref<engine::Label> regEmailLabel;

  static void Describe(engine::TypeInfo<AccRegisterByEmailView>& type);

 private:
  std::string AddressLine() const;
  void CheckInputs() override;
};

class AccRegisterByPhoneView : public AccRegisterView {
 public:
  void AssignUIEvent() override;
  void OnClickNextBtn() override;
  void NextStep() { ShowStep(true); }
  void OnClickRegAndLoginBtn() override;
  void OnClickSwitchEmailRegBtn();
  void OnClickSMSLostBtn();

  Ref<ButtonEx> switchEmailRegBtn, SMSLostBtn;
  Input phoneAsAccNameInput, SMSInput;
  Ref<VerificationCodeStep> codes;

  static void Describe(engine::TypeInfo<AccRegisterByPhoneView>& type);

 private:
  void CheckInputs() override;
};

}  // namespace Tolvane::Mirel::View::Panel
