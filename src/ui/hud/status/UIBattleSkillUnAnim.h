// Names the servant whose skill was released, for players who have switched the skill animations off.
// Incomplete: shows nothing.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class UIBattleSkillUnAnim : public HudWindow {
 public:
  static void showSkill(int64_t servantCardID) {}
};

}  // namespace Tolvane
