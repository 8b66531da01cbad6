#include "battle/fx/ParticlesCoin.h"

#include "battle/fx/EffectRandom.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/units/GroundMath.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/EventEngine.h"
#include "engine/physics/Physics.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using engine::Normalize;
using engine::Physics;
using engine::Time;
using Framework::Event::EventEngine;
using Mirel::Level::Event::PlayerExitBattleFieldFromAreaEvent;

// Metres and seconds.
constexpr float kFocusSpeed = 4;
constexpr float kGravity = 35;
constexpr float kSplashDrag = 1.8f, kHomingDrag = 6;
constexpr float kHomingBoost = 3;  // in each fixed step
constexpr float kBounce = 0.9f;    // the share of its speed that a coin keeps
constexpr float kCollectDistance = 0.5f, kDiveDistance = 1.7f, kLeastDiveSpeed = 10;
constexpr float kRadiusPerSize = 0.45f;
constexpr float kLeastLifetime = 0.1f;

// These two change the coin's speed and return its next position.
Vec3 Splash(ParticleEx& coin, Vec3 from) {
  coin.speed *= 1 - kSplashDrag * Time::Delta();
  coin.speed.y -= kGravity * Time::Delta();
  const float way = glm::length(coin.speed) * Time::Delta();
  const auto hit = Physics::Raycast({from, coin.speed}, way, Physics::DefaultLayers(), false);
  if (!hit) return from + coin.speed * Time::Delta();
  coin.speed = glm::reflect(coin.speed, hit->normal) * kBounce;
  return hit->point + Normalize(coin.speed) * (way - hit->distance) * kBounce;
}

Vec3 Home(ParticleEx& coin, Vec3 from, Vec3 toHero) {
  const Vec3 next = from + coin.speed * Time::Delta();
  if (glm::length(toHero) < kDiveDistance)
    coin.speed = Normalize(toHero) * std::max(glm::length(coin.speed), kLeastDiveSpeed);
  else
    coin.speed = (coin.speed + Normalize(toHero) * kHomingBoost) * (1 - kHomingDrag * Time::Delta());
  return next;
}

Vec3 BounceOffGround(ParticleEx& coin, Vec3 position, float radius) {
  if (position.y >= radius) return position;
  coin.speed.y = std::abs(coin.speed.y);
  if (coin.time < coin.cutTime) coin.speed *= kBounce;
  return WithHeight(position, radius + (radius - position.y) * kBounce);
}

}  // namespace

// Shadow

void Shadow::Emit(int number) {
  mParticlesController->GetPS()->Emit(number);
  mParticlesController->SetVertexCount(mParticlesController->SystemCount());
}

void Shadow::setParticle(int index, Vec3 position, float rotation, float lifetime, float startLifeTime) {
  constexpr float kHalfFadedHeight = 0.4f, kTurn = 20, kExtraLife = 0.05f;
  ParticlesControllerEx& particles = *mParticlesController;
  particles.SetStartColor(index, {0, 0, 0, kHalfFadedHeight / (std::abs(position.y) + kHalfFadedHeight)});
  particles.SetPosition(index, Flat(position));
  particles.SetRotation(index, rotation + kTurn);
  particles.SetLifeTime(index, lifetime + startLifeTime * kExtraLife);
}

void Shadow::Update() {
  const int count = mParticlesController->SystemCount();
  mParticlesController->SetVertexCount(count);
  for (int i = 0; i < count; ++i) {
    if (!parent || !parent->particleIsEnable(i)) invisibleTarget(i);
  }
}

// The coin system

void ParticlesCoin::Awake() {
  ProgrameParticleBase::Awake();
  instance_ = this;
  EventEngine::NewListener<PlayerExitBattleFieldFromAreaEvent>({this, &ParticlesCoin::OnBattleLeft});
}

void ParticlesCoin::OnDestroy() {
  ProgrameParticleBase::OnDestroy();
  EventEngine::RmListener<PlayerExitBattleFieldFromAreaEvent>({this, &ParticlesCoin::OnBattleLeft});
}

void ParticlesCoin::Emit(int count, Vec3 position, Vec3 focus) {
  if (instance_) instance_->emit(count, position, focus);
}

