#include "features/profile/UserPlayerManagerView.h"

#include "core/GlobalErrorCode.h"
#include "features/profile/UserSettingControl.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "net/NetworkAlertUI.h"

namespace Tolvane {

using Mirel::View::Panel::ResBarPanelController;
using Mirel::View::Panel::UserSettingControl;

namespace {

// Does nothing while the settings screen is not there.
Function OnScreen(void (UserSettingControl::*refresh)()) {
  return [refresh] {
    if (const Ref<UserSettingControl>& screen = UserSettingControl::current) (*screen.*refresh)();
  };
}

// Does nothing while there is no resource bar.
Function OnBar(void (ResBarPanelController::*refresh)()) {
  return [refresh] {
    if (const Ref<ResBarPanelController>& bar = ResBarPanelController::current) (*bar.*refresh)();
  };
}

}  // namespace

void UserPlayerManagerView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.ChangeHeadAndBox, OnScreen(&UserSettingControl::ReFreshHead));
  Executed(vm.ChangeTitle, OnScreen(&UserSettingControl::ReSetTitle));
  Executed(vm.FinishReName, {this, &UserPlayerManagerView::FinishReNameExecuted});
  Executed(vm.FinishRedeem, {this, &UserPlayerManagerView::FinishRedeemExecuted});
  Watch(vm.isReceivePhoneReward, [refresh = OnScreen(&UserSettingControl::SetGetAwardBtn)](bool) { refresh(); });

  using Bar = ResBarPanelController;
  for (engine::Property<int>* changes : {&vm.Vit, &vm.Level})
    Watch<int>(*changes, [refresh = OnBar(&Bar::ReSetVit)](int) { refresh(); });
  Watch<int64_t>(vm.Gold, [refresh = OnBar(&Bar::ReSetGold)](int64_t) { refresh(); });
  Watch<int64_t>(vm.RMB, [refresh = OnBar(&Bar::ReSetRmb)](int64_t) { refresh(); });
  Watch<int>(vm.FashionItemNum, [refresh = OnBar(&Bar::ReSetFashion)](int) { refresh(); });
  Watch<int>(vm.ActivityStoryCurrency, [refresh = OnBar(&Bar::ReSetActivityStory)](int) { refresh(); });
  Watch<int>(vm.RecycleCurrency, [refresh = OnBar(&Bar::ReSetRecycleCurrency)](int) { refresh(); });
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
