#include "features/login/AccountView.h"

#include "engine/base/Text.h"
#include "engine/ui/TextInput.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/LoginFormal.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetIOErrorCode.h"
#include "net/requests/AccountRequests.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

void AccountView::OnChange(std::initializer_list<Input> inputs, const Function& handler) {
  for (const Input& input : inputs) input->Input->onChange.Add(handler);
}

std::string AccountView::Trimmed(const Input& input) { return engine::Text::Trim(input->GetText()); }
int AccountView::Length(const Input& input) { return engine::Text::Length16(input->GetText()); }
bool AccountView::HasPassword(const Input& input, int longest) { return IsPasswordLength(input->GetText(), longest); }

bool AccountView::IsPasswordLength(Text password, int longest) {
  const int length = engine::Text::Length16(password);
  return length >= 6 && length <= longest;
}

void AccountView::Send(const Request& request) {
  AccountScreenRules::BindLoginHandlers(*request);
  LoginFormal::Send(request);
}

void AccountView::SendSMS(Text number, Function onSuccess) {
  const auto request = std::make_shared<Data::NetIO::SendSMS4Regist>(number);
  request->OnSuccessfulDelegate += std::move(onSuccess);
  Send(request);
}

void AccountView::FinishSignIn() {
  Data::Local::UserAccCacheMngr::GetInstance().AddLastLoginAccCache();
  ctrl->TryShowGameZoneNotice();
}

void AccountView::FailCheckAccountStatus(Text errorcode, Text account) {
  if (errorcode != Data::NetIO::NetIOErrorCode::ACCOUNT_STATUS_ERR) return ctrl->loginFailed(errorcode);
  Data::NetIO::ProtocolConstant::Instance().Account = account;
  GoTo(LoginSubView::passSafetyProblemView);
}

}  // namespace Tolvane::Mirel::View::Panel
