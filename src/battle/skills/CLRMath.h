// The bit test and the random draws that all battle code shares.
#pragma once

#include <cstdint>

namespace Tolvane {

// All draws come from engine::Random::Shared(), so a seeded battle repeats.
struct CLRMath {
  // True when every bit of the mask is set in `source`; a mask of 0 always passes, and so does -1.
  static constexpr bool BitContaines(int source, int bit) { return (source & bit) >= bit; }

  static int RandomInt(int min, int max);               // max is excluded
  static float UniformRandomValue();                    // 0 to 0.9999, in steps of 0.0001
  static float UniformRandomValue(float r1, float r2);  // both ends are included

  // Pre-drawn sequences by id. Id 0 is a plain UniformRandomValue().
  static void AddRandomValue(int64_t randomID);
  static float RandomValue(int64_t randomID);
};

}  // namespace Tolvane
