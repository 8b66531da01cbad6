#include "assets/AssetsManager.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/GuildCache.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Widget.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/Stage.h"
#include "features/guide/lesson/Holds.h"
#include "features/guide/stage/ClickHintAdaptor.h"
#include "features/guide/tasks/GuideTasks.h"

namespace Tolvane::Mirel::Guide {
namespace {

// Calls a function of the battle.
template <auto Function>
class BattleTask : public InstantTask {
 public:
  void Run() override { Function(); }
  static void Describe(engine::TypeInfo<BattleTask>& type) {}
};

// Its windows, which are there only in a battle
void CallHud(void (BattleScreenPanel::*method)()) {
  const Ref<BattleUI> hud = BattleUI::getInstance();
  if (hud && hud->GetScreen()) ((*hud->GetScreen()).*method)();
}
void ShowHud() { CallHud(&BattleScreenPanel::ShowUI); }
void HideHud() { CallHud(&BattleScreenPanel::HideUI); }
void ShowPauseBar() { CallHud(&BattleScreenPanel::ShowPauseBar); }
void HidePauseBar() { CallHud(&BattleScreenPanel::HidePauseBar); }

// The servants' power stands still. Both hide the windows.
void LockEnergy() {
  Hold<&HideHud, &ShowHud>();
  if (!HeroEntity::instance) return UtilLog::LogError("EnergyLock failed, cant get heroEntity");
  HeroEntity::instance->GetBuildPowerAndSharp().LockPower();
}
void UnlockEnergy() {
  Hold<&HideHud, &ShowHud>();
  if (!HeroEntity::instance) return UtilLog::LogError("EnergyUnlock failed, cant get heroEntity");
  HeroEntity::instance->GetBuildPowerAndSharp().UnLockPower();
}

// Makes a taught action possible, or the others harmless.
GuildCache& Handicaps() { return *BattleDataStore::GetInstance().cache; }
void OpenNoCrit() { Handicaps().OpenNoCrit(); }
void CloseNoCrit() { Handicaps().CloseNoCrit(); }
void CloseReduceSharp() { Handicaps().CloseReduceSharp(); }

void FillEnergy(float, int64_t servantID) {
  if (!HeroEntity::instance) return UtilLog::LogError("EnergyFill2Full without a hero");
  HeroEntity::instance->GetBuildPowerAndSharp().ChangeServantPower(servantID, BuildPowerAndSharp::POWER_MAX);
}
void ReducePower(float rate, int64_t servantID) { Handicaps().OpenReducePower(rate, servantID); }
void RestorePower(float, int64_t servantID) { Handicaps().CloseReducePower(servantID); }
void ReduceSharp(float rate, int64_t servantID) { Handicaps().OpenReduceSharp(rate, servantID); }
void MaxSharp(float, int64_t servantID) { Handicaps().ReachMaxSharp(servantID); }

template <void (*Function)(float rate, int64_t servantID)>
class ServantTask : public InstantTask {
 public:
  float rate = 0;
  int64_t servantID = 0;  // 0: all of them, where that makes sense

  void Run() override { Function(rate, servantID); }
  static void Describe(engine::TypeInfo<ServantTask>& type) {
    type.Field("rate", &ServantTask::rate).Field("servantID", &ServantTask::servantID);
  }
};

class SwapWeapon : public InstantTask {
 public:
  int slotIdx = 0;

  void Run() override {
    const Ref<UIBattleSkill> skills = UIBattleSkill::instance();
    if (!HeroEntity::instance || !skills) return UtilLog::LogError("调用 swapWeapon的时机错误，没有heroEntity");
    if (slotIdx >= 0) skills->resetWeapon(std::to_string(slotIdx));
  }
  static void Describe(engine::TypeInfo<SwapWeapon>& type) { FIELDS(slotIdx); }
};

// Marks the weapon button until the player has used it.
class PlaceClickHint4WeaponBtn : public InstantTask {
 public:
  int slotIdx = 0;

