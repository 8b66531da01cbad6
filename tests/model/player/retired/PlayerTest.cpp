#include "model/player/retired/Player.h"

#include <gtest/gtest.h>

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(PlayerTest, TakesARow) {
  const Player player({5, 7, 60, 8, int64_t{1} << 40, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 3});
  EXPECT_EQ(player.ID, 5u);
  EXPECT_EQ(player.Level, 8);
  EXPECT_EQ(player.Gold, int64_t{1} << 40);
  EXPECT_EQ(player.ResetExpedition, 3);
  EXPECT_EQ(Player().Level, 15);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
