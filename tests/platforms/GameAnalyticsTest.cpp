#include "platforms/GameAnalytics.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"

namespace Tolvane {
namespace {

TEST(GameAnalyticsTest, HasOneBackEndOfEachKind) {
  engine::World world;
  GameAnalytics* japanese = GameAnalytics::GetInstance(GameAnalytics::JP_Adjust);
  EXPECT_TRUE(japanese);
  EXPECT_EQ(GameAnalytics::GetInstance(GameAnalytics::JP_Adjust), japanese);
  EXPECT_NE(GameAnalytics::GetInstance(GameAnalytics::CN_Adjust), japanese);
  EXPECT_FALSE(GameAnalytics::GetInstance(static_cast<GameAnalytics::GA_TYPE>(2)));
}

}  // namespace
}  // namespace Tolvane
