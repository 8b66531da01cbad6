// What one call may use up before the script is stopped.
#pragma once

#include <cstddef>

namespace engine {

struct LuaLimits {
  static inline int steps = 500;                 // of a million instructions: a few seconds
  static inline double seconds = 10;             // by the clock, for calls that spend their time in library functions
  static inline int items = 1 << 22;             // of the tables in one value, which may lie in each other many times
  static inline size_t text = size_t(64) << 20;  // of the texts in one value, which may all be the same one
  static inline size_t memory = size_t(512) << 20;  // of all that a state holds
};

}  // namespace engine
