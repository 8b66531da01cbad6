#include "battle/fx/SharderEffects.h"

#include <algorithm>

#include "battle/fx/MngrSharderData.h"
#include "core/PausePool.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"

namespace Tolvane {
namespace {

using engine::Material;

constexpr float kMidTimeShare = 0.55f;   // of a flash's length
constexpr float kMidColorShare = 0.75f;  // of its start color
constexpr float kOpaque = MngrSharder::kRestingTint.a;
constexpr float kDeathSeconds = 0.5f;

const engine::ShaderId& kTintColor = MngrSharder::MATERIAL_TINTCOLOR;

Color Blend(Color from, Color to, float t) {
  return {std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t),
          std::lerp(from.a, to.a, t)};
}

Color WithAlpha(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

// From 1 at time 0 down to 0 at the end of the span.
float ShareLeft(float time, float span) { return span > 0 ? std::max(1 - time / span, 0.0f) : 0; }

bool HasTint(const Asset<Material>& material) { return material && material->Has(kTintColor); }

bool IsParticles(const engine::Renderer& renderer) { return dynamic_cast<const engine::ParticleSystem*>(&renderer); }

}  // namespace

void SharderEffect::Start() {
  for (const Ref<engine::Renderer>& renderer : Owner()->GetAllInChildren<engine::Renderer>()) {
    if (std::ranges::none_of(renderer->SharedMaterials(), HasTint) || !Affects(*renderer)) continue;
    Part part{renderer, renderer->SharedMaterials(), MngrSharderData::instance().BaseCountOf(*renderer)};
    for (Asset<Material>& material : part.materials) {
      if (material) material = material->Copy();
    }
    renderer->SetMaterials(part.materials);
    parts_.push_back(std::move(part));
  }
}

void SharderEffect::SetTint(Color tint) const { BlendTint(tint, tint, 1); }

void SharderEffect::BlendTint(Color resting, Color tint, float share) const {
  const Color base = Blend(resting, tint, share);
  for (const Part& part : parts_) {
    for (size_t i = 0; i < part.materials.size(); ++i) {
      Material* material = part.materials[i].get();
      if (!material) continue;
      const auto added = [&] { return Blend(MngrSharderData::instance().getColor(material->Name()), tint, share); };
      material->SetColor(kTintColor, i < part.baseCount ? base : WithAlpha(added(), 1));
    }
  }
}

// The timed flash

bool SharderFlash::Affects(const engine::Renderer& renderer) const {
  return !IsParticles(renderer) && !renderer.Owner()->GetInParents<MngrSharderLock>();
}

void SharderFlash::Start() {
  SharderEffect::Start();
  if (isMathMid) midColor = WithAlpha(Blend(toColor, fromColor, kMidColorShare), kOpaque);
}

void SharderFlash::Update() {
  time_ += engine::Time::Delta();
  const float midTime = timeTotal * kMidTimeShare;
  if (time_ < midTime)
    SetTint(Blend(midColor, fromColor, ShareLeft(time_, midTime)));
  else
    BlendTint(toColor, midColor, ShareLeft(time_ - midTime, timeTotal - midTime));
  if (!(time_ < timeTotal)) destroy();
}

// The repeating flash

bool SharderFlashLoop::Affects(const engine::Renderer& renderer) const { return !IsParticles(renderer); }

void SharderFlashLoop::Update() {
  if (PausePool::DemiPaused()) return;
  if (Owner()->Get<SharderFlash>()) {
    isResetMemory_ = true;
    return;
  }
  if (std::exchange(isResetMemory_, false)) TakeRenderersBack();
  time_ += engine::Time::Delta();
  BlendTint(toColor, fromColor, ShareLeft(std::fmod(time_, 2 * timeDelat), timeDelat));
}

// Buffs may have added or removed materials meanwhile, so only the base ones are replaced.
void SharderFlashLoop::TakeRenderersBack() const {
  for (const Part& part : parts_) {
    if (!part.renderer) continue;
    std::vector materials = part.renderer->SharedMaterials();
    std::copy_n(part.materials.begin(), std::min(part.baseCount, materials.size()), materials.begin());
    part.renderer->SetMaterials(std::move(materials));
  }
}

// The death fade

void SharderDeath::Start() {
  SharderEffect::Start();
  for (const Part& part : parts_) {
    for (const Asset<Material>& material : part.materials) {
      if (material) material->SetFloat("_Outline", 0);
    }
  }
}

void SharderDeath::Update() {
  if (PausePool::DemiPaused()) return;
  time_ += engine::Time::Delta();
  const float alpha = kOpaque * ShareLeft(time_, kDeathSeconds);
  for (const Part& part : parts_) {
    for (const Asset<Material>& material : part.materials) {
      if (material) material->SetColor(kTintColor, WithAlpha(material->GetColor(kTintColor), alpha));
    }
  }
  if (time_ < kDeathSeconds) return;
  destroy();
  if (const FunctionUnArgs listener = std::exchange(_listener, {})) listener();
}

}  // namespace Tolvane
