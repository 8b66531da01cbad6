/*
 * Fills a new bag with 25 sample runes of one kind, numbered from 1, whose values repeat after
 * ten.
 */
#include "model/Package.h"

namespace Tolvane::Mirel::Data::Entity {

Package::Package() {
  constexpr int64_t kKind = 710113001;
  struct Sample {
    int level, exp;
    bool locked;
    int breaks, promote;
  };
  constexpr Sample kFirst[] = {{1, 2, true, 1, 0}, {2, 4, true, 0, 10}, {3, 5, false, 1, 0}, {6, 7, true, 0, 1}};
  constexpr Sample kOther = {1, 2, false, 1, 0};
  for (int id = 1; id <= 25; ++id) {
    // Id 13 has place 2 and takes the third row; id 5 has place 4, past the table, and takes
    // kOther.
    const size_t place = (id - 1) % 10;
    const auto& [level, exp, locked, breaks, promote] = place < std::size(kFirst) ? kFirst[place] : kOther;
    runes_.Add(std::make_shared<ObservableSingleRune>(id, kKind, level, exp, locked, breaks, promote));
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
