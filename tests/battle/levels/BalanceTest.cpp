// How a first fight goes in the sample's next level, whatever the chances.
#include "battle/levels/PlayModeMngr.h"
#include "battle/results/BattleEndings.h"
#include "support/Player.h"
#include "support/Road.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

struct Newcomer {
  uint32_t seed;
  Road::Manner manner;
};

class Balance : public testing::TestWithParam<Newcomer> {};

TEST_P(Balance, TheFightIsWonWithinOneToTwoMinutes) {
  Player player({.seed = GetParam().seed});
  player.EnterLobby();
  Road::EnterBattle(player);
  const double start = engine::Time::Now();
  Road::Fight(player, GetParam().manner);
  EXPECT_EQ(PlayModeMngr::CurrentMode()->GetState(), PlayModeState::PostCombatWin);
  EXPECT_NEAR(engine::Time::Now() - start, 90, 30);
}

// The level after the warden's.
TEST(WardLevel, TheLanternIsHeldForAboutAMinute) {
  constexpr int64_t kLevel = 3110002003;
  Player player;
  player.EnterLobby();
  BattleEndings::Enter(player, PlayModeMngr::GetInstance().GetNewStoryLine(kLevel));
  const double start = engine::Time::Now();
  Road::Fight(player);
  EXPECT_EQ(PlayModeMngr::CurrentMode()->GetState(), PlayModeState::PostCombatWin);
  EXPECT_NEAR(engine::Time::Now() - start, 65, 25);
}

INSTANTIATE_TEST_SUITE_P(WithOrdinarySkill, Balance, testing::Values(Newcomer{2}));
INSTANTIATE_TEST_SUITE_P(WithoutDodging, Balance, testing::Values(Newcomer{3, {.heeds = 0}}));

}  // namespace
}  // namespace Tolvane
