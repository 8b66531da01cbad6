#include "battle/hud/retired/BattleSkillPanelNew.h"
#include "battle/hud/retired/DigitNumbers.h"
#include "battle/hud/retired/GrailPanel.h"
#include "battle/hud/retired/HealthBars.h"
#include "battle/hud/retired/HudToggles.h"
#include "battle/hud/retired/PauseScreen.h"
#include "battle/hud/retired/Shining.h"
#include "battle/hud/retired/SkillData.h"
#include "battle/hud/retired/SmallComponents.h"
#include "battle/hud/retired/UIBattleEnemy.h"
#include "battle/hud/retired/UIPause.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterRetiredHud(engine::TypeRegistry& types) {
  types.Add<BTestScene>();
  types.Add<BattleLoadingWaitBox>();
  types.Add<BattleSkillPanelNew>();
  types.Add<BattleTipsPanel>();
  types.Add<BattleUITestPanel>();
  types.Add<BattleWaitBox>();
  types.Add<DamageNumberBase>();
  types.Add<EnemyHp>();
  types.Add<EnemyTips>();
  types.Add<FailureController>();
  types.Add<GlobalEffects>();
  types.Add<Mirel::View::Panel::GrailPanel>();
  types.Add<HealthBar>();
  types.Add<HpStateBar>();
  types.Add<MobStatePanel>();
  types.Add<MutiStateController>();
  types.Add<NumberPanel>();
  types.Add<NumberSingle>();
  types.Add<PauseButton>();
  types.Add<PauseScreen>();
  types.Add<ProjectionEffect>();
  types.Add<ShiningEnegyBar>();
  types.Add<ShiningStarText>();
  types.Add<SkillData>();
  types.Add<SkillInBattleNew>();
  types.Add<SubLayer>();
  types.Add<SwitchButton>();
  types.Add<TabShow>();
  types.Add<TaskTab>();
  types.Add<ToggleButton>();
  types.Add<UIBattleEnemy>();
  types.Add<UIBattleEnemyInfo>();
  types.Add<UICueSwitchWeapon>();
  types.Add<UIPause>();
}

}  // namespace Tolvane
