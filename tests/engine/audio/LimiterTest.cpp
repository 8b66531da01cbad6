#include "engine/audio/Limiter.h"

#include <gmock/gmock.h>

#include <cmath>

namespace engine {
namespace {

constexpr int kRate = 44100;

// A low tone on the left and a high one on the right, which are heard at this loudness from the second tenth on.
std::vector<float> Burst(float loudness) {
  std::vector<float> samples;
  for (int i = 0; i < kRate; ++i) {
    const float level = i > kRate / 10 && i < kRate / 5 ? loudness : 0.5f;
    for (float hertz : {80.0f, 3000.0f}) samples.push_back(level * std::sin(6.2831853f * hertz * i / kRate));
  }
  return samples;
}

std::vector<float> Limited(std::vector<float> samples) {
  Limiter limiter;
  constexpr int kBuffer = 1000;  // no multiple of a block
  for (size_t i = 0; i < samples.size(); i += 2 * kBuffer) {
    limiter.Run(&samples[i], std::min<int>(kBuffer, static_cast<int>(samples.size() - i) / 2));
  }
  return samples;
}

TEST(LimiterTest, WhatFitsPassesUnchanged) {
  const std::vector<float> before = Burst(0.9f), after = Limited(before);
  for (size_t i = 2 * Limiter::kDelay; i < after.size(); ++i) ASSERT_EQ(after[i], before[i - 2 * Limiter::kDelay]) << i;
}

TEST(LimiterTest, WhatWouldClipIsQuieterForAMoment) {
  for (float loudness : {1.0f, 2.0f, 20.0f}) {
    const std::vector<float> before = Burst(loudness), after = Limited(before);
    const auto [least, most] = std::ranges::minmax(after);
    EXPECT_LE(std::max(-least, most), Limiter::kCeiling * 1.001f) << loudness;
    EXPECT_GT(most, Limiter::kCeiling * 0.9f) << "no quieter than it must be: " << loudness;
    for (size_t i = after.size() - 1000; i < after.size(); ++i) {
      ASSERT_NEAR(after[i], before[i - 2 * Limiter::kDelay], 1e-5) << "back at full loudness: " << loudness;
    }
  }
}

}  // namespace
}  // namespace engine
