// A seeded, repeatable random generator. Not for passwords, tokens or secrets: use RandomBytes for those.
#pragma once

#include <cstdint>

namespace engine {

class Random {
 public:
  static Random& Shared();  // The generator of all game logic; seeding it changes every later draw.

  explicit Random(uint32_t seed);
  void Seed(uint32_t seed);

  int Int(int from, int below);       // Returns `from` for an empty range.
  float Float(float from, float to);  // Both bounds are inclusive, as in Unit.
  float Unit();                       // 0 to 1

 private:
  uint32_t Next();
  uint64_t state_ = 0;
};

}  // namespace engine
