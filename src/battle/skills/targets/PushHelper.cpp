#include "battle/skills/targets/PushHelper.h"

#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/StepOrder.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kImmovable = -1;
constexpr float kHeroWeightFactor = 1.25f;
constexpr double kPartingSpeed = -0.1;  // of relative velocity · offset; below it, two units already move apart

// The share of a correction that moves the first unit: the heavier one moves less.
float ShareOfFirst(float firstWeight, float secondWeight) {
  if (firstWeight < 0) return 0;
  if (secondWeight < 0) return 1;
  float total = firstWeight + secondWeight;
  return total > 0 ? secondWeight / total : 0.5f;
}

}  // namespace

PushHelper::Pushed::Pushed(CharacterBase& unit)
    : unit(&unit),
      feet(unit.feetPosition()),
      radius(unit.radius),
      weight(GetWeight(unit)),
      velocity(getVelocity(unit)) {}

void PushHelper::Pushed::ApplyMove() const {
  if (move != Vec3(0)) unit->body()->MoveBy(move);
}

void PushHelper::Awake() {
  if (instance)
    engine::Log::Warning("WARNING: multi-push-helper!{} and {}", instance->Owner()->Name(), Owner()->Name());
  instance = this;
}

void PushHelper::Update() {
  if (PausePool::DemiPaused()) return;
  crowd_.clear();
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity(monsters_)) {
    if (monster && monster->isPushHelper) crowd_.emplace_back(*monster);
  }

  std::optional<Pushed> hero;
  const CharacterBase* lockedTarget = nullptr;  // the hero must be able to stay in reach of it
  if (HeroEntity* player = HeroEntity::instance.Get(); player && player->isPushHelper) {
    hero.emplace(*player);
    if (player->isTargetLocked()) lockedTarget = player->currentTarget.Get();
  }

  for (auto monster = crowd_.begin(); monster != crowd_.end(); ++monster) {
    if (hero && monster->unit != lockedTarget) Separate(*monster, *hero);
    for (auto later = monster + 1; later != crowd_.end(); ++later) Separate(*monster, *later);
  }
  for (const Pushed& monster : crowd_) monster.ApplyMove();
  if (hero) hero->ApplyMove();
}

void PushHelper::PushEachOther(Ref<CharacterBase> cb0, Ref<CharacterBase> cb1) const {
  if (!cb0 || !cb1) return;
  Pushed first(*cb0), second(*cb1);
  Separate(first, second);
  second.ApplyMove();
  first.ApplyMove();
}

void PushHelper::Separate(Pushed& first, Pushed& second) const {
  Vec3 offset = Flat(second.feet - first.feet);
  float needed = gap + first.radius + second.radius;
  if (needed < 0 || glm::dot(offset, offset) > needed * needed) return;
  if (first.weight < 0 && second.weight < 0) return;

  Vec3 correction = Correction(offset, Flat(first.velocity - second.velocity), needed);
  float share = ShareOfFirst(first.weight, second.weight * (second.unit->IsHero() ? kHeroWeightFactor : 1));
  for (auto [pushed, move] : {std::pair(&first, -correction * share), std::pair(&second, correction * (1 - share))}) {
    pushed->feet += move;
    pushed->move += move;
  }
}

// How the second unit of an overlapping pair should move against the first.
Vec3 PushHelper::Correction(Vec3 offset, Vec3 relativeVelocity, float needed) const {
  float distance = glm::length(offset);
  if (glm::length(relativeVelocity) < minPushVelocity) {
    if (glm::dot(relativeVelocity, offset) < kPartingSpeed) return Vec3(0);
    return engine::Normalize(offset) * ((needed - distance) * pushPercent);
  }

  Vec3 axis = glm::cross(relativeVelocity, offset);
  if (engine::Near(axis, Vec3(0))) return Vec3(0);  // head-on: no side is better than the other
  float ahead = glm::dot(engine::Normalize(relativeVelocity), offset);
  float missing = std::sqrt(needed * needed - ahead * ahead) - std::sqrt(distance * distance - ahead * ahead);
  // Rounding can take either root below zero; fmin then gives the limit.
  float step = std::fmin(missing * pushPercent, engine::Time::Delta() * pushSpdLimit);
  return engine::Normalize(glm::cross(axis, relativeVelocity)) * step;
}

float PushHelper::GetWeight(const CharacterBase& cb) {
  if (!cb.actionMngr || !cb.actionMngr->pushable || cb.stateMngr.Is(CLState::Spawn)) return kImmovable;
  Ref<engine::Collider> collider = cb.collider();
  Ref<engine::Body> body = cb.body();
  return collider && !collider->Trigger() && body ? body->mass : kImmovable;
}

Vec3 PushHelper::getVelocity(const CharacterBase& cb) {
  if (cb.IsHero() && cb.actionMngr && cb.stateMngr.Is(CLState::RunToDir_Hero))
    return cb.fixedForward() * cb.actionMngr->speed;
  Ref<engine::Body> body = cb.body();
  return body ? body->velocity : Vec3(0);
}

void PushHelper::Describe(engine::TypeInfo<PushHelper>& type) {
  type.Order(StepOrder::kPushApart);
  FIELDS(gap, pushPercent, pushSpdLimit, minPushVelocity);
}

}  // namespace Tolvane
