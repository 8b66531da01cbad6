// The health bar of a boss, at the top of the screen.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattleHpBoss : public HudWindow {};

}  // namespace Tolvane
