// Keeps the mix within what can be played: where it would clip, it becomes quieter for a moment.
#pragma once

#include <array>

namespace engine {

class Limiter {
 public:
  static constexpr int kBlock = 128;         // frames
  static constexpr int kDelay = 2 * kBlock;  // by which sound comes out later: the gain falls before a loud moment
  static constexpr float kCeiling = 0.95f;   // of what can be played
  void Run(float* samples, int frames);      // stereo, in place

 private:
  void BeginBlock();

  std::array<float, 2 * kDelay> held_{};
  int position_ = 0;  // in frames
  float peak_ = 0;    // of the present block
  float needed_ = 1;  // the gain that the block before it can bear
  float gain_ = 1, goal_ = 1, slope_ = 0;
};

}  // namespace engine
