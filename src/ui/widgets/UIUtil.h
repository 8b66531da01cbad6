// Turns the numbers of the game into what screens show.
#pragma once

#include <cstdint>

namespace Tolvane {

struct UIUtil {
  // The tables write a date as the number yyyyMMddHHmmss. These answer seconds since 1970 UTC, 0 for no date.
  static int64_t GetTime(int64_t date);     // of a date in the zone UTC+8
  static int64_t GetUtcTime(int64_t date);  // of a UTC date

  static int GetPCS(int64_t level);  // the combat score of a player's own character
};

}  // namespace Tolvane
