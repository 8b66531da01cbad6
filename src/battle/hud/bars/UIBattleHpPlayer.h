// The hero's health bar in the top left corner.
#pragma once

#include "battle/hud/bars/UIBattleHp.h"

namespace Tolvane {

class UIBattleHpPlayer : public UIBattleHp {
 public:
  // A bar that exists is returned as it is. Returns null without a target.
  static Ref<UIBattleHpPlayer> ApplyEnemyHpTo(Ref<Entity> target);

  void LateUpdate() override;

 private:
  void initView() override;
  void DrawEnvironment();
  void DrawNumbers();

  Ref<engine::Label> labelMul_, labelNum_;
};

}  // namespace Tolvane
