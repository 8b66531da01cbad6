// Particles that code moves, one by one, in place of the engine's simulation.
#pragma once

#include <vector>

#include "core/IPausedComponent.h"
#include "engine/render/ParticleSystem.h"

namespace Tolvane {

// Keeps a working copy of the particles of the system beside it, and writes that back after all updates.
class ParticlesControllerEx : public engine::Component {
 public:
  static constexpr float MaxValueToHide = 10000;  // the height at which surplus particles are parked

  Ref<engine::ParticleSystem> GetPS() const { return prSystem_; }
  int SystemCount() const;
  bool IsReadyToUse() const { return SystemCount() > 0; }
  void SetVertexCount(int count);  // makes that many particles addressable, and parks the others
  void Clear();

  // Another index reads the first particle, and writes nothing.
  engine::Particle getParticle(int index) const;
  void SetPosition(int index, Vec3 position) { At(index).position = position; }
  void SetRotation(int index, float degrees) { At(index).rotation = degrees; }
  void SetStartLifeTime(int index, float seconds) { At(index).lifetime = seconds; }
  void SetLifeTime(int index, float seconds) { At(index).remaining = seconds; }
  void SetStartColor(int index, Color color);  // each channel is cut to 8 bits
  void SetStartScale(int index, float size);

  void UpdateSegments() const;
  void Awake() override;
  void LateUpdate() override { UpdateSegments(); }

 private:
  engine::Particle& At(int index) { return index >= 0 && index < currCount_ ? particles_[index] : ignored_; }

  Ref<engine::ParticleSystem> prSystem_;
  std::vector<engine::Particle> particles_;
  engine::Particle ignored_;
  int currCount_ = 0;
};

// What a ProgrameParticleBase knows of one particle.
struct ParticleEx {
  bool enable = true;  // false while its index is free
  Vec3 speed{};
  float roSpeed = 0;  // degrees a second
  float time = 0;     // its age
  float cutTime = 1;  // the age at which it changes its behaviour
};

// Calls a hook for each particle in each step, and uses the index of a finished one again. By itself it is a spiral of
// yellow dots.
class ProgrameParticleBase : public engine::Component, public IPausedComponent {
 public:
  static constexpr int FOREGOUND = 3500;  // the render queue

  void Pause() override { SetEnabled(false); }
  void Resume() override { SetEnabled(true); }
  bool particleIsEnable(int index) const;
  virtual void sucide();  // removes all particles

  void Awake() override;
  void Start() override;
  void Update() override { Step(); }
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ProgrameParticleBase>& type);

  bool autoSucide = true;  // calls sucide when every index is free
  float baseSpd = 30;
  PauseType _PauseType = PauseType::None;

 protected:
  void Step();                                   // does nothing while the system has no particles
  virtual void globalRefresh() { createNew(); }  // before the particles
  virtual void createNew();                      // in a free index at once, else in a new one in the next step
  virtual void reinitParticle(int index);
  virtual void refreshParticleAt(int index);
  virtual void recycleParticleAt(int index);
  int TakeFreeIndex();

  Ref<ParticlesControllerEx> mParticlesController;
  std::vector<ParticleEx> particlesEx;  // by index
  std::vector<int> trash;               // the free indices
  Vec3 scaleToGlobal{1};                // of the objects above it

 private:
  void MatchRecordsTo(int count);

  float focus_ = 0;
};

}  // namespace Tolvane
