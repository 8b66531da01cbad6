// One servant's pair of buttons in the skill window: its skill with the power gauge, and its weapon's durability.
#pragma once

#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "config/RowTypes.h"
#include "ui/framework/buttons/UIBtnType.h"

namespace Tolvane {

class BuildPowerAndSharp;
class HeroEntity;
class SkillTPL;

class UIBattleSkillViewSkill {
 public:
  using SvUIInfo = Mirel::Level::BattlePlayerSettingManager::SvUIInfo;
  enum UIBattleSkillBtnType : unsigned { isNull = 0, isUnableRelease = 1, isUnableWeapon = 2, isHide = 4 };

  UIBattleSkillViewSkill(int slot, Ref<SceneObject> skillButton, Ref<SceneObject> durabilityButton,
                         const SvUIInfo& info);

  int slot() const { return slot_; }
  const SvUIInfo& info() const { return _info; }
  int64_t idServant() const { return _info.svCardID; }
  const TypeCsvSpell* csvSpell() const;  // these three are null without their record
  const TypeCsvServantWeapon* csvServantWeapon() const { return weapon_; }
  const SkillTPL* skillTPL() const;

  Ref<SceneObject> viewSkill() const { return _viewSkill; }
  Ref<SceneObject> viewDurability() const { return _viewDurability; }
  Ref<engine::Sprite> iconServant() const { return _iconServant; }
  Ref<engine::Sprite> iconWeapon() const { return _iconWeapon; }
  Ref<engine::Sprite> iconWeaponFailure() const { return _iconWeaponFailure; }

  unsigned state() const { return _state; }
  void SetState(unsigned flags);  // of UIBattleSkillBtnType
  bool isBattleSkillHideType() const { return _state & isHide; }
  bool isBattleSkillUnableReleaseType() const { return _state & (isUnableRelease | isHide); }
  bool isBattleSkillUnableWeaponType() const { return _state & (isUnableWeapon | isHide); }
  bool IsPowerFull() const;
  bool HasSharpWeapon() const;

  // Marks its weapon as held in place of `sPre`'s. Without `sIsChangeWeapon` the hero is taken to hold it already.
  void changeWeapon(UIBattleSkillViewSkill* sPre, bool sIsChangeWeapon);
  void PlaySound(UIBtnSoundType sound) const;
  void eventView();  // once a frame

 private:
  void FindParts();
  void DrawServant() const;
  bool IsHired() const;
  void DrawWeaponType(bool isHeld) const;
  void DrawHeld(bool isHeld) const;
  void PlayWeaponVoice() const;
  void DrawSharpness(const BuildPowerAndSharp& gauges) const;
  void DrawCooldown() const;
  void DrawPower(const BuildPowerAndSharp& gauges) const;
  void RunDownLock(HeroEntity& hero) const;

  int slot_;
  unsigned _state = isNull;
  SvUIInfo _info;
  const TypeCsvServant* servant_;
  const TypeCsvServantWeapon* weapon_;

  Ref<SceneObject> _viewSkill, _viewEffectPowerFull;
  Ref<engine::Sprite> _iconWeapon, _iconWeaponFailure, _iconServant, _scrollPower;
  Ref<SceneObject> _viewDurability, _viewEffectDurationEmpty, _viewDurabilityLock;
  Ref<engine::Sprite> _scrollDuration, _iconWeaponType, _iconWeaponTypeCD, _viewDurabilityLockScroll;
  Ref<engine::Label> _labelWeaponTypeCD;
};

using FunctionUIBattleSkillViewSkillJoystick = Delegate<void(UIBattleSkillViewSkill&)>;

}  // namespace Tolvane
