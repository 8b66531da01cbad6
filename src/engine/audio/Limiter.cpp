#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

constexpr float kRecovery = 0.01f;  // a block: the full loudness is back after 0.3 s

// The gain moves evenly through each block, between two values that are both low enough for it.
void Limiter::BeginBlock() {
  const float needed = peak_ > kCeiling ? kCeiling / peak_ : 1;
  gain_ = goal_;
  goal_ = std::min({needed_, needed, gain_ + kRecovery, 1.0f});
  slope_ = (goal_ - gain_) / kBlock;
  needed_ = needed;
  peak_ = 0;
}

void Limiter::Run(float* samples, int frames) {
  for (float* frame = samples; frame != samples + 2 * frames; frame += 2) {
    if (position_ % kBlock == 0) BeginBlock();
    gain_ += slope_;
    for (int side = 0; side < 2; ++side) {
      peak_ = std::max(peak_, std::abs(frame[side]));
      std::swap(frame[side], held_[2 * position_ + side]);
      frame[side] *= gain_;
    }
    position_ = (position_ + 1) % kDelay;
  }
}

}  // namespace engine
