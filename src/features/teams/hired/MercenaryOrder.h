// The orders in which servants for hire are listed. Equal ones keep theirs.
#pragma once

#include <algorithm>
#include <functional>
#include <tuple>
#include <vector>

#include "model/guild/MercenaryServant.h"

namespace Tolvane::MercenaryOrder {

using Mercenaries = std::vector<Mirel::Data::Entity::MercenaryServant>;

inline void ByStrength(Mercenaries& list) {
  std::ranges::stable_sort(list, std::greater(),
                           [](const auto& each) { return std::tuple(each.Level, each.Star, each.Rank); });
}

inline void ByServant(Mercenaries& list) {  // by card, the strongest first
  ByStrength(list);
  std::ranges::stable_sort(list, {}, &Mirel::Data::Entity::MercenaryServant::ServantCardID);
}

}  // namespace Tolvane::MercenaryOrder
