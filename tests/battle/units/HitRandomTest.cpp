#include "battle/units/HitRandom.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

TEST(HitRandomTest, TheChanceRisesWithEachMissAndTheLastTryHits) {
  engine::World world;
  HitRandom::GenTableRow(30, 4, 0.2f, 0.1f);
  HitRandom::GenTableRow(30, 4, 1, 1);  // the first row stays
  HitRandom roll(30, 4);
  std::array<float, 4> tries{}, hits{};
  for (int i = 0; i < 20000; ++i) {
    const int attempt = roll.curCount();
    ++tries.at(attempt);
    hits.at(attempt) += roll.IsHit(0);
  }
  const float chances[] = {0.2f, 0.3f, 0.4f, 1};
  for (int i = 0; i < 4; ++i) EXPECT_NEAR(hits[i] / tries[i], chances[i], 0.025) << "try " << i + 1;
}

TEST(HitRandomTest, WithoutARowOnlyTheLastTryHits) {
  engine::World world({.seed = 1});
  const engine::TestLog log;
  HitRandom roll(30, 3);
  EXPECT_EQ(log.Count("Can not find the random table row."), 1);
  for (const bool hits : {false, false, true, false, false, true}) EXPECT_EQ(roll.IsHit(0), hits);
}

}  // namespace
}  // namespace Tolvane