void ParticlesCoin::emit(int count, Vec3 position, Vec3 focus) {
  current_ = {position, focus};
  for (int i = 0; i < count; ++i) createNew();
}

void ParticlesCoin::createNew() {
  if (trash.empty()) return initList_.push_back(current_);
  resetParticle(TakeFreeIndex(), current_);
}

void ParticlesCoin::Reset() {
  initList_.clear();
  sucide();
}

void ParticlesCoin::sucide() {
  ProgrameParticleBase::sucide();
  if (shadow) shadow->sucide();
}

void ParticlesCoin::FixedUpdate() {
  EmitPending();
  Step();
  initList_.clear();  // what is left found no room in the particle system
}

// Before the step, which does nothing for an empty system.
void ParticlesCoin::EmitPending() {
  if (initList_.empty()) return;
  const int before = mParticlesController->SystemCount();
  mParticlesController->GetPS()->Emit(static_cast<int>(initList_.size()));
  if (shadow) shadow->Emit(mParticlesController->SystemCount() - before);
}

// One coin

void ParticlesCoin::reinitParticle(int index) {
  if (initList_.empty()) return resetParticle(index, current_);
  resetParticle(index, initList_.front());
  initList_.pop_front();
}

void ParticlesCoin::resetParticle(int index, PosAndFocus start) {
  engine::Random& random = EffectRandom();
  const float x = splashRad * random.Unit();
  const float z = std::sqrt(std::max(splashRad * splashRad - x * x, 0.0f)) * (random.Unit() < 0.5f ? -1.0f : 1.0f);
  particlesEx[index] = {.speed = Normalize(start.focus) * kFocusSpeed + Vec3(x, random.Float(10, 15), z),
                        .roSpeed = random.Float(-200, 200),
                        .cutTime = random.Float(0.7f, 1.6f)};

  ParticlesControllerEx& particles = *mParticlesController;
  particles.SetPosition(index, start.pos);
  particles.SetStartColor(index, {1, 1, 1, 1});
  particles.SetStartLifeTime(index, random.Float(1, 2));
  particles.SetLifeTime(index, random.Float(kLeastLifetime, 1));
  particles.SetRotation(index, random.Float(0, 360));
}

void ParticlesCoin::refreshParticleAt(int index) {
  ParticleEx& coin = particlesEx[index];
  const engine::Particle particle = mParticlesController->getParticle(index);
  coin.time += Time::Delta();

  const bool isHoming = coin.time > coin.cutTime;
  const Vec3 toHero = HeroEntity::instance ? HeroEntity::instance->centerPosition() - particle.position : Vec3(0);
  if (isHoming && !(glm::length(toHero) >= kCollectDistance)) return recycleParticleAt(index);
  const Vec3 next = isHoming ? Home(coin, particle.position, toHero) : Splash(coin, particle.position);
  Show(index, BounceOffGround(coin, next, particle.size * kRadiusPerSize));
}

// A coin's lifetime starts again before it runs out: only the hero or Reset ends it.
void ParticlesCoin::Show(int index, Vec3 position) {
  ParticlesControllerEx& particles = *mParticlesController;
  const engine::Particle particle = particles.getParticle(index);
  const float left = particle.remaining - Time::Delta();
  const float lifetime = left < kLeastLifetime ? particle.lifetime : left;
  particles.SetPosition(index, position);
  particles.SetRotation(index, particle.rotation + particlesEx[index].roSpeed * Time::Delta());
  particles.SetLifeTime(index, lifetime);
  if (shadow) shadow->setParticle(index, position, particle.rotation, lifetime, particle.lifetime);
}

void ParticlesCoin::recycleParticleAt(int index) {
  ProgrameParticleBase::recycleParticleAt(index);
  if (shadow) shadow->invisibleTarget(index);
}

void Shadow::Describe(engine::TypeInfo<Shadow>& type) { FIELDS(parent); }

void ParticlesCoin::Describe(engine::TypeInfo<ParticlesCoin>& type) {
  FIELDS(splashRad);
  OPTIONALS(shadow);
}

}  // namespace Tolvane
