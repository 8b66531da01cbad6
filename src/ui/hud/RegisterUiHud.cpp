#include "engine/types/TypeRegistry.h"
#include "ui/hud/BattleUI.h"
#include "ui/hud/bars/UIBattleHpEnemy.h"
#include "ui/hud/bars/UIBattleHpPlayer.h"
#include "ui/hud/bars/UIBattleSkillLoading.h"
#include "ui/hud/bars/UIBuffBattle.h"
#include "ui/hud/numbers/BattleNumberItem.h"
#include "ui/hud/numbers/BattleNumberPanel.h"
#include "ui/hud/pause/UIBattlePause.h"
#include "ui/hud/pause/UIBattlePausePageMonster.h"
#include "ui/hud/presentations/Presentations.h"
#include "ui/hud/skills/UIBattleSkill.h"
#include "ui/hud/skills/UIBattleSkillEffect.h"
#include "ui/hud/status/Arrows.h"
#include "ui/hud/status/UIBattleAutoButton.h"
#include "ui/hud/status/UIBattleHeadNPC.h"
#include "ui/hud/status/UIBattleMission.h"
#include "ui/hud/status/UIBattleSkillUnAnim.h"
#include "ui/hud/status/UIBattleSkipAnim.h"
#include "ui/hud/status/UIBattleTime.h"
#include "ui/hud/status/WarningArea.h"
#include "ui/hud/stick/JoyStick.h"

namespace Tolvane {

void RegisterUiHud(engine::TypeRegistry& types) {
  // The root and its presentations
  types.Add<HudWindow>();
  types.Add<BattleScreenPanel>();
  types.Add<BattleUI>();
  types.Add<BossEnter>();
  types.Add<FinishGameOver>();
  types.Add<FlipFinish>();
  types.Add<GameBeginAnimPanel>();
  types.Add<GameOver>();

  // Controls and pause
  types.Add<UIBattlePause>();
  types.Add<UIBattlePausePage>();
  types.Add<UIBattlePausePageControl>();
  types.Add<UIBattlePausePageMonster>();
  types.Add<UIBattlePausePageSystem>();
  types.Add<UIBattleSkill>();
  types.Add<UIBattleSkillEffect>();
  types.Add<UIPageMonsterInfo>();

  // Bars, numbers and status
  types.Add<BattleNumberItem>();
  types.Add<BattleNumberPanel>();
  types.Add<JoyStick2D>();
  types.Add<JoyStick3D>();
  types.Add<NextZoneArrow>();
  types.Add<UIBattleAutoButton>();
  types.Add<UIBattleHeadNPC>();
  types.Add<UIBattleHp>();
  types.Add<UIBattleHpBoss>();
  types.Add<UIBattleHpEnemy>();
  types.Add<UIBattleHpPlayer>();
  types.Add<UIBattleMission>();
  types.Add<UIBattleSkillLoading>();
  types.Add<UIBattleSkillUnAnim>();
  types.Add<UIBattleTime>();
  types.Add<UIBattleWave>();
  types.Add<UIBuffBattle>();
  types.Add<UIMonsterOutScreen>();
  types.Add<UIBattleSkipAnim>();
  types.Add<WarningArea>();
  types.Add<WarningAreaCircle>();
  types.Add<WarningAreaSqr>();
}

}  // namespace Tolvane
