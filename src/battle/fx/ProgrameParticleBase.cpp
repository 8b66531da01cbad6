#include "battle/fx/ProgrameParticleBase.h"

#include <algorithm>

#include "core/PausePool.h"
#include "engine/render/Material.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

// Rounds down, so that even the slowest fade loses one level in each step.
float CutToByte(float channel) {
  constexpr float kLevels = 255, kTolerance = 1e-3f;
  return std::floor(std::clamp(channel, 0.0f, 1.0f) * kLevels + kTolerance) / kLevels;
}

}  // namespace

// The working copy

void ParticlesControllerEx::Awake() { prSystem_ = Owner()->GetOrAdd<engine::ParticleSystem>(); }

int ParticlesControllerEx::SystemCount() const {
  return prSystem_ ? static_cast<int>(prSystem_->Particles().size()) : 0;
}

// Only new particles are taken from the system: the copy may hold changes that are not written back yet.
void ParticlesControllerEx::SetVertexCount(int count) {
  const int live = SystemCount();
  const int known = static_cast<int>(particles_.size());
  particles_.resize(live);
  for (int i = known; i < live; ++i) particles_[i] = prSystem_->Particles()[i];
  currCount_ = std::clamp(count, 0, live);
  for (int i = currCount_; i < live; ++i) particles_[i].position = {0, MaxValueToHide, 0};
}

void ParticlesControllerEx::Clear() {
  if (prSystem_) prSystem_->Clear();
  SetVertexCount(0);
}

engine::Particle ParticlesControllerEx::getParticle(int index) const {
  if (index >= 0 && index < currCount_) return particles_[index];
  return particles_.empty() ? engine::Particle{} : particles_.front();
}

void ParticlesControllerEx::SetStartColor(int index, Color color) {
  engine::Particle& particle = At(index);
  particle.startColor = {CutToByte(color.r), CutToByte(color.g), CutToByte(color.b), CutToByte(color.a)};
  particle.color = particle.startColor;
}

void ParticlesControllerEx::SetStartScale(int index, float size) {
  At(index).startSize = size;
  At(index).size = size;
}

void ParticlesControllerEx::UpdateSegments() const {
  const size_t count = std::min<size_t>(particles_.size(), SystemCount());
  if (count > 0) std::copy_n(particles_.begin(), count, prSystem_->Particles().begin());
}

// The step

void ProgrameParticleBase::Awake() {
  mParticlesController = Owner()->GetOrAdd<ParticlesControllerEx>();
  PausePool::AddKey(this, _PauseType);
}

void ProgrameParticleBase::Start() {
  const Ref<engine::ParticleSystem> system = mParticlesController->GetPS();
  system->Play(false);
  if (const Asset<engine::Material> material = system->OwnMaterial()) material->SetQueue(FOREGOUND);
  if (const Ref<SceneObject> parent = Owner()->Parent()) scaleToGlobal = parent->WorldScale();
}

void ProgrameParticleBase::OnDestroy() { PausePool::removeKey(this); }

void ProgrameParticleBase::Step() {
  const int count = mParticlesController->SystemCount();
  if (count == 0) return;
  globalRefresh();
  mParticlesController->SetVertexCount(count);
  MatchRecordsTo(count);
  for (int i = 0; i < count; ++i) {
    if (particlesEx[i].enable) refreshParticleAt(i);
  }
  // The count is read again, because particles that have just been emitted are not free.
  if (autoSucide && std::ssize(trash) >= mParticlesController->SystemCount()) sucide();
}

void ProgrameParticleBase::MatchRecordsTo(int count) {
  const int known = static_cast<int>(particlesEx.size());
  particlesEx.resize(count);
  if (count < known) std::erase_if(trash, [&](int index) { return index >= count; });
  for (int i = known; i < count; ++i) reinitParticle(i);
}

bool ProgrameParticleBase::particleIsEnable(int index) const {
  return index >= 0 && index < std::ssize(particlesEx) && particlesEx[index].enable;
}

void ProgrameParticleBase::sucide() {
  mParticlesController->Clear();
  MatchRecordsTo(0);
}

// The hooks

void ProgrameParticleBase::createNew() {
  if (trash.empty()) return mParticlesController->GetPS()->Emit(1);
  reinitParticle(TakeFreeIndex());
}

int ProgrameParticleBase::TakeFreeIndex() {
  const int index = trash.back();
  trash.pop_back();
  return index;
}

void ProgrameParticleBase::reinitParticle(int index) {
  constexpr float kTurn = 1.17f;  // radians between two particles
  focus_ += kTurn;
  particlesEx[index] = {.speed = Vec3(std::sin(focus_), std::cos(focus_), 0) * baseSpd};
  mParticlesController->SetPosition(index, {});
  mParticlesController->SetStartColor(index, {1, 1, 0, 1});
}

void ProgrameParticleBase::refreshParticleAt(int index) {
  constexpr float kSize = 5, kFadePerStep = 0.001f, kLeastAlpha = 0.02f;
  ParticlesControllerEx& particles = *mParticlesController;
  const engine::Particle particle = particles.getParticle(index);
  const float alpha = particle.color.a - kFadePerStep;
  particles.SetPosition(index, particle.position + particlesEx[index].speed * scaleToGlobal * engine::Time::Delta());
  particles.SetStartScale(index, kSize);
  particles.SetStartColor(index, {1, 1, 0, alpha});
  if (alpha < kLeastAlpha) recycleParticleAt(index);
}

void ProgrameParticleBase::recycleParticleAt(int index) {
  trash.push_back(index);
  particlesEx[index].enable = false;
  mParticlesController->SetStartColor(index, {0, 0, 0, 0});
}

void ProgrameParticleBase::Describe(engine::TypeInfo<ProgrameParticleBase>& type) {
  FIELDS(autoSucide, baseSpd, _PauseType);
}

}  // namespace Tolvane
