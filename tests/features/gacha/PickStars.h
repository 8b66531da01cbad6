// Lets a player draw a line through stars.
#pragma once

#include "engine/render/Camera.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "features/gacha/stars/Star.h"
#include "support/Player.h"

namespace Tolvane {

// Through the stars from `first` on, those that are in the way included.
inline void PickStars(Player& player, int count, int first = 0, int finger = 0) {
  using namespace Mirel::View::Panel;
  const auto stars = engine::FindAll<Star>();
  const auto place = [&](int i) {
    return Vec2(LotteryUniverse::current->bgCam->WorldToScreen(stars[i]->Owner()->Position()));
  };
  player.FingerDown(place(first), finger);
  for (int i = first; i < first + count; ++i) player.FingerMove(place(i), finger);
  player.FingerUp(place(first + count - 1), finger);
}

// Taps through what the stars have brought, until all of it is listed.
inline void SeeLoots(Player& player, int taps = 200) {
  const auto isListed = [] { return engine::Find("list/loots") != nullptr; };
  for (int i = 0; i < taps && !isListed(); ++i) {
    player.Wait(0.5f);
    const char* const kButtons[] = {"weapon/close", "servant/close", "GetServantImagePanel/close"};
    const auto button = std::ranges::find_if(kButtons, [&player](const char* each) { return player.Sees(each); });
    if (button != std::end(kButtons)) {
      player.Tap(*button);
    } else {
      player.FingerDown({667, 375});
      player.FingerUp({667, 375});
    }
  }
  if (isListed()) player.WaitFor("buttons/done");
}

}  // namespace Tolvane
