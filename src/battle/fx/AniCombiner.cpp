#include "battle/fx/AniCombiner.h"

#include <algorithm>
#include <limits>

#include "battle/fx/MaterialAnimators.h"
#include "battle/units/MngrData.h"
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kGreyAmount = 0.6f, kGreyBrightness = 0.6f;
const engine::ShaderId kEffectAmount = "_EffectAmount", kBrightness = "_Brightness";

bool IsModel(const Ref<engine::Renderer>& renderer) {
  const Asset<engine::Material> material = renderer ? renderer->SharedMaterial() : nullptr;
  return material && material->Program()->Name().starts_with(AniCombiner::ShaderStartFilter);
}

void SetOnAll(const Ref<engine::Renderer>& renderer, engine::ShaderId property, float value) {
  if (!renderer) return;
  for (const Asset<engine::Material>& material : renderer->SharedMaterials()) {
    if (material) material->SetFloat(property, value);
  }
}

template <class T, class Action>
void ForEach(const std::vector<Ref<T>>& parts, Action action) {
  for (const Ref<T>& part : parts) {
    if (part) action(*part);
  }
}

template <class T>
void ReplaceUnlessEmpty(std::vector<Ref<T>>& parts, std::vector<Ref<T>> found) {
  if (!found.empty()) parts = std::move(found);
}

}  // namespace

void AniCombiner::Awake() {
  if (_PauseType == PauseType::None) _PauseType = PauseType::SkillAndButton;
  SetChildren(false);
  RememberLooks();
  ForEach(_particles, [&](engine::ParticleSystem& system) { system.SetPlayOnAwake(_playOnAwake); });
  if (_playOnAwake)
    Play();
  else
    Pause();
  PausePool::AddKey(this, _PauseType);  // pauses it at once if it should
}

// Models get their own materials here, so that greying one leaves the others alone.
void AniCombiner::RememberLooks() {
  const auto isNew = [](const auto& known, const auto& part) {
    return std::ranges::none_of(known, [&](const auto& each) { return each.part == part; });
  };
  for (const auto& renderer : _renderers) {
    if (IsModel(renderer) && isNew(renderBrightnessKeeper_, renderer))
      renderBrightnessKeeper_.push_back({renderer, renderer->OwnMaterial()->GetFloat(kBrightness)});
  }
  for (const auto& trail : _trailRenders) {
    if (trail && isNew(trailTimes_, trail)) trailTimes_.push_back({trail, trail->Time()});
  }
}

bool AniCombiner::shouldPause() const {
  if (_PauseType == PauseType::SkillAndButton) return PausePool::DemiPaused();
  return _PauseType == PauseType::OnlyPauseButton && PausePool::AllPaused();
}

void AniCombiner::Play() {
  if (!shouldPause()) Resume();
  if (!isHeld_) ForEach(_animators, [](engine::Animator& animator) { animator.SetSpeed(1); });
  ForEach(_particles, [](engine::ParticleSystem& system) { system.Play(false); });
}

void AniCombiner::Pause() {
  if (isHeld_) return;
  SetHeld(true);
  LengthenTrails(std::numeric_limits<float>::max());
  if (PausePool::SkillPaused()) greyMats(true);
  timePauseBegin_ = engine::Time::Now();
}

void AniCombiner::Resume() {
  if (!isHeld_) return;
  SetHeld(false);
  pauseEndTime_ = engine::Time::Now();
  LengthenTrails(static_cast<float>(pauseEndTime_ - timePauseBegin_));
  greyMats(false);
}

void AniCombiner::SetHeld(bool held) {
  isHeld_ = held;
  if (MngrDataValue* speeds = MngrData::instance().Item(Owner())) speeds->SetAnimPause(held);
  ForEach(_shaderAnimator, [&](ShaderAnimator& animator) { animator.SetEnabled(!held); });
}

// The points of a trail go on ageing during a pause, so they are given that much longer to live.
void AniCombiner::LengthenTrails(float seconds) const {
  for (const auto& [trail, time] : trailTimes_) {
    if (trail) trail->SetTime(time + seconds);
  }
}

// A trail gets its own time back once the points from before the pause are gone.
void AniCombiner::Update() {
  if (isHeld_) return;
  for (const auto& [trail, time] : trailTimes_) {
    if (trail && engine::Time::Now() - pauseEndTime_ > time) trail->SetTime(time);
  }
}

void AniCombiner::greyMats(bool grey) {
  for (const auto& [model, ownBrightness] : renderBrightnessKeeper_) {
    SetOnAll(model, kEffectAmount, grey ? kGreyAmount : 0);
    SetOnAll(model, kBrightness, grey ? kGreyBrightness : ownBrightness);
  }
}

void AniCombiner::SetBrightness(float value) {
  brightness_ = value;
  for (const auto& model : renderBrightnessKeeper_) SetOnAll(model.part, kBrightness, value);
}

void AniCombinerEx::SetChildren(bool isForceSet) {
  const bool isEmpty = _animators.empty() && _particles.empty() && _shaderAnimator.empty() && _renderers.empty() &&
                       _trailRenders.empty();
  if (!isEmpty && !isForceSet) return;

  std::vector<Ref<engine::Renderer>> models;
  std::ranges::copy_if(Owner()->GetAllInChildren<engine::MeshRenderer>(), std::back_inserter(models), IsModel);
  ReplaceUnlessEmpty(_renderers, std::move(models));
  ReplaceUnlessEmpty(_animators, Owner()->GetAllInChildren<engine::Animator>());
  ReplaceUnlessEmpty(_particles, Owner()->GetAllInChildren<engine::ParticleSystem>());
  ReplaceUnlessEmpty(_trailRenders, Owner()->GetAllInChildren<engine::TrailRenderer>());
  ReplaceUnlessEmpty(_shaderAnimator, Owner()->GetAllInChildren<ShaderAnimator>());
  RememberLooks();
}

void AniCombiner::Describe(engine::TypeInfo<AniCombiner>& type) {
  FIELDS(_PauseType, _playOnAwake, _animators, _particles, _shaderAnimator, _renderers, _trailRenders);
  METHODS(Play, Pause, Resume);
}

void AniCombinerEx::Describe(engine::TypeInfo<AniCombinerEx>& type) { METHODS(ForceResetChildren); }

}  // namespace Tolvane
