// The health bar over a monster.
// Incomplete: no bar is opened.
#pragma once

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class Entity;
namespace unit {
class MonsterEntity;
}

class UIBattleHpEnemy : public HudWindow {
 public:
  static void ApplyEnemyHpTo(Ref<unit::MonsterEntity> target) {}  // the bar of its `entityTypeHPUI`

  // The cast bar on the unit's health bars.
  static void ApplyEnemySkillLoading(Ref<Entity> sTarget, float sTime, int64_t sIDSkill) {}
  static void RemoveEnemySkillLoading(Ref<Entity> sTarget) {}
};

}  // namespace Tolvane
