// Components that carry an agent towards, onto or around a unit. Agents travel as bullets instead, so these act only
// for a caller that drives them.
#pragma once

#include <optional>

#include "battle/buffs/bullets/StepMotion.h"

namespace Tolvane {

class AgentEntity;
class Entity;

class IMotion {
 public:
  virtual void StartMoveToTarget(Ref<AgentEntity> entity, Ref<Entity> target) = 0;  // ignored while it is moving
  virtual void DoMotion() = 0;                                                      // one step
  virtual void ResetTarget(Ref<Entity> target) = 0;

 protected:
  ~IMotion() = default;
};

// A mover reports to its agent, through OnHitTarget and OnHitBlock, and leaves what follows to it. Unless said
// otherwise it rests while its target is gone.
class Mover : public engine::Component, public IMotion {
 public:
  void StartMoveToTarget(Ref<AgentEntity> entity, Ref<Entity> target) final;
  void DoMotion() final;
  void ResetTarget(Ref<Entity> target) override { target_ = target; }

  // By horizontal distance. A missing target counts as hit.
  static bool IsHitTargetInXZ(Ref<Entity> hitTarget, const Entity& entity, float hit_distance);

 protected:
  virtual void Begin() {}
  virtual void Step() = 0;
  virtual bool NeedsTarget() const { return true; }

  SceneObject& Body() const;  // the agent's object
  bool IsAtTarget() const;
  bool ReportTargetHit();  // returns whether it is at its target
  bool ReportGroundHit();  // returns whether it is on the ground, which ends the movement
  bool FlyTo(Vec3 next);   // returns false when it has stopped short, at the target's collider
  Vec3 TowardsTarget() const;

  Ref<AgentEntity> entity_;
  Ref<Entity> target_;

 private:
  bool isMoving_ = false;
};

// Flies straight with a short steering phase, then falls in an arc. It sticks in the target that it hits.
class LinearMotion : public Mover {
 public:
  static void Describe(engine::TypeInfo<LinearMotion>& type);

  float straightLineTime = 0.15f;  // seconds of steering left
  float spd = 35;
  float rotationSpeed = 18;
  float maxAngle = 50;  // it does not steer towards a target further off its course
  bool needReverse = true;

 private:
  void Begin() override;
  void Step() override;
  void Steer();
  void Fall();
  void BindToBone(int bindPoint);

  Vec3 velocity_{0};
};

// Steers towards the target by at most the agent's `max_palstance` degrees a step. Once it has hit, or has lost or
// changed its target, it reports a block.
class LinearMotion2 : public Mover {
 public:
  void ResetTarget(Ref<Entity> target) override;
  static void Describe(engine::TypeInfo<LinearMotion2>& type);

  float spd = 0;
  bool needReverse = true;

 protected:
  void Begin() override;
  void Step() override;
  bool NeedsTarget() const override { return false; }
  void StepTowardsTarget(float rise);

  std::optional<StepMotion> motion_;
  Vec3 targetDirection_{0};
};

// The same on the level. Without a target it flies on, and after its hit it rests.
class LinearMotion3 : public LinearMotion2 {
  void Step() override;
  void FlyOn();

  int stepsWithoutTarget_ = 0;
  bool isHit_ = false;
};

// Keeps its own object on the ground plane, at the agent's spawn offset from the target.
class StayMotion : public Mover {
  void Step() override;
};

// Never moves; reports a hit in every step in which the target is near or gone.
class StayMotion2 : public Mover {
  void Step() override { ReportTargetHit(); }
  bool NeedsTarget() const override { return false; }
};

// Is launched upwards at random, then homes in ever more sharply.
class SwirlMotion : public Mover {
 public:
  static void Describe(engine::TypeInfo<SwirlMotion>& type);

  float resistance = 1;
  float roSpd = 0.5f;

 private:
  void Begin() override;
  void Step() override;

  float launchTimeLeft_ = 0;
};

// Homes in with growing speed.
class TraceMotion : public Mover {
 public:
  static void Describe(engine::TypeInfo<TraceMotion>& type);

  float speed = 10;
  float aSpeed = 1.2f;

 private:
  void Step() override;
};

// Circles above the agent's master, and every five seconds darts at the master's target and back.
class RoundMotion : public Mover {
 public:
  static void Describe(engine::TypeInfo<RoundMotion>& type);

  float speedLimit = 5;  // metres a step
  float acceleration = 1.2f;
  bool isPaused = false;

 private:
  enum class State { Circling, Attacking, Returning };
  static constexpr float kAttackInterval = 5;

  void Step() override;
  bool NeedsTarget() const override { return false; }
  void Circle(const Entity& master);
  void Attack(const Entity& master);
  void Return();
  void TurnTowards(Vec3 direction) const;
  void PlayIdle() const;

  State state_ = State::Circling;
  float untilAttack_ = kAttackInterval;
  float phase_ = 0;  // degrees
  float speed_ = 0;
  Vec3 attackPosition_{0};
};

// Flies along its facing and curves onto the target. An agent without a living target dies at the start.
class EjectionMotion : public Mover {
 public:
  static void Describe(engine::TypeInfo<EjectionMotion>& type);

  float minHeight = 0.3f, maxHeight = 4;  // above the floor
  float roSpd = 0.5f;

 private:
  void Begin() override;
  void Step() override;
};

// Is thrown at the place where the target stood, hops once, slides, and settles on one side.
class ProjectileMotion : public Mover {
 public:
  void ResetTarget(Ref<Entity>) override {}
  static void Describe(engine::TypeInfo<ProjectileMotion>& type);

  float throwTime = 0.55f, bounceTime = 0.2f, rotateTime = 0.1f;  // seconds of flight, hop and slide
  float throwPercent = 0.73f, bouncePercent = 0.2f;               // shares of the distance; the slide has the rest
  float gravity = -20;

 private:
  enum class State { Flying, Hopping, Sliding, Resting };

  void Begin() override;
  void Step() override;
  bool NeedsTarget() const override { return false; }
  void Fly();
  void Bounce();
  void Slide();
  void Settle();
  void DrawSpin();

  State state_ = State::Flying;
  float landingHeight_ = 0;
  float distance_ = 0;
  Vec3 focus_{0};  // level, of length 1
  Vec3 velocity_{0};
  Vec3 spin_{0};  // degrees a second
  float slideSpeed_ = 0, slideBraking_ = 0;
  Quat restingRotation_{1, 0, 0, 0};
};

}  // namespace Tolvane
