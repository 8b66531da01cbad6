#include "battle/fx/ParticleSucider.h"

#include "battle/fx/EffectBase.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/units/MngrData.h"
#include "core/PausePool.h"
#include "engine/render/ParticleSystem.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

using engine::ParticleSystem;

void ParticleSucider::Start() {
  if (deadafterlife && stopTime <= 0 && sucideTime <= 0) Measure();
}

void ParticleSucider::Measure() {
  for (const Ref<ParticleSystem>& system : Owner()->GetAllInChildren<ParticleSystem>()) {
    if (!system->EmissionOn() || !system->Enabled()) continue;
    systems_.push_back(system);
    const float emissionEnd = system->StartDelay() + system->Duration();
    stopTime = std::max(stopTime, emissionEnd);
    sucideTime = std::max(sucideTime, emissionEnd + system->StartLifetime());
  }
}

void ParticleSucider::FixedUpdate() {
  if (PausePool::DemiPaused()) return;
  if (const MngrDataValue* speeds = MngrData::instance().Item(Owner()))
    elapsedTime_ += engine::Time::FixedDelta() * speeds->speedAnim();
}

void ParticleSucider::Update() {
  if (!deadafterlife || sucideTime == 0 || isReturned_ || PausePool::DemiPaused()) return;
  if (elapsedTime_ < stopTime) return;
  if (!isStopped_) stop();
  if (elapsedTime_ >= sucideTime) destroy();
}

void ParticleSucider::stop() {
  isStopped_ = true;
  for (const Ref<ParticleSystem>& system : systems_) {
    if (system) system->Stop(false);
  }
}

void ParticleSucider::destroy() {
  if (const auto pool = shouldReturn_ ? PoolCollection::GetPool(poolName_) : nullptr) {
    isReturned_ = true;
    return pool->Return(pooledEffect_);
  }
  if (const Ref<EffectBase> effect = Owner()->Get<EffectBase>())
    SharedObjectPool::GetInstance().RemoveSharedObject(effect);
  engine::Destroy(Owner());
}

void ParticleSucider::SetReturn(std::string pool, Ref<EffectBase> effect) {
  shouldReturn_ = true;
  poolName_ = std::move(pool);
  pooledEffect_ = effect;
}

void ParticleSucider::Resettime() {
  elapsedTime_ = 0;
  isStopped_ = false;
  isReturned_ = false;
}

void ParticleSucider::Resume() {
  for (const Ref<ParticleSystem>& system : systems_) {
    if (system) system->Play(false);
  }
}

void ParticleSucider::Reset() {
  Resettime();
  Resume();
}

void ParticleSucider::Describe(engine::TypeInfo<ParticleSucider>& type) { FIELDS(deadafterlife, stopTime, sucideTime); }

void ParticleLightOff::destroy() {
  if (shouldDelete) return ParticleSucider::destroy();
  Owner()->SetActive(false);
}

void ParticleLightOff::Describe(engine::TypeInfo<ParticleLightOff>& type) { FIELDS(shouldDelete); }

void ParticleUnlooper::Start() {
  loop = true;
  loopingSystems_ = Owner()->GetAllInChildren<ParticleSystem>(true);
  std::erase_if(loopingSystems_, [](const Ref<ParticleSystem>& system) { return !system->Looping(); });
}

void ParticleUnlooper::Update() {
  if (std::exchange(lastLoop_, loop) == loop) return;
  for (const Ref<ParticleSystem>& system : loopingSystems_) {
    if (!system) continue;
    system->SetLooping(loop);
    if (!loop) continue;
    system->Stop();
    system->SetEmissionOn(true);
    system->Play();
  }
}

void ParticleUnlooper::Describe(engine::TypeInfo<ParticleUnlooper>& type) { FIELDS(loop); }

namespace Assets::Test {

void Delay::Awake() {
  systems_ = Owner()->GetAllInChildren<ParticleSystem>();
  for (const Ref<ParticleSystem>& system : systems_) {
    system->SetPlayOnAwake(false);  // those below this object may not have been enabled yet
    system->Stop(false);
  }
  CallLater("Play", delayTime);
}

void Delay::Play() {
  for (const Ref<ParticleSystem>& system : systems_) {
    if (!system) continue;
    system->Stop(false);
    system->Play(false);
  }
}

void Delay::Describe(engine::TypeInfo<Delay>& type) {
  FIELDS(delayTime);
  METHODS(Play);
}

}  // namespace Assets::Test
}  // namespace Tolvane
