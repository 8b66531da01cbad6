// What a simulated team is made of.
#pragma once

#include <array>

namespace Tolvane::LevelDesign {

struct SVConfig {
  static constexpr int ServantMaxNumInVersion = 16;
  static constexpr int ServantMaxNumInFight = 4;
  static constexpr int ServantMaxRank = 6;
  static constexpr int ServantMaxStar = 5;
  static constexpr int EqSlot = 6;
  static constexpr int PassiveSkillSlot = 3;
  static constexpr int ServantPassiveSkillInitLv = 1;
  static constexpr const char* DebugArgSpliter = "|";

  static constexpr std::array<int64_t, 17> SVCardIDList = [] {
    std::array<int64_t, 17> ids{};
    for (size_t i = 0; i < ids.size(); ++i) ids[i] = 10010001 + 100 * static_cast<int64_t>(i);
    return ids;
  }();
  static std::array<int64_t, 17> SVWeaponIDList();  // the first weapon of each, 0 for one that has none
};

}  // namespace Tolvane::LevelDesign
