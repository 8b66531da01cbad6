// The statistics of the current battle, which the settlement requests report to the server.
#pragma once

#include <optional>
#include <string>

namespace Tolvane {

class BattleData {
 public:
  using Counts = OrderedMap<std::string, int>;
  using Arguments = OrderedMap<std::string, std::optional<std::string>>;

  static BattleData& Instance();

  void Reset() { *this = {}; }  // when a battle loads or restarts
  static void Stat(Counts& counts, const std::string& key) { ++counts[key]; }
  static std::string dicToString(const Counts& counts);  // "key=count|key=count"
  Arguments& CombinDic(Arguments& arguments) const;      // adds the statistics to a request's arguments

  // Totals of the hero's camp
  float HeroDamage = 0;         // dealt
  float HeroPassiveDamage = 0;  // taken
  float HereHealth = 0;         // healed

  Counts entityIDs;  // monsters killed, by "id=type"
  Counts defendIDs;  // characters to defend that are still alive
};

}  // namespace Tolvane
