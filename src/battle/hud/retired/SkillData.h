// The state of a servant's skill button. The battle HUD keeps records of its own, so nothing makes one at present.
#pragma once

#include "battle/units/records/ServantVO.h"
#include "model/UIDataBase.h"

namespace Tolvane {

struct SkillData : Mirel::View::Panel::UIDataBase {
  enum class WeaponModes { Normal, Weapon };
  enum class DurabilitySteps { Empty, Red, Yellow, Green };

  bool canUseWeaponSkill = false;
  WeaponModes weaponMode = WeaponModes::Normal;
  bool canPitching = false, isPitching = false;
  int power = 0, power_max = 1000;
  int rank = 0, star = 0;
  bool isInBattle = false, isInCommonSkill = false;
  int durability = 0, cacheDurability = 0;
  DurabilitySteps durabilityStep = DurabilitySteps::Empty;
  int durability_recovery = 0, durability_max = 1000;
  WeaponSharpInfo sharpInfo;
};

}  // namespace Tolvane
