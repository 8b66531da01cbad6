// Items that the player has chosen to use.
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace Tolvane {

struct UseItemArgu {
  int64_t ID = 0;
  int Num = 0;
};

struct UseItemArgus {
  std::vector<UseItemArgu> Arugs;  // one for each item

  void Add(int64_t id, int num) {  // below 0: takes some back
    auto entry = std::ranges::find(Arugs, id, &UseItemArgu::ID);
    if (entry == Arugs.end()) entry = Arugs.insert(entry, {id, 0});
    entry->Num += num;
    if (entry->Num == 0) Arugs.erase(entry);
  }
};

}  // namespace Tolvane
