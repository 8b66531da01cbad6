// Full-screen transitions that lay a still of the screen over the live view.
// Incomplete: it has no cross-fade, and the dream wipe only lasts its time and draws nothing.
#pragma once

namespace engine {
class Camera;
}

namespace Tolvane {

class ScreenWipeWithOneCamara : public engine::Component {
 public:
  void InitializeDreamWipe(Ref<engine::Camera> cam) {}
  engine::Routine DreamWipe(Ref<engine::Camera> cam, float time, float waveScale, float waveFrequency) {
    co_await engine::Seconds(time);
  }

  void Awake() override {
    if (!use) use = this;
  }

  static inline Ref<ScreenWipeWithOneCamara> use;  // the first one created
};

}  // namespace Tolvane
