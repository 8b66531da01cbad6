// The battle's clock, with the pause button.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattleTime : public HudWindow {
 public:
  bool isInit = false;  // cleared by a restart
};

}  // namespace Tolvane
