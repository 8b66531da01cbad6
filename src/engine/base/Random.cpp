#include "engine/base/Random.h"

#include <algorithm>
#include <random>

#include "engine/core/Services.h"

namespace engine {
namespace {

struct SharedRandom : Random {
  SharedRandom() : Random(std::random_device()()) {}
};

}  // namespace

Random& Random::Shared() { return Services::Get<SharedRandom>(); }

Random::Random(uint32_t seed) { Seed(seed); }

void Random::Seed(uint32_t seed) {
  state_ = seed;
  Next();  // near seeds begin far apart
  state_ += 0x9E3779B97F4A7C15u;
  Next();
}

int Random::Int(int from, int below) {
  if (below <= from) return from;
  uint32_t count = static_cast<uint32_t>(below) - static_cast<uint32_t>(from);
  uint32_t surplus = -count % count;  // draws below it would favour the first values
  uint64_t draw;
  do draw = uint64_t{Next()} * count;
  while (static_cast<uint32_t>(draw) < surplus);
  return static_cast<int>(from + static_cast<int64_t>(draw >> 32));
}

float Random::Float(float from, float to) {
  double value = from + (double{to} - from) * Unit();
  return std::clamp(static_cast<float>(value), std::min(from, to), std::max(from, to));
}

float Random::Unit() {
  constexpr uint32_t kTop = (1 << 24) - 1;  // all whole numbers up to here are exact floats
  return static_cast<float>(Next() & kTop) / kTop;
}

// PCG XSH RR 64/32: short, quick and without visible patterns.
uint32_t Random::Next() {
  uint64_t old = state_;
  state_ = old * 6364136223846793005u + 1442695040888963407u;
  uint32_t mixed = static_cast<uint32_t>(((old >> 18) ^ old) >> 27);
  uint32_t turn = old >> 59;
  return mixed >> turn | mixed << (-turn & 31);
}

}  // namespace engine
