#include "support/Walk.h"

#include <gtest/gtest.h>

#include "support/Player.h"

namespace Tolvane {
namespace {

class WalkTest : public testing::TestWithParam<uint32_t> {};

TEST_P(WalkTest, FindsNothingWrong) {
  Player player({.seed = GetParam()});
  player.EnterLobby();
  Walk(player, GetParam(), 150);
}

INSTANTIATE_TEST_SUITE_P(Seeds, WalkTest, testing::Values(1, 2, 3));

}  // namespace
}  // namespace Tolvane
