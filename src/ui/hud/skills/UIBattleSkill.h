// The battle's skill and weapon buttons.
// Incomplete: shows nothing; only the weapon buttons' action exists, for automatic combat.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class Entity;

class UIBattleSkill : public HudWindow {
 public:
  struct UIBattleSkillReleaseData {
    Vec3 position{0};
    Ref<Entity> target;
  };
  // Where the player aimed that servant's skill; null when it was released without aiming. Nothing aims yet.
  static const UIBattleSkillReleaseData* getReleaseData(int64_t sID) { return nullptr; }

  static Ref<UIBattleSkill> instance() { return _instance; }  // null while it is not open

  // Seconds between two weapon changes: in all, and what is left of them.
  static float CDWeaponTotal();
  static float CDWeapon();

  void btnDurability(const std::vector<std::string>& args);  // changes to the weapon of the team's slot args[0]

  void resetWeapon(const std::string& sIndex) {}
  void clearReleaseData() {}  // ends an aim without a cast

  void Awake() override { _instance = this; }

 private:
  static inline Ref<UIBattleSkill> _instance;
};

}  // namespace Tolvane
