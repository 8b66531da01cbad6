#include "support/Walk.h"

#include <gtest/gtest.h>

#include "support/Player.h"

namespace Tolvane {
namespace {

class WalkTest : public testing::TestWithParam<uint32_t> {};

// Incomplete: walks through the sample scene until the lobby has screens.
TEST_P(WalkTest, FindsNothingWrong) {
  Player player({.scene = "Sample", .seed = GetParam()});
  player.Expect("is still a key");
  player.Expect("cell: leads nowhere");
  Walk(player, GetParam(), 60);
}

INSTANTIATE_TEST_SUITE_P(Seeds, WalkTest, testing::Values(1, 2, 3));

}  // namespace
}  // namespace Tolvane
