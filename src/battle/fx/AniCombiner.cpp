#include "battle/fx/AniCombiner.h"

#include "engine/animation/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void AniCombiner::Awake() {
  if (_PauseType == PauseType::None) _PauseType = PauseType::SkillAndButton;
  SetChildren(false);
  PausePool::AddKey(this, _PauseType);
}

void AniCombiner::Pause() {
  for (const auto& animator : _animators) {
    if (animator) animator->SetEnabled(false);
  }
  for (const auto& system : _particles) {
    if (!system || !system->IsPlaying()) continue;
    system->Pause(false);
    pausedParticles_.push_back(system);
  }
}

void AniCombiner::Resume() {
  for (const auto& animator : _animators) {
    if (animator) animator->SetEnabled(true);
  }
  for (const auto& system : std::exchange(pausedParticles_, {})) {
    if (system) system->Play(false);
  }
}

void AniCombinerEx::SetChildren(bool isForceSet) {
  if (!isForceSet && !(_animators.empty() && _particles.empty())) return;
  _animators = Owner()->GetAllInChildren<engine::Animator>();
  _particles = Owner()->GetAllInChildren<engine::ParticleSystem>();
}

void AniCombiner::Describe(engine::TypeInfo<AniCombiner>& type) { type.Field("_PauseType", &AniCombiner::_PauseType); }

}  // namespace Tolvane
