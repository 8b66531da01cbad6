#include "battle/hud/BattleUI.h"
#include "battle/hud/LogView.h"
#include "battle/hud/bars/UIBattleHpEnemy.h"
#include "battle/hud/bars/UIBattleHpPlayer.h"
#include "battle/hud/bars/UIBattleSkillLoading.h"
#include "battle/hud/bars/UIBuffBattle.h"
#include "battle/hud/numbers/BattleNumberItem.h"
#include "battle/hud/numbers/BattleNumberPanel.h"
#include "battle/hud/pause/UIBattlePause.h"
#include "battle/hud/pause/UIBattlePausePageMonster.h"
#include "battle/hud/presentations/Presentations.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/hud/skills/UIBattleSkillEffect.h"
#include "battle/hud/status/UIBattleAutoButton.h"
#include "battle/hud/status/UIBattleHeadNPC.h"
#include "battle/hud/status/UIBattleMission.h"
#include "battle/hud/status/UIBattleSkillUnAnim.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/hud/status/UIMonsterOutScreen.h"
#include "battle/hud/stick/JoyStick.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleHud(engine::TypeRegistry& types) {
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

  types.Add<LogView>();
}

}  // namespace Tolvane
