// The player's gold and diamonds, on screens above which the bar of resources does not lie.
#pragma once

#include "features/profile/UserPlayerManagerView.h"

namespace Tolvane {

class PlayerFundsView : public UserPlayerManagerViewBase {
 public:
  Ref<engine::Label> gold, diamonds;

  static void Describe(engine::TypeInfo<PlayerFundsView>& type);

 private:
  void Bind(UserPlayerManagerViewModel& vm) override;
};

}  // namespace Tolvane
