// The weapon dial of the round layout: a pointer around the attack button that is dragged to a servant's slot.
#pragma once

#include <span>
#include <vector>

#include "battle/hud/skills/Finger.h"
#include "battle/hud/skills/UIBattleSkillViewSkill.h"

namespace Tolvane {

// The dial's x axis is its pointer.
class UIBattleSkillViewDurabilityRound {
 public:
  using View = UIBattleSkillViewSkill;

  // `sectors` has one entry for each slot, or none.
  UIBattleSkillViewDurabilityRound(Ref<SceneObject> view, std::vector<Ref<engine::Widget>> sectors,
                                   FunctionUIBattleSkillViewSkillJoystick onWeapon);

  void show();  // in the frame of the press
  void hide() { isShow_ = false; }
  void eventView(std::span<View> views);  // once a frame
  void MoveToWeaponAnim(const View* view, bool isTween) const;

 private:
  float AngleTo(Vec3 position) const;
  View* GetCurrentWeapon(std::span<View> views) const;
  void FadeSectors() const;
  void LightSector(int slot) const;

  Ref<SceneObject> view_;
  std::vector<Ref<engine::Widget>> viewDurabilitySelectRoundList_;
  FunctionUIBattleSkillViewSkillJoystick listenerWeaponHD_;
  Finger finger_;
  bool isShow_ = false;
};

}  // namespace Tolvane
