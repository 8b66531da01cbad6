// The notices of the login screen about an account. None of them takes any input.
#pragma once

#include "features/login/AccountView.h"

namespace Tolvane::Mirel::View::Panel {

// A remembered account could not be signed in.
class AccLoginErrorView : public AccountView {
 public:
  void Show() override;
  void ReturnBack2PrevView() override;
  void AssignUIEvent() override;

  Ref<engine::Label> loginErrorAccName;
  Ref<ButtonEx> BackBtn;

  static void Describe(engine::TypeInfo<AccLoginErrorView>& type);
};

// The account service asks for a new password. What is offered goes by LoginFormal::CurrentSafetyProblemAccType.
class PassSafetyProblemView : public AccountView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void OnClickMailResetBtn();
  void OnClickPhonePassResetBtn();  // asks for a code first, unless one is under way
  void NextStep();
  void OnClickBackBtn();
  Function BackAction() override { return {this, &PassSafetyProblemView::OnClickBackBtn}; }

  Ref<ButtonEx> MailResetBtn, PhoneResetBtn, MailResetBackBtn, PhoneResetBackBtn;
  Ref<SceneObject> MailObject, PhoneObject;
  Ref<engine::Label> MailResetContant, PhoneResetContant, PhoneResetRemind;

  static void Describe(engine::TypeInfo<PassSafetyProblemView>& type);

 private:
  std::string phone2ReciveSms_;  // the account that the last code was asked for
};

// For a player whose code does not arrive.
class ContactUSView : public AccountView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void OnClickBackBtn();
  Function BackAction() override { return {this, &ContactUSView::OnClickBackBtn}; }

  Ref<ButtonEx> BackBtn;
  Ref<engine::Label> ContactText;

  static void Describe(engine::TypeInfo<ContactUSView>& type);
};

// The password has been reset.
class ResetCodeSuccessView : public AccountView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void OnClickOkBtn();
  Function BackAction() override { return {this, &ResetCodeSuccessView::OnClickOkBtn}; }

  Ref<ButtonEx> OkBtn;
  Ref<engine::Label> SuccessText;

  static void Describe(engine::TypeInfo<ResetCodeSuccessView>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
