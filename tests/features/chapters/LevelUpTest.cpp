#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "core/GuideEvents.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;

TEST(LevelUpTest, WhatOpensAtTheNewLevelIsHeard) {
  constexpr int64_t kUnlockSound = 99120100391;
  const auto isHeard = [] {
    return AudioManager::GetInstance().GetCache(Mirel::Core::Manager::Audio::AudioPlay::AudioType::SIMPLE_SOUND,
                                                kUnlockSound) != nullptr;
  };
  Player player;
  player.EnterLobby();
  MainUIRoot::showLevelUp(8, 9, 31, 41);
  player.Tap("Splendid");
  EXPECT_FALSE(isHeard()) << "nothing opens at level 9";
  MainUIRoot::showLevelUp(9, 10, 31, 41);
  player.WaitFor("New: Daily trials");
  player.Wait(1);
  EXPECT_TRUE(isHeard());
}

// A fight may bring one at its start and one at its end. What opens is told by the player's level.
TEST(LevelUpTest, OfTwoInARowOnlyTheLastTellsWhatOpens) {
  using namespace Mirel::Guide::Event;
  Player player;
  player.EnterLobby();
  int moments = 0;
  Framework::Event::EventEngine::NewListener_UIGuide<GuideUIEvent>(
      [&](const GuideUIEvent& evt) { moments += evt.evtType == UIEvtType::LevelUP; });
  const int level = CurrentPlayer().Level();
  MainUIRoot::showLevelUp(level - 2, level - 1, 31, 41);
  MainUIRoot::showLevelUp(level - 1, level, 31, 41);
  player.WaitFor("Splendid");
  EXPECT_EQ(moments, 0);
  player.Tap("Splendid");
  player.Tap("Splendid");
  EXPECT_EQ(moments, 1);
}

}  // namespace
}  // namespace Tolvane
