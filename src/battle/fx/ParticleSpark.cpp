#include "battle/fx/ParticleSpark.h"

#include <algorithm>

#include "battle/fx/EffectRandom.h"
#include "battle/units/Hierarchy.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using engine::Time;

constexpr float kBaseSize = 3;
constexpr float kDrag = 0.8f;
constexpr Vec3 kLift{0, 10, 0};
constexpr float kIdleChance = 0.05f;  // in each step, while there are no sparks
constexpr float kBurstSpeedUp = 3.5f, kBurstGrowth = 100;
constexpr Color kOrange{1, 0.75f, 0, 1};

}  // namespace

void ParticleSpark::Start() {
  ProgrameParticleBase::Start();
  const Ref<SceneObject> hud = Hierarchy::TempUILayer();
  size_ = kBaseSize * (hud ? hud->WorldScale().x : 1);
  if (!mParticlesController->IsReadyToUse()) createNew();  // an empty system takes no steps
}

void ParticleSpark::boom() {
  step_ = Mode::FullBurst;
  from_ = 1;
  to_ = 0;
  Throw(numMax);
}

void ParticleSpark::boom(float from, float to) {
  from_ = from;
  to_ = to;
  Throw(std::min(engine::Truncate((from - to) * numMax), numMax));
  step_ = Mode::PartialBurst;
}

void ParticleSpark::Throw(int count) {
  for (int i = 0; i < count; ++i) createNew();
}

void ParticleSpark::sucide() {
  if (step_ != Mode::FullBurst) return;
  ProgrameParticleBase::sucide();
  engine::Destroy(Owner()->Parent());
}

void ParticleSpark::globalRefresh() {
  if (step_ != Mode::Idle) return;
  const auto alive = static_cast<float>(std::ranges::count(particlesEx, true, &ParticleEx::enable));
  if (EffectRandom().Unit() < (1 - alive / numNor) * kIdleChance) createNew();
}

// A spark flies away from the bar's middle: its place and its speed come from the same draws.
void ParticleSpark::reinitParticle(int index) {
  engine::Random& random = EffectRandom();
  const float across = random.Float(-1, 1), up = random.Unit();
  const float speed = base_spd * (step_ == Mode::FullBurst ? kBurstSpeedUp : 1);
  particlesEx[index] = {.speed = Vec3(across, 2 * up - 1, random.Float(-0.5f, 0.5f)) * speed};

  const Vec3 place(across * WIDTH / 2 * static_cast<float>(step_), (std::lerp(to_, from_, up) - 0.5f) * HEIGHT, 0);
  ParticlesControllerEx& particles = *mParticlesController;
  particles.SetPosition(index, place * scaleToGlobal);
  particles.SetStartColor(index, kOrange);
  particles.SetStartScale(index, random.Float(1, 2) * size_ * (step_ == Mode::Idle ? 1.1f : 1.9f));
}

// It turns from orange to red while it fades.
void ParticleSpark::refreshParticleAt(int index) {
  ParticlesControllerEx& particles = *mParticlesController;
  const engine::Particle spark = particles.getParticle(index);
  if (spark.color.a == 0) return recycleParticleAt(index);

  Vec3& speed = particlesEx[index].speed;
  speed = (speed + kLift * Time::Delta()) * (1 - kDrag * Time::Delta());
  const float fade = FadeOf(spark.color) * Time::Delta();
  particles.SetPosition(index, spark.position + speed * scaleToGlobal * Time::Delta());
  particles.SetStartColor(index, {1, spark.color.g - fade, 0, spark.color.a - fade});
  if (step_ == Mode::FullBurst) particles.SetStartScale(index, spark.size + kBurstGrowth * size_ * Time::Delta());
}

// In a second.
float ParticleSpark::FadeOf(Color color) const {
  constexpr float kNearlyRed = 20 / 255.0f;
  if (step_ == Mode::Idle) return 0.06f;
  return step_ == Mode::FullBurst && color.g > kNearlyRed ? 2 : 1;
}

void ParticleSpark::Describe(engine::TypeInfo<ParticleSpark>& type) { FIELDS(base_spd); }

}  // namespace Tolvane
