// The short effects on a servant's buttons when a weapon switch is accepted or refused.
#pragma once

#include <vector>

namespace Tolvane {

class UIBattleSkillViewSkill;

class UIBattleSkillEffect : public engine::Component {
 public:
  static constexpr const char* SKILL_FLASH = "UI/Effect/UI_effects_weapon_change";
  static constexpr const char* SKILL_FLASH_WEAPON = "UI/Effect/UI_effects_weapon_Scaler";

  // Pulses the buttons and fades the portrait into the weapon's icon and back. Any part may be null; with the
  // broken-weapon mark it skips the pulse.
  struct UIBattleSkillEffectWeapon {
    bool eventView(bool sIsLast);  // returns false when it is over; only the latest with a frame scales it

    Ref<SceneObject> viewSelect, viewDurability;
    Ref<engine::Sprite> viewVireen, viewWeapon, viewWeaponFailure;
    float time = 0;

   private:
    void Scale(float scale, float share, bool withFrame) const;
    void Fade(float portrait, float weapon, float share) const;
  };

  static UIBattleSkillEffect& instance();  // created on first use
  static void showChangeWeapon(UIBattleSkillEffectWeapon effect, const UIBattleSkillViewSkill& view);
  static void SkillFlash(Ref<SceneObject> parent, const UIBattleSkillViewSkill& view);

  void Update() override;

 private:
  static inline Ref<UIBattleSkillEffect> instance_;
  std::vector<UIBattleSkillEffectWeapon> eventWeapon_;  // oldest first
};

}  // namespace Tolvane
