// The views that give an account a new password.
#pragma once

#include "features/login/AccountView.h"

namespace Tolvane::Mirel::View::Panel {

class VerificationCodeStep;

// Takes the code that was sent for an account, and the new password.
class ResetStep : public AccountView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void RequestCode(Text account, Function onSuccess);  // also before the step has been shown
  void CheckSMSInputAndAccPWInputCount();
  void OnClickRegAndLoginBtn();
  void AccountCheckCodeSucc(Text unicode);
  void FinishUpdatePass();
  void OnClickSMSLostBtn();
  Function BackAction() override;  // presses the back button, which leads to where the step is used

  Ref<ButtonEx> backBtn, updatePassBtn, SMSLostBtn;
  Input SMSInput, accPWInput;
  Ref<VerificationCodeStep> codes;  // also knows the account
  std::string usertype;

  static void Describe(engine::TypeInfo<ResetStep>& type);

 protected:
  virtual void SendReset(const Request& request);  // with the standard alerts
};

// For a forgotten password: takes the account and goes on by phone or by e-mail.
class ForgetCodeView : public AccountView {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  void AssignUIEvent() override;
  void CheckPhoneAsAccNameInputCount();
  void OnCLickJumpBtn();
  void ToPhoneNextStep() { ShowStep(secondePhoneStep); }
  void ToMailNextStep() { ShowStep(secondeMailStep); }
  void OnClickBackFromStep() { ShowStep(nullptr); }

  Ref<SceneObject> firstStep;
  Ref<ResetStep> secondePhoneStep, secondeMailStep;
  Ref<ButtonEx> backBtn, nextBtn;
  Input phoneAsAccNameInput;

  static void Describe(engine::TypeInfo<ForgetCodeView>& type);

 private:
  void ShowStep(Ref<ResetStep> step);  // null for the first one
};

// For the phone account of a refused sign-in, whose code has just been sent.
class ResetCodePhonePassView : public ResetStep {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  void AssignUIEvent() override;

  Ref<engine::Label> phoneToLoginLabel;

  static void Describe(engine::TypeInfo<ResetCodePhonePassView>& type);

 private:
  void SendReset(const Request& request) override { Send(request); }
};

// For the e-mail account of a refused sign-in. It needs no code.
class ResetCodeView : public AccountView {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  void AssignUIEvent() override;
  void CheckPWInputCount();
  void OnClickCommitBtn();
  void ResetSucc();

  Input PassInput, ConfirmPassInput;
  Ref<ButtonEx> CommitBtn, BackBtn;
  Ref<engine::Label> CurrentAcout;

  static void Describe(engine::TypeInfo<ResetCodeView>& type);

 private:
  const char* FaultOfInputs() const;
};

}  // namespace Tolvane::Mirel::View::Panel
