// What the main screen does when the player has received something, or his VIP level has changed.
#pragma once

#include "features/profile/UserPlayerManagerView.h"

namespace Tolvane {

// Shows the stamina of a meal that the player has taken.
class ReceiveStaminaView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
};

// Keeps the main screen's VIP button up to date, and shows the gifts.
class UserVipView : public UserPlayerManagerViewBase {
  void Bind(UserPlayerManagerViewModel& vm) override;
};

}  // namespace Tolvane
