// The counter of a zone's waves.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattleWave : public HudWindow {
 public:
  bool isInit = false;  // cleared by a restart
};

}  // namespace Tolvane
