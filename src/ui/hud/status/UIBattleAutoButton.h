// The switch for automatic combat.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattleAutoButton : public HudWindow {};

}  // namespace Tolvane
