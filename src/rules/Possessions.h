// What the player has of a resource of any kind.
#pragma once

#include <cstdint>
#include <optional>

#include "core/GlobalEnum.h"

namespace Tolvane::Possessions {

// For what can be owned only once: servants, weapons and cosmetics. Returns nothing for the kinds that are counted.
// `variant` is the number of a servant's picture or of a weapon's skin.
std::optional<bool> Owns(GlobalEnum::ResType type, int64_t id, int64_t variant);

// The number in the bag, or the balance of a currency. Returns 0 for kinds that the player's record does not count.
int64_t AmountOf(GlobalEnum::ResType type, int64_t id);

}  // namespace Tolvane::Possessions
