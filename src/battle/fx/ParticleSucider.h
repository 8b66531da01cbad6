// Components that decide when the particle systems of an effect start, stop and end.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

class EffectBase;

// Ends an effect when its last particle has died. Its clock runs at the effect's animation speed and rests in a pause.
class ParticleSucider : public engine::Component {
 public:
  void Start() override;
  void FixedUpdate() override;
  void Update() override;

  void stop();             // ends emission; live particles stay
  virtual void destroy();  // ends the effect

  void SetReturn(std::string pool, Ref<EffectBase> effect);  // the effect ends by going back to that pool
  void Resettime();                                          // restarts the clock
  void Resume();                                             // plays the systems again
  void Reset();                                              // both

  static void Describe(engine::TypeInfo<ParticleSucider>& type);

  bool deadafterlife = true;
  // Seconds until emission stops and until the effect ends. With neither given, both are measured at the start.
  float stopTime = 0, sucideTime = 0;

 private:
  void Measure();

  std::vector<Ref<engine::ParticleSystem>> systems_;
  float elapsedTime_ = 0;
  bool isStopped_ = false;
  bool isReturned_ = false;
  bool shouldReturn_ = false;
  std::string poolName_;
  Ref<EffectBase> pooledEffect_;
};

// Only hides its object at the end, so that it can be shown again.
class ParticleLightOff : public ParticleSucider {
 public:
  void OnEnable() override { Resettime(); }
  void destroy() override;
  static void Describe(engine::TypeInfo<ParticleLightOff>& type);

  bool shouldDelete = false;  // ends like any other effect after all
};

// Turns looping off and on for the systems below it that loop at the start.
class ParticleUnlooper : public engine::Component {
 public:
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ParticleUnlooper>& type);

  bool loop = true;  // driven by an animation

 private:
  std::vector<Ref<engine::ParticleSystem>> loopingSystems_;
  bool lastLoop_ = true;
};

namespace Assets::Test {

// Starts the systems below it after a delay.
class Delay : public engine::Component {
 public:
  void Awake() override;
  void Play();
  static void Describe(engine::TypeInfo<Delay>& type);

  float delayTime = 1;

 private:
  std::vector<Ref<engine::ParticleSystem>> systems_;
};

}  // namespace Assets::Test
}  // namespace Tolvane
