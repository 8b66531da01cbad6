#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "features/lobby/MainUIRoot.h"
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

}  // namespace
}  // namespace Tolvane
