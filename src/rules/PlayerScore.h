// The combat score of a player's own character.
#pragma once

#include <cstdint>

namespace Tolvane {

// A base class of UIUtil, through which screens use it.
struct PlayerScore {
  static int GetPCS(int64_t level);
};

}  // namespace Tolvane
