// What a battle has cost both sides, for the server.
#pragma once

#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"

namespace Tolvane {

class BattleData {
 public:
  static BattleData& Instance();

  // By the player's side, in all battles of the run
  float HeroDamage = 0, HeroPassiveDamage = 0;  // dealt and taken
  float HereHealth = 0;                         // healed

  // Of this battle
  using Counts = OrderedMap<std::string, int>;
  Counts entityIDs;  // killed monsters, by "id=type"
  Counts defendIDs;  // those to protect who are still alive
  static void Stat(Counts& counts, const std::string& key) { ++counts[key]; }
  void Reset() { entityIDs.Clear(), defendIDs.Clear(); }

  using Arguments = OrderedMap<std::string, std::optional<std::string>>;
  Arguments& CombinDic(Arguments& arguments) const;  // adds all that to a report
};

}  // namespace Tolvane
