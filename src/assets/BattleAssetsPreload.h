// Keeps the animations of recently used weapons loaded from one battle to the next.
#pragma once

#include <string>

namespace Tolvane {

struct BattleAssetsPreload {
  static void PreLoadWeaponAnimator(const std::string& sAnimatorControllPath);
  static void UnLoadWeaponAnimatorOutLen();  // all but the four that were used last
};

}  // namespace Tolvane
