#include <gtest/gtest.h>

#include "support/Player.h"
#include "support/Road.h"

namespace Tolvane {
namespace {

constexpr const char* kGate = "portalButtons/PortalButton";

TEST(ChallengeRoadTest, TheGateOpensWithItsLevelAndItsChallengeIsWonOnce) {
  Player player;
  player.EnterLobby();
  Road::OpenMap(player);
  player.Tap("Previous");
  player.WaitFor("1-4");
  player.Tap(kGate);
  EXPECT_TRUE(player.WaitFor("Clear the last level of this chapter first."));

  player.Tap("1-4");
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  Road::Fight(player);
  Road::LeaveResult(player);

  player.WaitFor("1-4");
  player.Tap(kGate);
  player.WaitFor("Borrowed Blades");
  Road::OpenTeam(player);
  Road::StartFight(player);
  Road::Fight(player);
  player.WaitFor("Continue", 20);  // the team that was lent gains nothing
  player.Tap("Continue");

  player.WaitFor("1-4");
  player.Tap(kGate);
  EXPECT_TRUE(player.WaitFor("You have won this challenge already."));
}

}  // namespace
}  // namespace Tolvane
