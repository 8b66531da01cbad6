#include "battle/fx/MaterialAnimators.h"

#include "battle/fx/EffectRandom.h"
#include "core/PausePool.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using engine::Material;
using engine::ShaderId;
using engine::Time;

const ShaderId kMainTexture = "_MainTex", kTint = "_TintColor";

// Each is a field of the component and a property of the shader.
struct WaveProperty {
  const char* name;
  float WaterAnimator::* field;
  ShaderId id = name;
};
const WaveProperty kWaveProperties[] = {
    {"_Alpha", &WaterAnimator::_Alpha},         {"_OffsetX", &WaterAnimator::_OffsetX},
    {"_OffsetY", &WaterAnimator::_OffsetY},     {"_DistanceX", &WaterAnimator::_DistanceX},
    {"_DistanceY", &WaterAnimator::_DistanceY}, {"_WaveTimeX", &WaterAnimator::_WaveTimeX},
    {"_WaveTimeY", &WaterAnimator::_WaveTimeY},
};

Asset<Material> OwnMaterialOf(const engine::Component& component) {
  const auto renderer = component.Owner()->Get<engine::Renderer>();
  return renderer ? renderer->OwnMaterial() : nullptr;
}

void AdvanceWave(float& phase, float speed) {
  constexpr float kFullWave = 6.28f;
  phase += speed * Time::Delta();
  if (phase > kFullWave) phase = 0;
}

}  // namespace

// WaterAnimator

void WaterAnimator::Start() {
  if (const auto renderer = Owner()->Get<engine::Renderer>())
    mat_ = UseSharedMaterial ? renderer->SharedMaterial() : renderer->OwnMaterial();
  if (mat_ && mat_->Program()->Name() == "Kelvarn/Water") return;
  mat_ = nullptr;
  SetEnabled(false);
}

void WaterAnimator::Update() {
  if (!mat_) return;
  for (const WaveProperty& property : kWaveProperties) mat_->SetFloat(property.id, this->*property.field);
  if (AutoPlayWaveX) AdvanceWave(_WaveTimeX, AutoPlaySpeedX);
  if (AutoPlayWaveY) AdvanceWave(_WaveTimeY, AutoPlaySpeedY);
}

// MeshAnime

void MeshAnime::Start() {
  thisMaterial_ = OwnMaterialOf(*this);
  delayBck_ = delay;
}

void MeshAnime::Update() {
  if (!thisMaterial_) return;
  if (offsetAnimeYFlg) return Scroll();
  const auto system = Owner()->Get<engine::ParticleSystem>();
  if (!system || !system->IsPlaying()) return Rewind();
  if (delay > 0)
    delay -= Time::Delta();
  else
    timer_ += Time::Delta();
  ShowCell();
}

void MeshAnime::Scroll() const {
  Vec2 offset = thisMaterial_->GetOffset(kMainTexture) + Vec2(0, Time::Delta() * offsetSpd);
  if (offset.y > 1) offset.y = 0;
  thisMaterial_->SetOffset(kMainTexture, offset);
}

void MeshAnime::ShowCell() const {
  if (uvX < 1 || uvY < 1) return;
  const int64_t cells = int64_t{uvX} * uvY;
  const int64_t frame = engine::Truncate(timer_ * animeSpeed);
  const int64_t cell = onceFlg ? std::min(frame, cells - 1) : frame % cells;
  const Vec2 size = 1.0f / Vec2(uvX, uvY);
  thisMaterial_->SetOffset(kMainTexture, size * Vec2(cell % uvX, uvY - 1 - cell / uvX));
  thisMaterial_->SetScale(kMainTexture, size);
}

void MeshAnime::Rewind() {
  thisMaterial_->SetOffset(kMainTexture, {});
  thisMaterial_->SetScale(kMainTexture, {});
  timer_ = 0;
  delay = delayBck_;
}

// The scrollers

void AnimationScrollTexture_y::FixedUpdate() {
  if (const Asset<Material> material = OwnMaterialOf(*this))
    material->SetOffset(kMainTexture, Vec2(Time::Now() * Speed, 0));
}

void CityBaseEffect::Start() {
  constexpr int kStarts = 1000;
  constexpr float kRandomTintAlpha = 0.4f;
  mat_ = OwnMaterialOf(*this);
  if (!mat_) return;
  engine::Random& random = EffectRandom();
  index_ = random.Int(0, kStarts);
  if (isColor) mat_->SetColor(kTint, {random.Unit(), random.Unit(), random.Unit(), kRandomTintAlpha});
  tintColor_ = mat_->GetColor(kTint);
}

void CityBaseEffect::Update() {
  constexpr float kFlicker = 0.02f;
  if (!mat_) return;
  ++index_;
  mat_->SetOffset(kMainTexture, {0, static_cast<float>(index_) * speed});
  if (!isFlash) return;
  Color tint = tintColor_;
  tint.a += EffectRandom().Float(-kFlicker, kFlicker);
  mat_->SetColor(kTint, tint);
}

// NativeTrailerController

void NativeTrailerController::Start() {
  trail_ = Owner()->Get<engine::TrailRenderer>();
  if (trail_ && lifeTime == 0) lifeTime = trail_->Time();
}

void NativeTrailerController::Update() {
  const Asset<Material> material = trail_ ? trail_->OwnMaterial() : nullptr;
  if (!material || !(lifeTime > 0)) return;
  if (PausePool::DemiPaused()) {
    delayTime_ = lifeTime;
    return;
  }
  if (delayTime_ > 0) {
    delayTime_ -= Time::Delta();
    if (delayTime_ <= 0) trail_->SetTime(lifeTime);
  }
  currentTime_ += Time::Delta();
  if (isDying_) currentDyingTime_ += Time::Delta();

  const float percentBrith = std::min(currentTime_ / lifeTime, 1.0f);
  const float percentDying = currentDyingTime_ / lifeTime;
  material->SetScale(kMainTexture, {percentBrith - percentDying, 1});
  material->SetOffset(kMainTexture, {percentDying, 0});
}

void WaterAnimator::Describe(engine::TypeInfo<WaterAnimator>& type) {
  for (const WaveProperty& property : kWaveProperties) type.Field(property.name, property.field);
  FIELDS(AutoPlayWaveX, AutoPlaySpeedX, AutoPlayWaveY, AutoPlaySpeedY, UseSharedMaterial);
}

void MeshAnime::Describe(engine::TypeInfo<MeshAnime>& type) {
  FIELDS(offsetAnimeYFlg, offsetSpd, onceFlg, animeSpeed, uvX, uvY, delay);
}

void AnimationScrollTexture_y::Describe(engine::TypeInfo<AnimationScrollTexture_y>& type) { FIELDS(Speed); }

void CityBaseEffect::Describe(engine::TypeInfo<CityBaseEffect>& type) { FIELDS(speed, isColor, isFlash); }

void NativeTrailerController::Describe(engine::TypeInfo<NativeTrailerController>& type) {
  FIELDS(lifeTime);
  METHODS(dying);
}

}  // namespace Tolvane
