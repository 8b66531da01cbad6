#include "engine/render/ParticleSystem.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <numbers>

#include "engine/render/DrawList.h"
#include "engine/render/Stage.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

constexpr float kWorldGravity = 9.81f;

Color Times(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// The start colour, faded by age towards itself times the end colour.
Color ColorAt(const Particle& particle, Color end) {
  float age = particle.lifetime > 0 ? std::clamp(1 - particle.remaining / particle.lifetime, 0.0f, 1.0f) : 1;
  auto fade = [&](float share) { return 1 + (share - 1) * age; };
  return Times(particle.startColor, {fade(end.r), fade(end.g), fade(end.b), fade(end.a)});
}

template <class F>
void ForEachSystem(ParticleSystem* system, bool children, const F& call) {
  if (!children) return call(*system);
  for (const auto& each : system->Owner()->GetAllInChildren<ParticleSystem>()) call(*each);
}

}  // namespace

void ParticleSystem::Play(bool children) {
  ForEachSystem(this, children, [](ParticleSystem& each) {
    if (each.state_ == State::Stopped) each.clock_ = each.owed_ = 0;
    each.state_ = State::Playing;
  });
}

void ParticleSystem::Pause(bool children) {
  ForEachSystem(this, children, [](ParticleSystem& each) {
    if (each.state_ == State::Playing) each.state_ = State::Paused;
  });
}

void ParticleSystem::Stop(bool children, bool clear) {
  ForEachSystem(this, children, [&](ParticleSystem& each) {
    each.state_ = State::Stopped;
    if (clear) each.Clear();
  });
}

void ParticleSystem::Clear() { particles_.clear(); }

void ParticleSystem::Emit(int count) {
  int room = maxParticles_ - static_cast<int>(particles_.size());
  for (int i = std::min(count, room); i > 0; --i) particles_.push_back(NewParticle());
}

void ParticleSystem::Advance(float seconds) {
  seconds *= speed_;
  if (state_ == State::Paused || seconds <= 0) return;
  Age(seconds);
  if (state_ != State::Playing) return;
  EmitDue(seconds);
  bool over = !looping_ && clock_ >= startDelay_ + duration_;
  if (over && particles_.empty()) state_ = State::Stopped;
}

void ParticleSystem::Age(float seconds) {
  Vec3 fall = Vec3(0, -kWorldGravity * gravity_ * seconds, 0);
  if (!worldSpace_ && gravity_ != 0) fall = glm::inverse(Owner()->Rotation()) * fall;
  for (Particle& each : particles_) {
    each.remaining -= seconds;
    each.velocity += fall;
    each.position += each.velocity * seconds;
    each.size = each.startSize;
    each.color = ColorAt(each, endColor_);
  }
  std::erase_if(particles_, [](const Particle& each) { return each.remaining <= 0; });
}

// What is due within this step, spread over it.
void ParticleSystem::EmitDue(float seconds) {
  double from = std::max<double>(clock_, startDelay_);
  clock_ += seconds;
  double to = looping_ ? clock_ : std::min<double>(clock_, startDelay_ + duration_);
  if (!emissionOn_ || to <= from) return;
  auto span = static_cast<float>(to - from);
  owed_ += std::max(rate_, 0.0f) * span;
  int due = static_cast<int>(std::min(owed_ + 1e-4f, 1e6f));
  owed_ -= static_cast<float>(due);

  size_t first = particles_.size();
  Emit(due);
  for (size_t i = first; i < particles_.size(); ++i) {
    float age = Unit() * std::min(span, particles_[i].lifetime * 0.5f);
    particles_[i].remaining -= age;
    particles_[i].position += particles_[i].velocity * age;
  }
}

Particle ParticleSystem::NewParticle() {
  Vec3 direction(0, 0, 1), start;
  if (shapeRadius_ > 0) {
    float height = Unit() * 2 - 1, turn = Unit() * 2 * std::numbers::pi_v<float>;
    float across = std::sqrt(1 - height * height);
    direction = {across * std::cos(turn), height, across * std::sin(turn)};
    start = direction * shapeRadius_ * std::cbrt(Unit());
  }

  Particle particle;
  particle.position = start;
  particle.velocity = direction * startSpeed_;
  if (worldSpace_) {
    Mat4 toWorld = ToWorld();
    particle.position = Vec3(toWorld * Vec4(start, 1));
    particle.velocity = Owner()->Rotation() * particle.velocity;
  }
  particle.size = particle.startSize = startSize_;
  particle.remaining = particle.lifetime = startLifetime_;
  particle.color = particle.startColor = startColor_;
  return particle;
}

