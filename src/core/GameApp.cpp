#include "core/GameApp.h"

#include <cmath>

#include "core/GMath.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Frames {
  int curFrame = 0;
  bool isPause = false;
};
Frames& TheFrames() { return engine::Services::Get<Frames>(); }

}  // namespace

int GameApp::curFrame() { return TheFrames().curFrame; }
void GameApp::Reset() { TheFrames().curFrame = 0; }
void GameApp::Pause() { TheFrames().isPause = true; }
void GameApp::Resume() { TheFrames().isPause = false; }

int GameApp::GetTargetFrame(float seconds) {
  const float frames = static_cast<float>(engine::Time::TargetRate()) * seconds;
  return GMath::Sum(curFrame(), engine::Truncate(std::floor(frames)));  // what lasts for years never ends
}

void GameApp::Update() {
  if (TheFrames().isPause) return;
  float frame = 1 / static_cast<float>(engine::Time::TargetRate());
  for (temp_ += engine::Time::Delta(); temp_ >= frame; temp_ -= frame) ++TheFrames().curFrame;
}

}  // namespace Tolvane
