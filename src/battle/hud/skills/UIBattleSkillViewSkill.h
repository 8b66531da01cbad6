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
  const SvUIInfo& info() const { return info_; }
  int64_t idServant() const { return info_.svCardID; }
  const TypeCsvSpell* csvSpell() const;  // these three are null without their record
  const TypeCsvServantWeapon* csvServantWeapon() const { return weapon_; }
  const SkillTPL* skillTPL() const;

  Ref<SceneObject> viewSkill() const { return viewSkill_; }
  Ref<SceneObject> viewDurability() const { return viewDurability_; }
  Ref<engine::Sprite> iconServant() const { return iconServant_; }
  Ref<engine::Sprite> iconWeapon() const { return iconWeapon_; }
  Ref<engine::Sprite> iconWeaponFailure() const { return iconWeaponFailure_; }

  unsigned state() const { return state_; }
  void SetState(unsigned flags);  // of UIBattleSkillBtnType
  bool isBattleSkillHideType() const { return state_ & isHide; }
  bool isBattleSkillUnableReleaseType() const { return state_ & (isUnableRelease | isHide); }
  bool isBattleSkillUnableWeaponType() const { return state_ & (isUnableWeapon | isHide); }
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
  unsigned state_ = isNull;
  SvUIInfo info_;
  const TypeCsvServant* servant_;
  const TypeCsvServantWeapon* weapon_;

  Ref<SceneObject> viewSkill_, viewEffectPowerFull_;
  Ref<engine::Sprite> iconWeapon_, iconWeaponFailure_, iconServant_, scrollPower_;
  Ref<SceneObject> viewDurability_, viewEffectDurationEmpty_, viewDurabilityLock_;
  Ref<engine::Sprite> scrollDuration_, iconWeaponType_, iconWeaponTypeCD_, viewDurabilityLockScroll_;
  Ref<engine::Label> labelWeaponTypeCD_;
};

using FunctionUIBattleSkillViewSkillJoystick = Delegate<void(UIBattleSkillViewSkill&)>;

}  // namespace Tolvane