  void Run() override {
    if (!HeroEntity::instance || slotIdx < 0)
      return UtilLog::LogError("调用 Place click Weapon的时机错误，没有heroEntity");
    const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/UIPrefab/UIBattleSkillChangeWeaponHelp",
                                                                 AssetsManager::AssetsType::UIPrefab);
    if (!source) return;
    const Ref<SceneObject> hint = engine::AddChild(Content::Stage::GetInstance()->Owner()->Parent(), source);
    hint->GetOrAdd<Content::ClickHintAdaptor>()->slotIdx = slotIdx;
  }
  static void Describe(engine::TypeInfo<PlaceClickHint4WeaponBtn>& type) { FIELDS(slotIdx); }
};

class WeaponChangeHelp : public InstantTask {
 public:
  bool isOpen = false;

  void Run() override {
    if (const Ref<UIBattleSkill> skills = UIBattleSkill::instance()) skills->SetEventWeaponChangeHelpIsShow(isOpen);
  }
  static void Describe(engine::TypeInfo<WeaponChangeHelp>& type) { FIELDS(isOpen); }
};

// What the team screen does before the battle
class ConfigBattlePrepareInfo : public InstantTask {
 public:
  bool isReadSelectedCache = false, isIgnoreEmptySlotWarning = false;

  void Run() override {
    lessonTree()->SetAllowReadSelectedSvCache(isReadSelectedCache);
    lessonTree()->SetIngoreEmptySlotWarning(isIgnoreEmptySlotWarning);
  }
  static void Describe(engine::TypeInfo<ConfigBattlePrepareInfo>& type) {
    FIELDS(isReadSelectedCache, isIgnoreEmptySlotWarning);
  }
};

}  // namespace

void LiftHandicaps() {
  Handicaps().Clear();
  if (HeroEntity::instance) HeroEntity::instance->GetBuildPowerAndSharp().UnLockPower();
  if (const Ref<UIBattleSkill> skills = UIBattleSkill::instance()) skills->FreeSkillBtns();
}

void AddBattleTasks(engine::TypeRegistry& types) {
  types.Add<BattleTask<&Hold<&PausePool::PauseSkill, &PausePool::ResumeSkill>>>("Tolvane.Mirel.Guide.BattlePause");
  types.Add<BattleTask<&Free<&PausePool::ResumeSkill>>>("Tolvane.Mirel.Guide.BattleResume");
  types.Add<BattleTask<&Hold<&HideHud, &ShowHud>>>("Tolvane.Mirel.Guide.BattleUIHide");
  types.Add<BattleTask<&Free<&ShowHud>>>("Tolvane.Mirel.Guide.BattleUIShow");
  types.Add<BattleTask<&Hold<&HidePauseBar, &ShowPauseBar>>>("Tolvane.Mirel.Guide.PauseBarHide");
  types.Add<BattleTask<&Free<&ShowPauseBar>>>("Tolvane.Mirel.Guide.PauseBarShow");
  types.Add<BattleTask<&LockEnergy>>("Tolvane.Mirel.Guide.EnergyLock");
  types.Add<BattleTask<&UnlockEnergy>>("Tolvane.Mirel.Guide.EnergyUnlock");
  types.Add<BattleTask<&OpenNoCrit>>("Tolvane.Mirel.Guide.OpenNoCrit");
  types.Add<BattleTask<&CloseNoCrit>>("Tolvane.Mirel.Guide.CloseNoCrit");
  types.Add<BattleTask<&CloseReduceSharp>>("Tolvane.Mirel.Guide.CloseReduceSharp");

  types.Add<ServantTask<&FillEnergy>>("Tolvane.Mirel.Guide.EnergyFill2Full");
  types.Add<ServantTask<&ReducePower>>("Tolvane.Mirel.Guide.OpenReducePower");
  types.Add<ServantTask<&RestorePower>>("Tolvane.Mirel.Guide.CloseReducePower");
  types.Add<ServantTask<&ReduceSharp>>("Tolvane.Mirel.Guide.OpenReduceSharp");
  types.Add<ServantTask<&MaxSharp>>("Tolvane.Mirel.Guide.ReachMaxSharp");

  types.Add<SwapWeapon>("Tolvane.Mirel.Guide.SwapWeapon");
  types.Add<PlaceClickHint4WeaponBtn>("Tolvane.Mirel.Guide.PlaceClickHint4WeaponBtn");
  types.Add<WeaponChangeHelp>("Tolvane.Mirel.Guide.WeaponChangeHelp");
  types.Add<ConfigBattlePrepareInfo>("Tolvane.Mirel.Guide.ConfigBattlePrepareInfo");
}

}  // namespace Tolvane::Mirel::Guide
