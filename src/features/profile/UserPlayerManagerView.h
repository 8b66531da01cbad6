// The views through which screens reach the player's view model.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/profile/UserPlayerManagerViewModel.h"

namespace Tolvane {

class UserPlayerManagerViewBase : public engine::View<UserPlayerManagerViewModel> {
 public:
  void ExecuteReceiveStamina() { Model().ReceiveStamina(); }
  void ExecuteFinishReceiveStamina() { Model().FinishReceiveStamina(); }
  void ExecuteChangeCurrentHead(int head) { Model().ChangeCurrentHead(head); }
  void ExecuteChangeCurrentHeadBox(int frame) { Model().ChangeCurrentHeadBox(frame); }
  void ExecuteChangeHeadAndBox(const std::string& frameAndHead) { Model().ChangeHeadAndBox(frameAndHead); }
  void ExecuteReceiveVip2Gift() { Model().ReceiveVip2Gift(); }
  void ExecuteReceiveVip5Gift() { Model().ReceiveVip5Gift(); }
  void ExecuteFinishReceiveGift() { Model().FinishReceiveGift(); }
  void ExecuteChangeCurrentSvAction(int64_t board) { Model().ChangeCurrentSvAction(board); }
  void ExecuteReName(const std::string& name) { Model().ReName(name); }
  void ExecuteFinishReName() { Model().FinishReName(); }
  void ExecuteChangeTitle(int64_t title) { Model().ChangeTitle(title); }
  void ExecuteRedeem(const std::string& code) { Model().Redeem(code); }
  void ExecuteFinishRedeem() { Model().FinishRedeem(); }
  void ExecuteReceivePhoneReward() { Model().ReceivePhoneReward(); }
};

// Sits on the settings screen and on the resource bar, and tells both of what has changed.
class UserPlayerManagerView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
  void FinishReNameExecuted();
  void FinishRedeemExecuted();
};

}  // namespace Tolvane
