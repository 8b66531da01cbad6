// Moves, turns and poses one battle unit.
#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "battle/units/Acts.h"
#include "battle/units/CharacterStateManager.h"
#include "battle/units/ConstData.h"
#include "engine/paths/PathMover.h"
#include "engine/physics/Body.h"

namespace Tolvane {

class AnimatorController;
class SkillModfiyPost;
namespace unit {
class MonsterEntity;
}

enum class MassState { Normal, Move, Stand, Dash, Skill, Flying, Static };

// It has no state machine of its own: once a step the unit calls UpdateActions, which runs the one act that belongs to
// the unit's logic state. Acts move the unit by setting its body's velocity.
class ActionMngr : public engine::PathMover {
 public:
  static constexpr float kNoTarget = 99999;  // `sqrDist` without a target
  // Constraints of the body.
  static constexpr int kUpright = engine::Body::FreezeTurnX | engine::Body::FreezeTurnY | engine::Body::FreezeTurnZ;
  static constexpr int kOnFloor = kUpright | engine::Body::FreezeY;

  ActionMngr();
  ~ActionMngr() override;
  static void BindUnit(Ref<ActionMngr> mover, Ref<Entity> unit);

  void Awake() override;
  void UpdateActions();

  // --- The way

  virtual void setTarget(Ref<SceneObject> goal);  // and searches a path to it at once
  float TrySearchPath() override;
  void SearchPath() override;  // to the goal, else to `endPositon`
  void OnTargetReached() override;
  Vec3 GetFeetPosition() override;
  bool HasEndPosition() const { return endPositon != ConstData::EMPTY_POSITION; }
  virtual float GetTotalLength();
  virtual float GetSqrLength();
  virtual float GetReachedRange() { return reachedRange_; }
  void UpdateReachedRange();
  virtual float GetDashAutoSlowDownRange() { return 0; }
  virtual float GetDashAutoStopRange() { return 0; }

  // --- Moving

  void UpdateAIMove();
  Vec3 CalculateVelocity(Vec3 currentPosition) override;
  Vec3 currentSpeed() const;
  void SetVelocity(Vec3 velocity);  // one that is not finite counts as zero
  virtual void SetMassState(MassState state);
  virtual void Stop() { SetVelocity(Vec3(0)); }
  virtual void Pause();
  virtual void Resume();
  virtual void DeadOnGround(std::string_view animation);

  // --- Turning, by one step's share and about the vertical axis only

  virtual void UpdateRotation(bool lookAtTarget);
  void RotateTowards(Vec3 direction) override { RotateTowards(direction, turningSpeed); }
  void RotateTowards(Vec3 direction, float rate);
  void PublicRotateTowards(Vec3 direction) { RotateTowards(direction); }
  void PublicRotateTowardsBone(Ref<SceneObject> bone, Vec3 direction);

  // --- Posing; nothing happens without an animator

  void Play(std::string_view animation);    // unless it is playing already
  void Replay(std::string_view animation);  // from its start
  void FreePlay();

  Ref<engine::Body> body() const;
  Ref<engine::Collider> unitCollider() const;
  static void Describe(engine::TypeInfo<ActionMngr>& type);

  Ref<Entity> unit;
  CharacterStateManager* stateMngr = nullptr;  // the unit's
  Ref<AnimatorController> animatorController;

  MoveAct moveAct{*this};
  FollowerAct followerAct{*this};
  DashAct dashAct{*this};
  ForceAct forceAct{*this};
  BeCatchAct beCatchAct{*this};
  RelifeAct relifeAct{*this};
  StandOnGroundAct standOGAct{*this};
  StunOnGroundAct stunOGAct{*this};
  const std::unique_ptr<SkillModfiyPost> skillModfiyPost;  // velocities that skills add

  bool needReverse = true;  // the model faces backwards
  float mass = 1;           // of the body in the ordinary mass states
  float resistance = 5;     // its drag in these
  bool pushable = true;
  bool rotateWhenAct = true;
  bool needsTurn = false;                       // the path is not one straight line
  Vec3 endPositon = ConstData::EMPTY_POSITION;  // where to go when there is no goal
  Vec3 endDir{0};                               // the last direction that was commanded
  float sqrDist = kNoTarget;                    // to the current target; the unit's target selection keeps it

 private:
  void RunAct();
  std::optional<Vec3> Destination() const;
  bool HasArrived();
  bool IsInCastingReach();

  float reachedRange_ = 0;
  std::optional<Vec3> savedSpeed_;  // during a pause: the velocity that it will resume with
};

class MonsterActionMngr : public ActionMngr {
 public:
  static void BindMonster(Ref<MonsterActionMngr> mover, Ref<unit::MonsterEntity> monster);

  float GetDashAutoSlowDownRange() override;
  float GetDashAutoStopRange() override;

  Ref<unit::MonsterEntity> mon;

 private:
  float BothRadii() const;
};

}  // namespace Tolvane
