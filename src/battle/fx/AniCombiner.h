// Makes a model or effect that is not a unit obey the battle's pauses.
// Incomplete: trails and shader animations do not pause, parts cannot be listed by the template or held back at the
// start, and there is neither the grey look of a skill pause nor `brightness`.
#pragma once

#include <vector>

#include "battle/units/PausePool.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace Tolvane {

class AniCombiner : public engine::Component, public IPausedComponent {
 public:
  void Awake() override;
  void OnDestroy() override { PausePool::removeKey(this); }
  void Pause() override;
  void Resume() override;
  virtual void SetChildren(bool isForceSet) {}
  static void Describe(engine::TypeInfo<AniCombiner>& type);

  PauseType _PauseType = PauseType::OnlyPauseButton;

 protected:
  std::vector<Ref<engine::Animator>> _animators;
  std::vector<Ref<engine::ParticleSystem>> _particles;

 private:
  std::vector<Ref<engine::ParticleSystem>> pausedParticles_;
};

// Finds its parts by itself.
class AniCombinerEx : public AniCombiner {
 public:
  void SetChildren(bool isForceSet) override;
  void ForceResetChildren() { SetChildren(true); }
};

}  // namespace Tolvane
