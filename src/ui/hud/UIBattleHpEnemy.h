// The health bar over a monster.
// Incomplete: no bar is opened.
#pragma once

namespace Tolvane {

namespace unit {
class MonsterEntity;
}

struct UIBattleHpEnemy {
  static void ApplyEnemyHpTo(Ref<unit::MonsterEntity> target) {}  // the bar of its `entityTypeHPUI`
};

}  // namespace Tolvane
