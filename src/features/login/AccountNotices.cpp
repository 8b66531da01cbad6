#include "features/login/AccountNotices.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "net/requests/AccountRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Rules = AccountScreenRules;
using ScreenTools::StaticText;

// AccLoginErrorView

void AccLoginErrorView::Show() {
  AccountView::Show();
  const Data::Entity::UserAccCache* account = Data::Local::UserAccCacheMngr::GetInstance().GetCurrUser();
  loginErrorAccName->SetText(account ? engine::TextLayout::Escape(account->name) : "");
}

void AccLoginErrorView::ReturnBack2PrevView() { GoTo(LoginSubView::selectAccView); }

void AccLoginErrorView::AssignUIEvent() { BackBtn->onClick.Add({this, &AccLoginErrorView::ReturnBack2PrevView}); }

void AccLoginErrorView::Describe(engine::TypeInfo<AccLoginErrorView>& type) { FIELDS(loginErrorAccName, BackBtn); }

// PassSafetyProblemView

void PassSafetyProblemView::Show() {
  AccountView::Show();
  MailResetContant->SetText(StaticText(GlobalErrorCode::MAIL_SAFETY_PROBLEM));
  PhoneResetContant->SetText(StaticText(GlobalErrorCode::PHONE_SAFETY_PROBLEM));
  PhoneResetRemind->SetText(StaticText(GlobalErrorCode::PHONE_SAFETY_REMIND));

  const int kind = ctrl->CurrentSafetyProblemAccType;
  MailObject->SetActive(kind == LoginFormal::currentSafetyProblemAccTypeMail);
  PhoneObject->SetActive(kind == LoginFormal::currentSafetyProblemAccTypePhonePass);
  const bool isKnown =
      kind >= LoginFormal::currentSafetyProblemAccTypeMail && kind <= LoginFormal::currentSafetyProblemAccTypePhoneCode;
  if (!isKnown) UtilLog::LogWarning("CurrentSafetyProblemAccType ???");
}

void PassSafetyProblemView::AssignUIEvent() {
  MailResetBtn->onClick.Add({this, &PassSafetyProblemView::OnClickMailResetBtn});
  PhoneResetBtn->onClick.Add({this, &PassSafetyProblemView::OnClickPhonePassResetBtn});
  for (const Ref<ButtonEx>& back : {MailResetBackBtn, PhoneResetBackBtn})
    back->onClick.Add({this, &PassSafetyProblemView::OnClickBackBtn});
}

void PassSafetyProblemView::OnClickMailResetBtn() { GoTo(LoginSubView::resetCodeView); }
void PassSafetyProblemView::NextStep() { GoTo(LoginSubView::resetCodePhonePassView); }
void PassSafetyProblemView::OnClickBackBtn() { ctrl->BackToPreView(); }

void PassSafetyProblemView::OnClickPhonePassResetBtn() {
  const std::string& account = ProtocolConstant::Instance().Account;
  if (ctrl->isSMSRegistRegainInCD) {
    if (phone2ReciveSms_ == account) return NextStep();
    Rules::Refuses(GlobalErrorCode::REQUEST_SMS_TOO_FAST);
    return;
  }
  if (ScreenTools::IsBusy()) return;
  phone2ReciveSms_ = account;
  const auto request = std::make_shared<AccountUpdatePassReqVerification>(account, NetMsgField::mflagForgetCode,
                                                                          NetMsgField::usertypePhone, "");
  request->OnSuccessfulDelegate += {this, &PassSafetyProblemView::NextStep};
  Send(request);
}

void PassSafetyProblemView::Describe(engine::TypeInfo<PassSafetyProblemView>& type) {
  FIELDS(MailResetBtn, PhoneResetBtn, MailResetBackBtn, PhoneResetBackBtn, MailObject, PhoneObject, MailResetContant,
         PhoneResetContant, PhoneResetRemind);
  METHODS(OnClickBackBtn);
}

// ContactUSView

void ContactUSView::Show() {
  AccountView::Show();
  ContactText->SetText(StaticText("如果您收不到验证码，可以在官网联系客服帮忙解决"));
}

void ContactUSView::AssignUIEvent() { BackBtn->onClick.Add({this, &ContactUSView::OnClickBackBtn}); }
void ContactUSView::OnClickBackBtn() { ctrl->BackToPreView(); }

void ContactUSView::Describe(engine::TypeInfo<ContactUSView>& type) { FIELDS(BackBtn, ContactText); }

// ResetCodeSuccessView

void ResetCodeSuccessView::Show() {
  AccountView::Show();
  SuccessText->SetText(StaticText(GlobalErrorCode::RESET_PASS_SUCCESS));
}

void ResetCodeSuccessView::AssignUIEvent() { OkBtn->onClick.Add({this, &ResetCodeSuccessView::OnClickOkBtn}); }
void ResetCodeSuccessView::OnClickOkBtn() { GoTo(LoginSubView::entryOptionView); }

void ResetCodeSuccessView::Describe(engine::TypeInfo<ResetCodeSuccessView>& type) { FIELDS(OkBtn, SuccessText); }

}  // namespace Tolvane::Mirel::View::Panel
