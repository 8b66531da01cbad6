// How long a player of ordinary skill fights in the sample's next level, whatever the chances.
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/Player.h"
#include "support/Road.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

class Balance : public testing::TestWithParam<uint32_t> {};

TEST_P(Balance, TheFightIsWonWithinOneToTwoMinutes) {
  Player player({.seed = GetParam()});
  player.EnterLobby();
  Road::EnterBattle(player);
  const double start = engine::Time::Now();
  Road::Fight(player);
  EXPECT_EQ(PlayModeMngr::CurrentMode()->GetState(), PlayModeState::PostCombatWin);
  EXPECT_NEAR(engine::Time::Now() - start, 90, 30);
}

INSTANTIATE_TEST_SUITE_P(Seeds, Balance, testing::Values(2, 3));

}  // namespace
}  // namespace Tolvane
