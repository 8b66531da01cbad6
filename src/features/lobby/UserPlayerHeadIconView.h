// Keeps the main screen's head and the entrances of the two secret shops up to date while that screen is open.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/profile/UserPlayerManagerViewModel.h"

namespace Tolvane {

class UserPlayerHeadIconView : public engine::View<UserPlayerManagerViewModel> {
  void Bind(UserPlayerManagerViewModel& vm) override;
  void LevelChanged(int level);
  void ExpChanged(int64_t exp);
  void SecretShop1StateChanged(bool open);
  void SecretShop2StateChanged(bool open);
};

}  // namespace Tolvane
