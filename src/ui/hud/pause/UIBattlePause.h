// The window of a paused battle.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattlePause : public HudWindow {
 public:
  static void QuitBattle() {}
};

}  // namespace Tolvane
