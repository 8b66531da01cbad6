#include "features/gacha/stars/Star.h"

#include "audio/AudioManager.h"
#include "battle/fx/SizeFitters.h"
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "features/gacha/stars/LotteryCard.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// What a star has brought

void StarSelectEffect::HideStar() { Hide(constantVisualSize); }

void StarSelectEffect::PlayShowResultAnim(const LotteryLootData& data) {
  constexpr int64_t kSound = 99120100441;
  constexpr float kBrightSeconds = 1.4f;
  HideStar();
  Show(showResultAnim);
  showResultAnim->SetEnabled(true);
  showResultAnim->Play("taizi");
  ShowLoot(data);
  ShowLight(LotteryCard::QualityOf(data));
  CallLater("LootChangeDark", kBrightSeconds);
  Core::Manager::Audio::AudioManager::PlaySound(kSound);
}

void StarSelectEffect::ShowLoot(const LotteryLootData& data) {
  constexpr float kMetresPerUnit = 0.009f;
  if (lootIcon_) engine::Destroy(lootIcon_->Owner());
  lootIcon_ = LotteryCard::Create(lootContainer);
  if (!lootIcon_) return;
  lootIcon_->SetData(std::make_shared<LotteryLootData>(data));
  Hide(lootIcon_->mainItemBtnEx);  // only looked at
  lootIcon_->SetBgOpacity();
  lootIcon_->TrySetFireState();
  lootIcon_->Owner()->SetLocalScale(Vec3(kMetresPerUnit));
  lootIcon_->Owner()->SetLocalPosition({0, 1.1f, -0.25f});
}

void StarSelectEffect::ShowLight(int quality) {
  using enum GlobalEnum::ResQuality;
  UITool::DestroyChildren(rareEffectContainer);
  const bool isPurple = quality == static_cast<int>(Purple), isOrange = quality == static_cast<int>(Orange);
  engine::AddChild(rareEffectContainer, isPurple ? purpleRareSource : isOrange ? orangeRareSource : otherRareSource);
}

void StarSelectEffect::LootChangeDark() {
  constexpr float kLootAlpha = 0.5f, kLightShare = 0.1f;
  static const engine::ShaderId kTint("_TintColor");
  showResultAnim->SetEnabled(false);
  if (lootIcon_) lootIcon_->ChangeDark(kLootAlpha);
  for (const auto& light : Owner()->GetAllInChildren<engine::ParticleSystem>()) {
    const Asset<engine::Material> material = light->OwnMaterial();
    if (!material) continue;
    Color tint = material->GetColor(kTint);
    tint.a *= kLightShare;
    material->SetColor(kTint, tint);
  }
  for (const auto& light : Owner()->GetAllInChildren<engine::SpriteRenderer>()) {
    Color tint = light->Tint();
    tint.a *= kLightShare;
    light->SetTint(tint);
  }
}

void StarSelectEffect::Describe(engine::TypeInfo<StarSelectEffect>& type) {
  FIELDS(constantVisualSize, showResultAnim, lootContainer, rareEffectContainer, purpleRareSource, orangeRareSource,
         otherRareSource);
  METHODS(LootChangeDark);
}

// A star

void Star::KeepSizeOf(Ref<SceneObject> model, Ref<engine::Camera> cam) {
  if (const auto light = Owner()->Get<engine::ParticleSystem>()) light->SetScaleWithParents(false);
  const auto size = Owner()->GetOrAdd<ConstantVisualSize>();
  size->cam = cam;
  size->target = model;
}

void Star::PlayShowResultAnim(const LotteryLootData& data, float delay) { StartRoutine(ShowLater(data, delay)); }

engine::Routine Star::ShowLater(LotteryLootData data, float delay) {
  co_await engine::Seconds(delay);
  if (selectEffect) selectEffect->PlayShowResultAnim(data);
}

void Star::Init() {
  if (selectEffect) engine::Destroy(selectEffect->Owner());
  selectEffect = nullptr;
  StopRoutines();
  UITool::DestroyChildren(Owner());
}

bool Star::Connect(Ref<Star> next) {
  if (std::ranges::count(nextConnectList, next) != 0) return false;
  nextConnectList.push_back(next);
  next->prevConnectList.push_back(this);
  return true;
}

bool Star::BreakConnect(Ref<Star> next) {
  std::erase(next->prevConnectList, Ref<Star>(this));
  return std::erase(nextConnectList, next) != 0;
}

// The lights between two stars

void StarConnect::Update() {
  std::vector<engine::Particle>& lights = particles->Particles();
  if (!start || !end || interval <= 0) return lights.clear();
  const Vec3 from = start->Position(), way = end->Position() - from;
  const float length = glm::length(way);
  const int count = std::clamp(static_cast<int>(length / interval) - 1, 0, particles->MaxParticles());
  lights.resize(count);
  for (int i = 0; i < count; ++i) {
    engine::Particle& light = lights[i];
    light.position = from + way * (static_cast<float>(i + 1) * interval / length);
    light.size = light.startSize = particles->StartSize();
    light.remaining = light.lifetime = 1;
    light.color = light.startColor = particles->StartColor();
  }
}

void StarConnect::Describe(engine::TypeInfo<StarConnect>& type) {
  OPTIONALS(start, end);
  FIELDS(interval, particles);
}

// The flight in

void UniverseArtsControl::Play() {
  const auto flight = Owner()->Get<engine::Animator>();
  flight->SetEnabled(true);
  flight->Play("chouka");
}

void UniverseArtsControl::ControlCamByScript() { Owner()->Get<engine::Animator>()->SetEnabled(false); }

}  // namespace Tolvane::Mirel::View::Panel
