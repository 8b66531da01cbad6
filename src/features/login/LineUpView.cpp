#include "features/login/LineUpView.h"

#include <utility>

#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/RoleRequests.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;

std::optional<int> LineUpView::PlayersAhead(const std::string& error) {
  const std::vector<std::string> fields = engine::Text::Split(error, "|");
  if (fields.size() < 3) return std::nullopt;
  const std::optional<int> served = engine::Text::ToInt(fields[1]);
  const std::optional<int> own = engine::Text::ToInt(fields[2]);
  if (served && own && std::in_range<int>(int64_t{*own} - *served)) return *own - *served;
  UtilLog::Log("OnRoleLoginFail: {} holds no queue numbers", error);
  return std::nullopt;
}

void LineUpView::ShowLineUp(int playersAhead) {
  Show();
  waitNum_ = playersAhead;
  LineUpTitle->SetText(GameTables().GetNameStatic("LineUpTitle"));
  ShowNumber();
  StartCountDownToResend();
}

void LineUpView::ShowNumber() {
  LineUpContent->SetText(GameTables().GetNameStatic("LineUpTips") + std::to_string(waitNum_));
}

void LineUpView::AssignUIEvent() { LineUpCancelBtn->onClick.Add({this, &LineUpView::OnClickLineUpCancelBtn}); }

void LineUpView::StartCountDownToResend() {
  constexpr float kPollSeconds = 5;
  CancelCountDownToResend();
  CallLater("ResendRoleLogin", kPollSeconds);
}

void LineUpView::CancelCountDownToResend() { CancelCalls("ResendRoleLogin"); }

void LineUpView::ResendRoleLogin() {
  attempt_ = std::make_shared<RoleLoginLogic>();
  attempt_->needShowConnect = false;
  attempt_->OnSuccessfulDelegate += {this, &LineUpView::OnRoleLoginSucc};
  attempt_->OnErrorDelegate += {this, &LineUpView::OnRoleLoginFail};
  attempt_->OnFailedDelegate += {this, &LineUpView::OnRoleLoginFail};
  attempt_->OnTimeOutDelegate += {this, [this](engine::HttpState) { StartCountDownToResend(); }};
  attempt_->SendMsg();
}

void LineUpView::OnRoleLoginSucc() { ProtocolManager::GetInstance().StartRoleLogin(); }

void LineUpView::OnRoleLoginFail(const std::string& error) {
  if (IsQueueError(error)) {
    waitNum_ = PlayersAhead(error).value_or(waitNum_);
    ShowNumber();
  } else {
    NetworkAlertUI::TryShowWarningTipByTag(error);
  }
  StartCountDownToResend();
}

void LineUpView::OnClickLineUpCancelBtn() {
  CancelCountDownToResend();
  if (const auto attempt = std::exchange(attempt_, nullptr)) {
    attempt->OnSuccessfulDelegate.Clear();
    attempt->OnErrorDelegate.Clear();
    attempt->OnFailedDelegate.Clear();
    attempt->OnTimeOutDelegate.Clear();
  }
  Hide();
}

void LineUpView::Describe(engine::TypeInfo<LineUpView>& type) {
  FIELDS(LineUpCancelBtn, LineUpTitle, LineUpContent);
  METHODS(ResendRoleLogin);
}

}  // namespace Tolvane::Mirel::View::Panel
