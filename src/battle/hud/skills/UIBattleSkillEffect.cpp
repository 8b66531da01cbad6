#include "battle/hud/skills/UIBattleSkillEffect.h"

#include "assets/AssetsManager.h"
#include "battle/hud/skills/UIBattleSkillViewSkill.h"
#include "core/PausePool.h"
#include "ui/framework/layers/UIMixWidget.h"

namespace Tolvane {
namespace {

using Effect = UIBattleSkillEffect::UIBattleSkillEffectWeapon;

enum Phase { kSwell, kShowWeapon, kHold, kShowPortrait, kOver };
constexpr float kPhaseSeconds[] = {0.2f, 0.2f, 0.6f, 0.3f};

// The phase at that time, and the share of it that has passed.
std::pair<Phase, float> PhaseAt(float time) {
  for (int phase = kSwell; phase < kOver; ++phase) {
    if (time <= kPhaseSeconds[phase]) return {static_cast<Phase>(phase), time / kPhaseSeconds[phase]};
    time -= kPhaseSeconds[phase];
  }
  return {kOver, 1};
}

Ref<SceneObject> AddFlash(const Ref<SceneObject>& parent, const char* path) {
  constexpr float kSeconds = 2;
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, AssetsManager::AssetsType::Effect);
  if (!source) return nullptr;
  const Ref<SceneObject> flash = engine::AddChild(parent, source);
  flash->SetLocalScale(Vec3(1));
  if (const auto mixed = flash->Get<Mirel::View::Panel::UIMixWidget>()) mixed->UpdateChildrenDepth(false);
  engine::Destroy(flash, kSeconds);
  return flash;
}

}  // namespace

bool Effect::eventView(bool sIsLast) {
  constexpr float kSwollen = 1.1f;
  if (time == 0 && viewWeaponFailure) time = kPhaseSeconds[kSwell];
  time += engine::Time::Delta();
  const auto [phase, share] = PhaseAt(time);
  if (phase == kSwell) {
    Scale(kSwollen, kSwollen * share, sIsLast);
    Fade(0.5f, 0.5f, share);
  } else if (phase != kHold) {
    const float weapon = phase == kShowWeapon ? 1 : 0;
    Scale(1, share, sIsLast);
    Fade(1 - weapon, weapon, share);
  }
  return phase != kOver;
}

void Effect::Scale(float scale, float share, bool withFrame) const {
  for (const Ref<SceneObject>& object : {viewDurability, withFrame ? viewSelect : nullptr}) {
    if (object) object->SetLocalScale(glm::mix(object->LocalScale(), Vec3(scale), share));
  }
}

void Effect::Fade(float portrait, float weapon, float share) const {
  const auto fade = [share](const Ref<engine::Sprite>& sprite, float alpha) {
    if (sprite) sprite->SetAlpha(std::lerp(sprite->Alpha(), alpha, share));
  };
  fade(viewVireen, portrait);
  fade(viewWeapon, weapon);
  fade(viewWeaponFailure, weapon);
}

UIBattleSkillEffect& UIBattleSkillEffect::instance() {
  if (!instance_) instance_ = SceneObject::Create("UIBattleSkillEffect")->Add<UIBattleSkillEffect>();
  return *instance_;
}

void UIBattleSkillEffect::showChangeWeapon(Effect effect, const UIBattleSkillViewSkill& view) {
  SkillFlash(effect.viewSelect, view);
  instance().eventWeapon_.push_back(std::move(effect));
}

void UIBattleSkillEffect::SkillFlash(Ref<SceneObject> parent, const UIBattleSkillViewSkill& view) {
  constexpr int kIconLevel = 3;  // the icon is the first child of the first child of the first child
  if (!parent) return;
  AddFlash(parent, SKILL_FLASH);
  Ref<SceneObject> part = AddFlash(parent, SKILL_FLASH_WEAPON);
  for (int level = 0; level < kIconLevel && part; ++level) part = part->Child(0);
  const Ref<engine::Sprite> icon = part ? part->Get<engine::Sprite>() : nullptr;
  if (!icon || !view.iconWeapon()) return;
  icon->SetSheet(view.iconWeapon()->Sheet());
  icon->SetSpriteName(view.iconWeapon()->SpriteName());
}

void UIBattleSkillEffect::Update() {
  if (PausePool::DemiPaused()) return;
  bool isLast = true;  // of those with a frame, which a refusal lacks
  for (auto i = std::ssize(eventWeapon_) - 1; i >= 0; --i) {
    const bool hasFrame = static_cast<bool>(eventWeapon_[i].viewSelect);
    if (!eventWeapon_[i].eventView(isLast)) eventWeapon_.erase(eventWeapon_.begin() + i);
    isLast &= !hasFrame;
  }
}

}  // namespace Tolvane
