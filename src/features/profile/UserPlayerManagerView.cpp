#include "features/profile/UserPlayerManagerView.h"

#include "core/GlobalErrorCode.h"
#include "features/profile/UserSettingControl.h"
#include "net/NetworkAlertUI.h"

namespace Tolvane {

using Mirel::View::Panel::UserSettingControl;

namespace {

// Does nothing while the settings screen is not there.
Function OnScreen(void (UserSettingControl::*refresh)()) {
  return [refresh] {
    if (const Ref<UserSettingControl>& screen = UserSettingControl::current) (*screen.*refresh)();
  };
}

}  // namespace

void UserPlayerManagerView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.ChangeHeadAndBox, OnScreen(&UserSettingControl::ReFreshHead));
  Executed(vm.ChangeTitle, OnScreen(&UserSettingControl::ReSetTitle));
  Executed(vm.FinishReName, {this, &UserPlayerManagerView::FinishReNameExecuted});
  Executed(vm.FinishRedeem, {this, &UserPlayerManagerView::FinishRedeemExecuted});
  Watch(vm.isReceivePhoneReward, [refresh = OnScreen(&UserSettingControl::SetGetAwardBtn)](bool) { refresh(); });
}

void UserPlayerManagerView::FinishReNameExecuted() {
  if (Model().RenameResult != UserPlayerManagerViewModel::kSucceeded || !UserSettingControl::current) return;
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::RENAME_SUCCESS);
  UserSettingControl::current->ReSetName();
}

void UserPlayerManagerView::FinishRedeemExecuted() {
  const auto screen = Owner()->Get<UserSettingControl>();
  if (screen && Model().RedeemResult == UserPlayerManagerViewModel::kSucceeded) screen->GetAward();
}

}  // namespace Tolvane
