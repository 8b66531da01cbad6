#include "battle/skills/StateVO.h"

namespace Tolvane {
namespace {

constexpr std::pair<int, int StateVO::*> kCountersByTag[] = {
    {1, &StateVO::isBuffNagtiveImmue},
    {2, &StateVO::isPhysicDamageImmue},
    {4, &StateVO::isMagicDamageImmue},
    {8, &StateVO::isHealImmue},
    {16, &StateVO::isStunImmue},
    {32, &StateVO::isSilenceImmue},
    {64, &StateVO::isNoMoveImmue},
    {128, &StateVO::isPassiveShiftImmue},
    {256, &StateVO::isDeathImmue},
    {512, &StateVO::isNoDeath},
    {1024, &StateVO::isAllImmue},
    {2048, &StateVO::isNotStunPassiveShiftImmue},
    {8192, &StateVO::isCannotChangeWeaponSharp},
};

}  // namespace

void StateVO::ChangeStateTag(int tag, int type) {
  for (auto [counterTag, counter] : kCountersByTag) {
    if (counterTag == tag) this->*counter += type == TYPE_ADD ? 1 : -1;
  }
}

int StateVO::Count(int tag) const {
  for (auto [counterTag, counter] : kCountersByTag) {
    if (counterTag == tag) return this->*counter;
  }
  return 0;
}

}  // namespace Tolvane