Mat4 ParticleSystem::ToWorld() const {
  if (scaleWithParents_) return Owner()->WorldMatrix();
  Mat4 toWorld = glm::mat4_cast(Owner()->Rotation());
  Vec3 scale = Owner()->LocalScale();
  for (int i = 0; i < 3; ++i) toWorld[i] *= scale[i];
  toWorld[3] = Vec4(Owner()->Position(), 1);
  return toWorld;
}

float ParticleSystem::Unit() {
  seed_ = seed_ * 1664525u + 1013904223u;
  return static_cast<float>(seed_ >> 8) * (1.0f / 16777216.0f);
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  Stage& stage = Stage::Instance();
  stage.particles.push_back(this);
  if (seed_ == 0) seed_ = ++stage.seeds * 2654435761u;
  if (playOnAwake_) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  TakeOut(Stage::Instance().particles, static_cast<const ParticleSystem*>(this));
  Stop(false, true);
}

Bounds ParticleSystem::WorldBounds() const {
  Vec3 start = particles_.empty() ? Vec3() : particles_[0].position;
  Bounds box{start, start};
  float largest = 0;
  for (const Particle& each : particles_) {
    box.Add(each.position);
    largest = std::max(largest, std::abs(each.size));
  }
  Mat4 toWorld = ToWorld();
  if (!worldSpace_ || particles_.empty()) box = Moved(box, toWorld);
  Vec3 margin(largest * glm::length(Vec3(toWorld[0])) * std::max(1.0f, lengthScale_));
  return {box.min - margin, box.max + margin};
}

void ParticleSystem::Draw(DrawList& list) {
  if (particles_.empty()) return;
  const Eye& eye = list.From();
  Mat4 toWorld = ToWorld();
  float scale = glm::length(Vec3(toWorld[0])) * 0.5f;
  uint32_t normal = PackNormal(-eye.forward);

  Vertex* corner = list.AddSquares(static_cast<int>(particles_.size()));
  for (const Particle& each : particles_) {
    Vec3 middle = worldSpace_ ? each.position : Vec3(toWorld * Vec4(each.position, 1));
    float half = each.size * scale;
    Vec3 right = eye.right * half, up = eye.up * half;
    if (lengthScale_ > 0) {
      Vec3 flight = Normalize(worldSpace_ ? each.velocity : Vec3(toWorld * Vec4(each.velocity, 0)));
      if (flight == Vec3()) flight = Owner()->Forward();
      Vec3 toEye = eye.orthographic ? -eye.forward : eye.position - middle;
      right = flight * (half * lengthScale_);
      up = Normalize(glm::cross(toEye, flight)) * half;
      middle += right;
    } else if (each.rotation != 0) {
      float angle = each.rotation * std::numbers::pi_v<float> / 180;
      Vec3 turned = right * std::cos(angle) + up * std::sin(angle);
      up = up * std::cos(angle) - right * std::sin(angle);
      right = turned;
    }
    uint32_t color = PackColor(each.color);
    *corner++ = {middle - right - up, {0, 0}, color, normal};
    *corner++ = {middle - right + up, {0, 1}, color, normal};
    *corner++ = {middle + right + up, {1, 1}, color, normal};
    *corner++ = {middle + right - up, {1, 0}, color, normal};
  }
}

void ParticleSystem::Describe(TypeInfo<ParticleSystem>& type) {
  using P = ParticleSystem;
  type.Property("looping", &P::Looping, &P::SetLooping);
  type.Property("playOnAwake", &P::PlayOnAwake, &P::SetPlayOnAwake);
  type.Property("emissionOn", &P::EmissionOn, &P::SetEmissionOn);
  type.Property("worldSpace", &P::WorldSpace, &P::SetWorldSpace);
  type.Property("scaleWithParents", &P::ScaleWithParents, &P::SetScaleWithParents);
  type.Property("maxParticles", &P::MaxParticles, &P::SetMaxParticles);
  type.Property("duration", &P::Duration, &P::SetDuration);
  type.Property("startDelay", &P::StartDelay, &P::SetStartDelay);
  type.Property("startLifetime", &P::StartLifetime, &P::SetStartLifetime);
  type.Property("startSpeed", &P::StartSpeed, &P::SetStartSpeed);
  type.Property("startSize", &P::StartSize, &P::SetStartSize);
  type.Property("rate", &P::Rate, &P::SetRate);
  type.Property("shapeRadius", &P::ShapeRadius, &P::SetShapeRadius);
  type.Property("gravity", &P::Gravity, &P::SetGravity);
  type.Property("speed", &P::Speed, &P::SetSpeed);
  type.Property("lengthScale", &P::LengthScale, &P::SetLengthScale);
  type.Property("startColor", &P::StartColor, &P::SetStartColor);
  type.Property("endColor", &P::EndColor, &P::SetEndColor);
  type.Method("Play", static_cast<void (P::*)(bool)>(&P::Play));
  METHODS(Stop, Clear, Emit);
}

}  // namespace engine
