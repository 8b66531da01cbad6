// What the level runtime reads of an interrupted battle that is being resumed.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include "battle/levels/runtime/SavedMonster.h"

namespace Tolvane::Mirel::Level {

struct GroupState;

class ISavedLevel {
 public:
  using Monsters = std::vector<SavedMonster>;

  // Returns the saved state of the current play mode, or null when the level starts from its file.
  static const ISavedLevel* Current();

  virtual int InterruptedAreaId() const = 0;
  virtual int InterruptedZoneId() const = 0;
  virtual int InterruptedWaveId() const = 0;
  bool IsInterruptedIn(int area, int zone) const { return area == InterruptedAreaId() && zone == InterruptedZoneId(); }
  bool IsInterruptedAt(int area, int zone, int wave) const {
    return IsInterruptedIn(area, zone) && wave == InterruptedWaveId();
  }

  virtual const Monsters& MonsterInCurrentWave() const = 0;  // these two are alive
  virtual const Monsters& MonsterInOldWave() const = 0;
  virtual const Monsters& MonsterNotSpawned() const = 0;             // still to come, also in flows of earlier waves
  virtual const nlohmann::ordered_json& SavedQuestInfo() const = 0;  // the "questInfo" object
  virtual const nlohmann::ordered_json& SavedNPCs() const = 0;       // the "npc_current" array
  virtual void PatchMonsterGroupState(OrderedMap<int, GroupState>& groups) const = 0;
  virtual void PatchQuestManagerZoneDefeatedNumInArea(std::vector<int>& counts) const = 0;

 protected:
  ~ISavedLevel() = default;
};

}  // namespace Tolvane::Mirel::Level
