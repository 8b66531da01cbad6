// The kinds of weapon that the hero wields.
#pragma once

namespace Tolvane {

enum class WeaponType { None = 0, TwoHand = 1, DualWield = 2, OneHand = 3 };

}  // namespace Tolvane
