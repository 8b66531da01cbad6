// The views that sign in with an account of the game's own service.
#pragma once

#include "features/login/AccountView.h"

namespace Tolvane::Mirel::View::Panel {

class VerificationCodeStep;

class AccLoginByPWView : public AccountView {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  void AssignUIEvent() override;
  void CheckAccNameInputAndAccPWInputCount();
  void OnClickLoginBtn();
  void LoginByEmailSucc() { FinishSignIn(); }
  void OnClickSwitchSMSLoginBtn();
  void OnClickForgetPWBtn();

  Ref<ButtonEx> switchSMSLoginBtn, loginBtn, forgetPWBtn, backBtn1;
  Input accNameInput, accPWInput;

  static void Describe(engine::TypeInfo<AccLoginByPWView>& type);
};

// Takes a phone number first, and then the code that was sent to it.
class AccLoginBySMSView : public AccountView {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  Function BackAction() override;
  void AssignUIEvent() override;
  void CheckPhoneNumInputCount();
  void CheckPhoneVerifyInputCount();
  void OnClickNextBtn();
  void NextStep();
  void OnClickBackBtn2() { ShowStep(false); }
  void OldUserPhoneLogin();
  void LoginByPhoneSucc() { FinishSignIn(); }
  void OnClickSwitchPWLoginBtn();

  Ref<SceneObject> firstStep, secStep;
  Ref<ButtonEx> switchPWLoginBtn, backBtn1, nextBtn, backBtn2, phoneLoginBtn;
  Input phoneNumInput, phoneVerifyInput;
  Ref<VerificationCodeStep> codes;
  Ref<engine::Label> phoneToLoginLabel;

  static void Describe(engine::TypeInfo<AccLoginBySMSView>& type);

 private:
  void ShowStep(bool isCodeStep);
};

}  // namespace Tolvane::Mirel::View::Panel
