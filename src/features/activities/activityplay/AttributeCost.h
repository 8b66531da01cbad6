// What the levels of the activity's attributes cost.
#pragma once

namespace Tolvane {

// Levels are priced in tokens, the activity's first currency. The player pays with whole attribute points first, each
// of which is worth several tokens, and the rest with tokens.
struct AttributeCost {
  int64_t total = 0;  // in tokens
  int64_t points = 0, tokens = 0;

  static AttributeCost Of(int64_t total, int64_t ownedPoints);
  static int64_t PriceOfLevels(int attribute, int64_t from, int64_t to);  // `from` is reached already
  static int64_t PointPrice();                                            // in tokens; at least 1
};

}  // namespace Tolvane
