#include "support/Walk.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/base/Text.h"
#include "features/guide/GuideLessonExecutor.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

constexpr int kSteps = 500;

// `WALK_SEED=40 scripts/test Walk` tries other ways.
uint32_t FirstSeed() {
  const char* chosen = std::getenv("WALK_SEED");
  return engine::Text::ToInt(chosen ? chosen : "").value_or(1);
}

TEST(WalkTest, FindsNothingWrong) {
  constexpr uint32_t kWalks = 3;
  int battles = 0;
  for (uint32_t seed = FirstSeed(); seed < FirstSeed() + kWalks && !HasFailure(); ++seed) {
    Player player({.seed = seed});
    player.EnterLobby();
    battles += Walk(player, seed, kSteps);
  }
  EXPECT_TRUE(battles > 0 || HasFailure());  // on a single way there may be none
}

// The greeting and whatever lessons the way sets off hold the walker until he has done what they ask.
TEST(WalkWithLessonsTest, FindsNothingWrong) {
  Player player({.seed = FirstSeed(), .hasLessons = true});
  player.EnterLobby();
  Walk(player, FirstSeed(), kSteps);
}

TEST(WalkHomeTest, LeavesAStoryWithTheGame) {
  Player player;
  player.EnterLobby();
  Mirel::Guide::GuideLessonExecutor::GetInstance().StartStoryLesson(6010001001, {});
  player.WaitFor("mask/screen");
  Walk(player, 1, 0);
}

}  // namespace
}  // namespace Tolvane
