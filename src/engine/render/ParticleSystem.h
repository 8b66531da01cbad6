// Many small pictures that are born, fly and fade; or are moved by code.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Math.h"
#include "engine/render/Renderer.h"

namespace engine {

struct Particle {
  Vec3 position, velocity;  // in the world, or in the object's space
  float rotation = 0;       // degrees
  float size = 0, startSize = 0;
  float remaining = 0, lifetime = 0;  // seconds
  Color startColor, color;
};

class ParticleSystem : public Renderer {
 public:
  ParticleSystem() : Renderer(Look::Dots) {}

  void Play(bool children = true);
  void Pause(bool children = true);
  void Stop(bool children = true, bool clear = false);  // ends emission and lets the rest live unless `clear`
  void Clear();
  void Emit(int count);  // up to MaxParticles

  // The live ones; changes count at once. A particle keeps its index until an earlier one dies.
  std::vector<Particle>& Particles() { return particles_; }
  bool IsPlaying() const { return state_ == State::Playing; }

  bool Looping() const { return looping_; }
  void SetLooping(bool value) { looping_ = value; }
  bool PlayOnAwake() const { return playOnAwake_; }  // starts afresh each time the object is shown
  void SetPlayOnAwake(bool value) { playOnAwake_ = value; }
  bool EmissionOn() const { return emissionOn_; }
  void SetEmissionOn(bool value) { emissionOn_ = value; }
  bool WorldSpace() const { return worldSpace_; }
  void SetWorldSpace(bool value) { worldSpace_ = value; }
  bool ScaleWithParents() const { return scaleWithParents_; }  // else only by the object's own scale
  void SetScaleWithParents(bool value) { scaleWithParents_ = value; }
  int MaxParticles() const { return maxParticles_; }
  void SetMaxParticles(int value) { maxParticles_ = value; }

  float Duration() const { return duration_; }  // of emission, without looping
  void SetDuration(float value) { duration_ = value; }
  float StartDelay() const { return startDelay_; }
  void SetStartDelay(float value) { startDelay_ = value; }
  float StartLifetime() const { return startLifetime_; }
  void SetStartLifetime(float value) { startLifetime_ = value; }
  float StartSpeed() const { return startSpeed_; }
  void SetStartSpeed(float value) { startSpeed_ = value; }
  float StartSize() const { return startSize_; }
  void SetStartSize(float value) { startSize_ = value; }
  float Rate() const { return rate_; }  // particles a second
  void SetRate(float value) { rate_ = value; }
  float ShapeRadius() const { return shapeRadius_; }  // out of a ball; 0: from the middle, along the object's forward
  void SetShapeRadius(float value) { shapeRadius_ = value; }
  float Gravity() const { return gravity_; }  // share of the world's
  void SetGravity(float value) { gravity_ = value; }
  float Speed() const { return speed_; }  // of everything; 0 holds it
  void SetSpeed(float value) { speed_ = value; }
  // Above 0 a particle reaches from its position along its flight, so many sizes long.
  float LengthScale() const { return lengthScale_; }
  void SetLengthScale(float value) { lengthScale_ = value; }
  Color StartColor() const { return startColor_; }
  void SetStartColor(Color value) { startColor_ = value; }
  Color EndColor() const { return endColor_; }  // times the start colour at the end of a life
  void SetEndColor(Color value) { endColor_ = value; }

  void Advance(float seconds);  // the frame does it

  void OnEnable() override;
  void OnDisable() override;
  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<ParticleSystem>& type);

 private:
  enum class State { Stopped, Playing, Paused };

  void EmitDue(float seconds);
  void Age(float seconds);
  Particle NewParticle();
  Mat4 ToWorld() const;  // from the particles' space to the world
  float Unit();          // chance of its own: an effect must not change the game's draws

  std::vector<Particle> particles_;
  State state_ = State::Stopped;
  double clock_ = 0;  // seconds since Play, perhaps weeks
  float owed_ = 0;    // parts of a particle not yet emitted
  uint32_t seed_ = 0;

  bool looping_ = true, playOnAwake_ = true, emissionOn_ = true, worldSpace_ = false, scaleWithParents_ = false;
  int maxParticles_ = 1000;
  float duration_ = 5, startDelay_ = 0, startLifetime_ = 5, startSpeed_ = 5, startSize_ = 1, rate_ = 10;
  float shapeRadius_ = 0, gravity_ = 0, speed_ = 1, lengthScale_ = 0;
  Color startColor_{1, 1, 1, 1}, endColor_{1, 1, 1, 1};
};

}  // namespace engine
