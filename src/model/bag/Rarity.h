// How rare the things are that a player can own.
#pragma once

#include <string>

#include "core/GlobalEnum.h"

namespace Tolvane {

// The base class of UITool, through which screens use it.
struct Rarity {
  static constexpr int kRareR = 2;
  static constexpr int kRareSR = 3;
  static constexpr int kRareSSR = 4;
  static std::string GetRareStr(int rare);      // "N", "R", "SR", "SSR" or "UR"; empty for other numbers
  static int GetRare(const std::string& name);  // -1 for an unknown name
  static std::string GetWeaponRareIcon(int rare, const std::string& prefix);

  static bool IsSoleItem(GlobalEnum::ResType type);  // a cosmetic, which the player can own only once
};

}  // namespace Tolvane
