// The acts of a unit's mover. The unit switches its logic state and calls an act's entry; while that state lasts, the
// mover calls the act's step.
#pragma once

#include <string_view>

namespace Tolvane {

class ActionMngr;
class Entity;

class Act {
 public:
  explicit Act(ActionMngr& mover) : mover_(mover) {}

 protected:
  Entity& Unit() const;

  ActionMngr& mover_;
};

// Runs to a target or in a direction.
class MoveAct : public Act {
 public:
  using Act::Act;
  void DoMoveToTarget();
  void DoMoveToDir(Vec3 direction, bool isInitMove);
  void BasicMove();
  void OnSlowDown();
  void OnNavigateByAI();

  float speedRun = 2;  // metres a second
};

// Follows the point of an AI command.
class FollowerAct : public Act {
 public:
  using Act::Act;
  void Do(Vec3 point);
  void changTargetPoisiton(Vec3 point);
};

// Rushes at the unit's dash point and stops at contact.
class DashAct : public Act {
 public:
  using Act::Act;
  void BeginRush(float seconds, float distance);
  void OnRush();
  void EndRush();

  float dashTimer = -1;  // seconds left; below 0 there is no dash
  float dashFullSpeedPerSec = 0;
};

// Flies after a knock-up, lands and gets up.
class ForceAct : public Act {
 public:
  using Act::Act;
  void KnockAndFlyIntoAir(Vec3 velocity);
  void AddAirForce(Vec3 velocity, std::string_view animation);
  void OnFreeFalling();
  void OnFreeFallingGround();

  float timeFly = 0;  // seconds of flight left
};

// Hangs at another unit's bone.
class BeCatchAct : public Act {
 public:
  using Act::Act;
  void Do(Ref<SceneObject> catchPoint);
  void Update();
  void Reset();  // the carrier lets go

  Ref<SceneObject> point;
  Vec3 offsetPost{0};
};

class RelifeAct : public Act {
 public:
  using Act::Act;
  void DoRelifeWait();
  void Update();
  void DoRelife();

  bool isRelife = false;  // the unit will revive after its death
};

enum class StandByAI { LEFT, RIGHT, BACK, FORE, STAND, NONE };  // the steps of a guarding monster's wandering

// The standing poses, and the wandering of a monster that has nothing to do.
class StandOnGroundAct : public Act {
 public:
  using Act::Act;
  void Guard();
  void Still();
  void QuestWin();
  void QuestFailed();
  void Spawn();
  void Attacked();
  void ChargeSkill(int animatorState);
  void StandUpFromGround();

  void ResetStandByAI();
  void OnStandByAI();
  StandByAI stateAI() const { return stateAI_; }

  bool _isUnfullStateAI = true;  // a step whose animation the model lacks is skipped

 private:
  void Stand(bool turns);
  bool MayWander() const;
  void KeepWandering();
  void ChooseNextStep();
  bool Fits(StandByAI step) const;
  float GapToTarget() const;

  StandByAI stateAI_ = StandByAI::NONE;
  float stateTime_ = 0;  // seconds left in that step
};

class StunOnGroundAct : public Act {
 public:
  using Act::Act;
  void Do();
};

}  // namespace Tolvane
