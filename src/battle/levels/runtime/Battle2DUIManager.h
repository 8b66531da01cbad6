// What a battle tells its HUD, and asks of it.
#pragma once

#include "core/Function.h"
#include "engine/core/Services.h"

namespace Tolvane {
class Entity;
struct DamageInfo;
}  // namespace Tolvane
namespace Tolvane::unit {
class MonsterEntity;
}
namespace Tolvane::Mirel::View::Panel {
enum class SettlementAnimTypes { General, SkipAnim, SkipSvHead };
}

namespace Tolvane::Mirel::Level {

// The HUD fills it when it wakes, most of it in BattleUI::ConnectToBattle. Without a HUD the calls do nothing.
class Battle2DUIManager {
 public:
  static Battle2DUIManager& GetInstance() { return engine::Services::Get<Battle2DUIManager>(); }

  // The play modes call these in this order:
  //
  //   load-in   SetCanRecvPlayerTouch(false), OnLoadIn
  //   start     AddStartAnimation, SetCanRecvPlayerTouch(true)
  //   outcome   OnCombatWin, Switch2WinUI (or ...Lose...), and when that presentation is gone, AddSettlementUI
  //   restart   SetCanRecvPlayerTouch(false), OnRestart, then the start again and ResetStatusWindows
  FunctionBool SetCanRecvPlayerTouch;
  Delegate<void(bool isBanPauseBar)> OnLoadIn;
  void OnPreCombatBegin() {}
  Delegate<float(int level)> AddStartAnimation;  // returns its length in seconds
  Function OnCombatWin, OnCombatLose;
  Delegate<Ref<SceneObject>()> Switch2WinUI, Switch2LoseUI;
  Delegate<void(View::Panel::SettlementAnimTypes)> AddSettlementUI;
  Function OnRestart, ResetStatusWindows;
  Delegate<bool()> HoldsBattle;  // the pause window or a question is open

  Function ShowUI, HideUI, ToggleUI;
  Delegate<bool()> isHide;
  Ref<SceneObject> temps;  // the layer of short-lived items

  // What happens to units
  Delegate<void(int64_t mobID, Function onCloseEvent)> BossEnter;
  Delegate<void(Ref<Entity> monster)> PointAt;           // while it is out of view
  Delegate<void(Ref<unit::MonsterEntity>)> ShowWidgets;  // its health bar and head icon
  Delegate<void(Ref<Entity> hero)> ShowHeroBar;          // unless it is shown already
  Delegate<void(const DamageInfo&)> ShowNumber;
  Delegate<void(Ref<Entity> caster, float seconds, int64_t skillID)> ApplyEnemySkillLoading;
  Delegate<void(Ref<Entity> caster)> RemoveEnemySkillLoading;
  Delegate<void(int64_t servantID)> showSkill;

  // The player's hand
  struct Aim {
    Vec3 position{0};
    Ref<Entity> target;
  };
  OrderedMap<int64_t, Aim> aims;  // of servants' skills, by card id, while their casts are being started
  Delegate<float()> CDWeapon;     // seconds until he can switch weapons
  Delegate<void(const std::vector<std::string>& slot)> btnDurability;  // switches to that weapon
};

}  // namespace Tolvane::Mirel::Level
