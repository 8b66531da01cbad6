// Makes a model or effect that is not a unit obey the battle's pauses.
#pragma once

#include <string_view>
#include <vector>

#include "core/PausePool.h"

namespace Tolvane {

class ShaderAnimator;

// Stops and restarts the listed parts together. During a skill pause its models are also grey and dim.
class AniCombiner : public engine::Component, public IPausedComponent {
 public:
  static constexpr std::string_view ShaderStartFilter = "Kelvarn2/Model";  // begins the names of model shaders

  void Play();
  void Pause() override;
  void Resume() override;
  bool shouldPause() const;  // a pause of its kind is in force
  virtual void SetChildren(bool isForceSet) {}

  float brightness() const { return brightness_; }
  void SetBrightness(float value);
  void greyMats(bool grey);

  void Awake() override;
  void Update() override;
  void OnDestroy() override { PausePool::removeKey(this); }
  static void Describe(engine::TypeInfo<AniCombiner>& type);

  bool _playOnAwake = true;
  PauseType _PauseType = PauseType::OnlyPauseButton;
  std::vector<Ref<engine::Animator>> _animators;
  std::vector<Ref<engine::ParticleSystem>> _particles;
  std::vector<Ref<ShaderAnimator>> _shaderAnimator;
  std::vector<Ref<engine::Renderer>> _renderers;
  std::vector<Ref<engine::TrailRenderer>> _trailRenders;

 protected:
  void RememberLooks();

 private:
  template <class Part>
  struct Remembered {
    Ref<Part> part;
    float value;
  };

  void SetHeld(bool held);
  void LengthenTrails(float seconds) const;

  std::vector<Remembered<engine::Renderer>> renderBrightnessKeeper_;  // of the models only
  std::vector<Remembered<engine::TrailRenderer>> trailTimes_;
  bool isHeld_ = false;
  double timePauseBegin_ = 0, pauseEndTime_ = 0;
  float brightness_ = 0;
};

// Finds its parts by itself, unless its template lists any.
class AniCombinerEx : public AniCombiner {
 public:
  void SetChildren(bool isForceSet) override;
  void ForceResetChildren() { SetChildren(true); }
  static void Describe(engine::TypeInfo<AniCombinerEx>& type);
};

}  // namespace Tolvane
