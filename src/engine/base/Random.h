// Chance that can be repeated: one seed, one sequence. Never for passwords, tokens or secrets: see RandomBytes.
#pragma once

#include <cstdint>

namespace engine {

class Random {
 public:
  static Random& Shared();  // serves all plain draws; seeding it changes every later one

  explicit Random(uint32_t seed);
  void Seed(uint32_t seed);

  int Int(int from, int below);       // an empty range answers `from`
  float Float(float from, float to);  // both ends can come, here and in Unit
  float Unit();                       // 0 to 1

 private:
  uint32_t Next();
  uint64_t state_ = 0;
};

}  // namespace engine
