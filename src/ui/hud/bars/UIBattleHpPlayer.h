// The hero's health bar.
// Incomplete: no bar is shown.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class Entity;

class UIBattleHpPlayer : public HudWindow {
 public:
  static void ApplyEnemyHpTo(Ref<Entity> target) {}
};

}  // namespace Tolvane
