// A skill in the list of a hero's abilities.
#pragma once

#include <array>
#include <cstdint>

#include "battle/units/records/ParamsVO.h"

namespace Tolvane {

struct SkillVO {
  static constexpr int kPhysicBit = 1, kNearBit = 2, kSingleBit = 8;

  void SetSkillTypeTag(int tag) {
    typeTag = tag;
    isPhysic = tag & kPhysicBit;
    isNear = tag & kNearBit;
    isSingle = tag & kSingleBit;
  }
  // Below 0 when this skill comes first: larger ids come before smaller ones.
  int CompareTo(const SkillVO* other) const { return other ? (other->ID > ID) - (other->ID < ID) : 0; }

  ParamsVO script;
  int64_t ID = 0;
  int priority = 0, level = 0, releaseType = 0;
  float releaseDist = 0;
  bool isCommon = false;
  float cooldownTime = 0, cooldownMax = 0;
  std::array<int64_t, 3> neededBuffs{};
  std::array<int64_t, 2> summons{};
  int state = 0, type = 0;
  bool isPhysic = true, isNear = true, isSingle = true;
  bool isActive = true;
  bool isDash = false;
  int64_t weaponATK = 0;
  int typeTag = 0;
};

}  // namespace Tolvane
