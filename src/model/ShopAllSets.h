// The shops that are open to the player.
#pragma once

#include <vector>

#include "engine/viewmodel/Property.h"

namespace Tolvane::Mirel::Data::Entity {

class ShopAllSets {
 public:
  std::vector<int64_t> FreshSecretShopSets;                  // those that have just opened
  engine::Property<bool> ObservableFreshSecretShopSetState;  // told anew with each of them
};

}  // namespace Tolvane::Mirel::Data::Entity
