// What the main screen does when the player has received something, or his VIP level has changed.
#pragma once

#include "features/profile/UserPlayerManagerView.h"

namespace Tolvane {

// Offers a meal in the stamina window, and shows its stamina when the player has taken it.
class ReceiveStaminaView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
};

// Keeps the main screen's VIP button and the VIP screen up to date, and shows the gifts.
class UserVipView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
};

}  // namespace Tolvane
