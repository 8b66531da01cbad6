// How monsters and agents give themselves buffs when they appear.
#pragma once

#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/units/Entity.h"

namespace Tolvane::SpawnBuffs {

// The unit's numbers as they are now, as the source of a buff.
inline BuffUtil::Snapshot SnapshotOf(Entity& unit, int level) {
  const PropertiesVO* attributes = unit.GetProperty();
  return BuffSourcePropDTO::CreateBuffSourceWrapper(attributes ? attributes->Clone() : PropertiesVO(), level,
                                                    unit.camp());
}

// The buffs that `master` passes on to whatever it summons.
inline void Inherit(Entity& summon, const Entity& master) {
  const std::vector<int64_t> ids = master.GetSummonBuffIdList();
  const std::vector<int> layers = master.GetSummonBuffLayerList();
  for (size_t i = 0; i < ids.size(); ++i) {
    const int layer = i < layers.size() ? layers[i] : 1;
    BuffUtil::AddBuffWithAttached(ids[i], &summon, &summon, SnapshotOf(summon, summon.GetLevel()), layer);
  }
}

}  // namespace Tolvane::SpawnBuffs
