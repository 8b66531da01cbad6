// The areas on the ground that show where a charging skill will land.
// Incomplete: no area is shown, since the HUD's two area components do not exist yet.
#pragma once

#include <vector>

#include "core/IPausedComponent.h"

namespace Tolvane {

class CharacterBase;
class Skill;

class BaseRenderer : public engine::Component, public IPausedComponent {
 public:
  void Pause() override { isPaused = true; }
  void Resume() override { isPaused = false; }
  void InteruptSelf() {
    canInterupt = true;
    removeTime = 0.5f;
  }

  float duration = 0;  // seconds in which it fills
  Ref<CharacterBase> master;
  bool breakable = false;  // it ends when its master's skill is broken
  bool isPaused = false;
  bool canInterupt = false;  // it fades out over removeTime seconds
  float removeTime = 0;
};

struct RendererUtil {
  static std::vector<Ref<BaseRenderer>> DisplayWarningRenderer(const Skill&) { return {}; }
};

}  // namespace Tolvane
