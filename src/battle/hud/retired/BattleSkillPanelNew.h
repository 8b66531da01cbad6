// The first HUD's skill panel: four servant slots. A click casts a slot's skill, an upward drag takes up its weapon.
#pragma once

#include <span>

#include "battle/hud/HudWindow.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class BuildPowerAndSharp;
struct WeaponEvent;

enum class BattleSkillBtnState { orig, invisable, onlyDrag, onlyClick, cantTouch };

struct SkillInBattleDataNew {
  enum class WeaponModes { Normal, Weapon };

  int64_t servantId = 0, weaponId = 0;
  int skillIndex = 0;  // from 1
  int rank = 0;
  int power = 0, power_max = 0;
  int durability = 0, durability_max = 0;
  bool canSwap = false;
  bool isPitching = false;  // the hero holds its weapon
  bool isInBattle = false, isInCommonSkill = false;
};

class SkillInBattleNew : public Mirel::View::Panel::UIPanelSingle {
 public:
  void Init(int64_t servantId, int rank, int64_t weaponId, int skillIndex);
  void SetMode(SkillInBattleDataNew::WeaponModes mode);
  void SetChangeWeaponCD(float seconds) const;
  void ApplyButtonState() const;
  void OnClick();
  const SkillInBattleDataNew& SkillData() const { return skillData_; }

  BattleSkillBtnState skillBtnState = BattleSkillBtnState::orig;

  Ref<engine::Widget> servantDragger;
  Ref<engine::Sprite> photo, rankColor, weaponIcon, weaponTypeIcon, changeWeaponCDIcon, weaponFailure;
  Ref<engine::Sprite> durabilityBar, durabilityText, powerBar, powerFlash;
  std::vector<Ref<engine::Sprite>> ranks;
  Ref<SceneObject> powerFullFlash, durationEmpty, durationEmptyFlash, isHired;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<SkillInBattleNew>& type);

 private:
  bool Accepts(BattleSkillBtnState only) const {
    return skillBtnState == BattleSkillBtnState::orig || skillBtnState == only;
  }
  void DrawRank();
  void DrawDurability(const BuildPowerAndSharp& gauges);
  void DrawPower(const BuildPowerAndSharp& gauges);
  void BeginDrag() const;
  void Drag(float up);
  void EndDrag();

  SkillInBattleDataNew skillData_;
  std::string weaponTypeIconStrBase_;
  bool isHidePowerBar_ = false;
  Vec3 cacheServantDraggerPos_{0};
  bool isTrigger_ = false;  // this drag has asked for the weapon
};

// It does nothing until OnLoadInBegin has filled its slots, from the last one backwards.
class BattleSkillPanelNew : public Mirel::View::Panel::UIPanelSingle {
 public:
  static constexpr float CHANGE_WEAPON_CD = 2;  // seconds
  static inline Ref<BattleSkillPanelNew> current;
  static inline Ref<SkillInBattleNew> Pitching;  // the slot whose weapon the hero holds

  void OnLoadInBegin();
  void SetDefaultSkill(int64_t servantId);
  void SetBtnState(std::span<const int> args);  // a BattleSkillBtnState for each slot
  void RefreshBtnViewByState() const;
  void TryModeChange(const SkillInBattleNew& slot);  // refused during the cooldown
  void ModeChange(Ref<SkillInBattleNew> slot) const;
  void PlayDurationEmptyAnim();
  void HideDurationEmptyAnim() const;

  int GetRealSkillSlotIndex(int viewIndex) const { return viewIndex + firstSkillSlotIndex_; }
  void SimulateClickSkillBtn(int viewIndex) const;
  void SimulateSwapWeapon(int viewIndex);

  std::vector<Ref<SkillInBattleNew>> skillList;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<BattleSkillPanelNew>& type);

 private:
  Ref<SkillInBattleNew> SlotAt(int viewIndex) const;  // null past the last one
  void OnWeaponChange(const WeaponEvent& event);
  void ReadKeys();

  int firstSkillSlotIndex_ = 0;
  float changeWeaponCD_ = 0;
  bool isInited_ = false, isBindEvent_ = false;
};

// Points at the sharpest other weapon of that panel for as long as the held one is broken.
class UICueSwitchWeapon : public HudWindow {
 public:
  void Start() override;
  void Update() override;
};

}  // namespace Tolvane
