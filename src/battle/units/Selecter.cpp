#include "battle/units/Selecter.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kHidden = -1;
constexpr float kMarked = 0;
constexpr float kAttacked = 1;

// How fast a value returns to its goal, per second.
struct Rates {
  float down;
  float up;
};
constexpr Rates kAlphaRates{5, 10};
constexpr Rates kColorRates{4, 5};
constexpr Rates kOverbrightColorRates{2, 5};
constexpr Rates kSpinRates{8, 2};
constexpr float kRingScaleRate = 0.5f;
constexpr float kCenterScaleRate = 7;

constexpr float kGlideShare = 10;  // of the remaining way, per second
constexpr float kGlideSpeed = 15;  // metres a second on top of that
constexpr float kAlmostHidden = -0.9f;
constexpr float kAlmostShown = -0.1f;

float Approach(float value, float goal, Rates rates) {
  const float step = engine::Time::Delta();
  return value > goal ? std::max(goal, value - rates.down * step) : std::min(goal, value + rates.up * step);
}

void Tint(Ref<SceneObject> ring, Color color) {
  static const engine::ShaderId kTintColor("_TintColor");
  const auto renderer = ring ? ring->Get<engine::Renderer>() : nullptr;
  if (const auto material = renderer ? renderer->OwnMaterial() : nullptr) material->SetColor(kTintColor, color);
}

void Spin(Ref<SceneObject> ring, float degrees) {
  if (ring) ring->SetLocalEulerAngles({0, 0, ring->LocalEulerAngles().z + degrees});
}

}  // namespace

Ref<Selecter> Selecter::instance;

void Selecter::Awake() { instance = this; }

void Selecter::Start() {
  SetColorRate(kHidden);
  PausePool::AddKey(this, _PauseType);
}

void Selecter::OnDestroy() { PausePool::removeKey(this); }

void Selecter::Update() {
  CheckTarget();
  Recovery();
  if (target) Follow();
  if (canRotate_) Rotate();
}

void Selecter::CheckTarget() {
  ReadHeroTarget();
  if (target && target != lastTarget_) GetNewTarget();
  if (target && isAttackTarget && !(lastTarget_ && lastTargetIsAttackTarget_)) {
    SetScale(center, 2.6f);
    centerAlpha = 0.3f;
  }
  lastTarget_ = target;
  lastTargetIsAttackTarget_ = isAttackTarget;
}

// A command that waits in the hero's cache shows at once, unless the hero has a target that it is not attacking.
void Selecter::ReadHeroTarget() {
  const HeroEntity* hero = HeroEntity::instance.Get();
  target = nullptr;
  if (!hero || hero->isDead()) return;
  isAttackTarget = hero->currentTarget && hero->isTargetLocked();
  const bool showsNext = hero->NextTarget() && (isAttackTarget || !hero->currentTarget);
  if (const Ref<Entity> shown = showsNext ? hero->NextTarget() : hero->currentTarget) target = shown->Owner();
}

void Selecter::GetNewTarget() {
  SetScale(Owner(), 1.06f);
  SetScale(outer, 1.11f);
  speedRate = 4.5f;
  if (colorRate_ > kAlmostShown) SetColorRate(kAttacked);
}

void Selecter::GetNewAttackTarget() {
  SetScale(center, 1.4f);
  speedRate = 0.3f;
}

void Selecter::Recovery() {
  centerAlpha = Approach(centerAlpha, isAttackTarget ? 1 : 0, kAlphaRates);
  const float color = !target ? kHidden : isAttackTarget ? kAttacked : kMarked;
  SetColorRate(isAttackTarget ? color
                              : Approach(colorRate_, color, colorRate_ > 1 ? kOverbrightColorRates : kColorRates));
  speedRate = Approach(speedRate, 1, kSpinRates);
  for (const Ref<SceneObject>& ring : {Owner(), outer, mider}) RecoveryScale(ring, kRingScaleRate);
  RecoveryScale(center, kCenterScaleRate);
}

// It glides from target to target while it is seen, and jumps otherwise.
void Selecter::Follow() {
  const float step = engine::Time::Delta();
  const Vec3 goal = target->Position();
  const Vec3 way = goal - Owner()->Position();
  if (glm::dot(way, way) <= kGlideSpeed * step || colorRate_ <= kAlmostHidden) return Owner()->SetPosition(goal);
  const Vec3 nearer = engine::Lerp(Owner()->Position(), goal, kGlideShare * step);
  Owner()->SetPosition(nearer + engine::Normalize(way) * (kGlideSpeed * step));
}

void Selecter::Rotate() {
  const float seconds = speedRate * engine::Time::Delta();
  Spin(outer, rotSpdOuter * seconds);
  Spin(mider, rotSpdMider * seconds);
  Spin(center, rotSpdCenter * seconds);
}

void Selecter::SetColorRate(float rate) {
  colorRate_ = rate;
  const float lit = std::max(rate, 0.0f);
  Color rings{0.5f, 0.25f + 0.25f * lit, 0.5f * lit, 0.5f + 0.5f * std::min(rate, 0.0f)};
  Color core = rings;
  if (rate == kAttacked) {
    rings = {0.5f, 0.25f, 0, 0};
    core = {1, 0.04f, 0.125f, 1};
  }
  core.a *= centerAlpha;
  Tint(outer, rings);
  Tint(mider, rings);
  Tint(center, core);
}

void Selecter::SetScale(Ref<SceneObject> ring, float scale) {
  if (ring) ring->SetLocalScale(Vec3(scale));
}

void Selecter::RecoveryScale(Ref<SceneObject> ring, float rate) {
  if (ring && ring->LocalScale().x != 1) SetScale(ring, Approach(ring->LocalScale().x, 1, {rate, rate}));
}

void Selecter::Describe(engine::TypeInfo<Selecter>& type) {
  FIELDS(outer, mider, center, rotSpdOuter, rotSpdMider, rotSpdCenter, _PauseType);
}

}  // namespace Tolvane
