// The dates of the tables.
#pragma once

#include <cstdint>

namespace Tolvane {

// A base class of UIUtil, through which screens use it. The tables write a date as the number yyyyMMddHHmmss. These
// return seconds since 1970 UTC, or 0 for a number that is no date, which is logged once.
struct TableDates {
  static int64_t GetTime(int64_t date);     // of a date in the zone UTC+8
  static int64_t GetUtcTime(int64_t date);  // of a UTC date
};

}  // namespace Tolvane
