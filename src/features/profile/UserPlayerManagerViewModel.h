// The player as the lobby's views see him.
// Incomplete: only the properties that the head view watches; no controller fills them.
#pragma once

#include "engine/viewmodel/Property.h"
#include "engine/viewmodel/ViewModel.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

class UserPlayerManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "UserPlayerManager";

  engine::Property<int> Level{this, "Level"};
  engine::Property<int64_t> Exp{this, "Exp"};
  engine::Property<bool> SecretShop1State{this, "SecretShop1State"};
  engine::Property<bool> SecretShop2State{this, "SecretShop2State"};
  engine::Collection<DrawResultData> DrawLoot{this, "DrawLoot"};  // received and not yet shown
  engine::Collection<DrawResultData> ExtraWeapon{this, "ExtraWeapon"};
};

}  // namespace Tolvane
