// The hero's health bar.
// Incomplete: no bar is shown.
#pragma once

namespace Tolvane {

class Entity;

struct UIBattleHpPlayer {
  static void ApplyEnemyHpTo(Ref<Entity> target) {}
};

}  // namespace Tolvane
