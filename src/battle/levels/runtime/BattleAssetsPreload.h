// Keeps the animator controllers of recently used weapons loaded between battles.
#pragma once

#include <string>

namespace Tolvane {

struct BattleAssetsPreload {
  static void PreLoadWeaponAnimator(const std::string& sAnimatorControllPath);
  static void UnLoadWeaponAnimatorOutLen();  // keeps only the four most recently used
};

}  // namespace Tolvane
