// The areas on the ground that show where a charging skill will land.
#pragma once

#include <vector>

#include "core/IPausedComponent.h"

namespace Tolvane {

class CharacterBase;
class Skill;
class WarningAreaCircle;
class WarningAreaSqr;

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

// Lengths are metres, angles degrees. A position of exactly zero stands for the master's place and facing. The
// creating calls return null without a master or a template.
struct RendererUtil {
  static constexpr const char* RESOURCE_RECT = "prefab/parts/battle/warning/WarningSqr";
  static constexpr const char* RESOURCE_CIRCLE = "prefab/parts/battle/warning/WarningCircle";

  static std::vector<Ref<BaseRenderer>> DisplayWarningRenderer(const Skill& skill);  // by its charge settings

  static Ref<WarningAreaSqr> CreateRectRenderer(Ref<CharacterBase> master, bool breakable, float width, float height,
                                                float duration);
  static Ref<WarningAreaCircle> CreateSectorRenderer(Ref<CharacterBase> master, bool breakable, float halfSideAngles,
                                                     float radius, float duration, Vec3 position = {});
  static Ref<WarningAreaCircle> CreateCircleRenderer(Ref<CharacterBase> master, bool breakable, float radius,
                                                     float duration, Vec3 position = {});
  static void SetProperties(BaseRenderer& area, Ref<CharacterBase> master, bool breakable, float duration,
                            Vec3 position);
};

}  // namespace Tolvane
