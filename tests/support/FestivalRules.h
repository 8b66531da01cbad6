// The festival with another rule than the sample's.
#pragma once

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "net/ProtocolManager.h"
#include "support/Player.h"

namespace Tolvane::FestivalRules {

enum Rule { kMaze = 1, kShrine = 3, kTower = 4, kKeyTower = 5 };

// As if the server had opened it: the sample's rows of these activities are numbered like their rules.
inline void Begin(Player& player, Rule rule) {
  CurrentUser().getActivityPlay().SetSerial(rule);
  bool isFetched = false;
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMessageSeq(
      {Mirel::Data::NetIO::ProtocolManager::RuleFetch()}, [&] { isFetched = true; });
  player.WaitUntil([&] { return isFetched; }, "the rule's data");
}

// By taps, from the main screen
inline void Open(Player& player, Rule rule) {
  Begin(player, rule);
  player.Tap("Festival");
  player.Tap(rule == kMaze     ? "Dreaming Maze"
             : rule == kShrine ? "Fox Shrine"
             : rule == kTower  ? "Lantern Tower"
                               : "Tower of Keys");
  player.Wait(1.5f);
}

}  // namespace Tolvane::FestivalRules
