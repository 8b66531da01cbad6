#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/core/Services.h"

namespace engine {
namespace {

TEST(RandomTest, RepeatsWithItsSeed) {
  Random a(7), b(7), c(8);
  bool differs = false;
  for (int i = 0; i < 100; ++i) {
    int draw = a.Int(0, 1000000);
    EXPECT_EQ(draw, b.Int(0, 1000000));
    differs |= draw != c.Int(0, 1000000);
  }
  EXPECT_TRUE(differs);

  Random::Shared().Seed(3);
  float first = Random::Shared().Unit();
  Services::Reset();
  Random::Shared().Seed(3);
  EXPECT_EQ(Random::Shared().Unit(), first);
}

TEST(RandomTest, StaysInsideItsRange) {
  constexpr int kLeast = std::numeric_limits<int>::min(), kMost = std::numeric_limits<int>::max();
  Random random(1);
  EXPECT_EQ(random.Int(5, 5), 5);
  EXPECT_EQ(random.Int(5, -5), 5);
  EXPECT_LT(random.Int(kLeast, kMost), kMost);

  int counts[6] = {};
  for (int i = 0; i < 60000; ++i) ++counts[random.Int(-3, 3) + 3];
  for (int count : counts) EXPECT_NEAR(count, 10000, 500);

  double sum = 0;
  for (int i = 0; i < 10000; ++i) {
    float draw = random.Float(2, -1);  // either end may be the greater one
    EXPECT_TRUE(draw >= -1 && draw <= 2);
    sum += draw;
  }
  EXPECT_NEAR(sum / 10000, 0.5, 0.05);
  EXPECT_EQ(random.Float(0.1f, 0.1f), 0.1f);
}

}  // namespace
}  // namespace engine
