// The login screen's list of the accounts that have signed in on this device.
#pragma once

#include "features/login/AccountView.h"

namespace Tolvane {
class CustomPopList;
}
namespace Tolvane::Mirel::View::Common {
class PopupItem;
}

namespace Tolvane::Mirel::View::Panel {

class SelectAccView : public AccountView {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void OnSelectAccout(int index);
  void OnDeleteAccout(int index);
  void OnClickLoginBtn();
  void LoginByEmailSucc() { FinishSignIn(); }
  void checkIsTokenOutOfDate(Text text);
  void OnClickBackBtn();
  Function BackAction() override { return {this, &SelectAccView::OnClickBackBtn}; }
  void OnClickJumpBtn();  // to another account

  Ref<Common::PopupItem> currAccItem;
  Ref<CustomPopList> AccountList;
  Ref<ButtonEx> BackBtn, LoginBtn, jumpBtn;

  static void Describe(engine::TypeInfo<SelectAccView>& type);

 private:
  void ShowCurrent();
  void ShowRefused(Text code);
};

}  // namespace Tolvane::Mirel::View::Panel
