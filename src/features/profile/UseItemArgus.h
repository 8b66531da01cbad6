// Items that the player has chosen to use.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane {

struct UseItemArgu {
  int64_t ID = 0;
  int Num = 0;
};

struct UseItemArgus {
  std::vector<UseItemArgu> Arugs;
};

}  // namespace Tolvane
