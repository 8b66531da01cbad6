// Plays the coin rain with a finger on its stick.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane::CatchSteps {

inline void OpenCoinRain(Player& player) {
  player.Tap("Explore");
  player.Wait(1);
  player.Tap("Trials");
  player.Tap("tabs/game");
}

inline void OpenGame(Player& player) {
  player.Tap("level_1_3031_1_1010104");
  player.WaitFor("Six rounds");
  player.Settle();
}

// The stick is pushed towards the runner, one of the four ways.
inline void PushStick(Player& player) {
  constexpr float kPixels = 60;
  const Vec3 way = engine::Find("offset/npc")->LocalPosition() - engine::Find("offset/hero")->LocalPosition();
  const Vec2 push = std::abs(way.x) > std::abs(way.y) ? Vec2(way.x > 0 ? kPixels : -kPixels, 0)
                                                      : Vec2(0, way.y > 0 ? kPixels : -kPixels);
  player.FingerDown(OnScreen::TapPointOf(engine::Find("BottomLeft/btnJoy")) + push);
}

inline void PlayRound(Player& player, bool catches) {
  const auto runner = engine::Find("offset/npc")->Get<engine::Animator>();
  player.WaitUntil([&] { return runner->GetInt("state") == 1; }, "the runner");
  if (catches) PushStick(player);
  player.WaitUntil([&] { return runner->GetInt("state") == -1; }, "the end of the round");
  if (catches) player.FingerUp({});
}

}  // namespace Tolvane::CatchSteps
