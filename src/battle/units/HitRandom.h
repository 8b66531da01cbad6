// Chances that rise with each miss.
#pragma once

#include <map>

#include "engine/core/Services.h"

namespace Tolvane {

struct HitRandom {
  struct RandomRow {
    float initRate, increaseRate;
  };
  using Table = std::map<std::pair<int, int>, RandomRow>;  // by the rate, and by the attempt that hits for sure
  static Table& table() { return engine::Services::Get<Table>(); }
  static void GenTableRow(int rate, int times, float initRate, float increaseRate) {  // one that is there stays
    table().emplace(std::pair(rate, times), RandomRow{initRate, increaseRate});
  }
};

}  // namespace Tolvane
