// The views through which screens reach the player's view model.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/profile/UserPlayerManagerViewModel.h"

namespace Tolvane {

class UserPlayerManagerViewBase : public engine::View<UserPlayerManagerViewModel> {
 public:
  void ExecuteChangeHeadAndBox(const std::string& frameAndHead) { Model().ChangeHeadAndBox(frameAndHead); }
  void ExecuteReName(const std::string& name) { Model().ReName(name); }
  void ExecuteChangeTitle(int64_t title) { Model().ChangeTitle(title); }
  void ExecuteChangeCurrentSvAction(int64_t action) { Model().ChangeCurrentSvAction(action); }
  void ExecuteRedeem(const std::string& code) { Model().Redeem(code); }
  void ExecuteReceivePhoneReward() { Model().ReceivePhoneReward(); }
};

// Sits on the settings screen, and tells it what has become of the player's changes.
class UserPlayerManagerView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
  void FinishReNameExecuted();
  void FinishRedeemExecuted();
};

}  // namespace Tolvane
