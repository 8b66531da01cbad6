// The battle's skill and weapon buttons.
// Incomplete: neither window shows anything; only the weapon buttons' action exists, for automatic combat.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Tolvane {

class Entity;

class UIBattleSkill : public engine::Component {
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

  void Awake() override { _instance = this; }

 private:
  static inline Ref<UIBattleSkill> _instance;
};

// Names the servant whose skill was released, for players who have switched the skill animations off.
class UIBattleSkillUnAnim : public engine::Component {
 public:
  static void showSkill(int64_t servantCardID) {}
};

}  // namespace Tolvane
