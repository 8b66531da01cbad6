// What a unit is doing (its one logic state) and which out-of-control conditions lie on it.
#pragma once

#include <vector>

namespace Tolvane {
class CharacterBase;
}

namespace Tolvane::Mirel::Battle::Unit {

// The thousands are the state's main number, the hundreds its sub number.
enum class CLState {
  // Life cycle: the unit ignores commands.
  Spawn = 1000,
  Appear_Servant = 1001,
  Leave_Servant = 1002,
  FightOver_Monster = 1003,
  QuestFailed_Player = 1004,
  RelifeWait = 1005,
  Relife = 1006,
  QuestWin_Player = 1007,
  NotInBattle = 1099,
  // Forced on the unit.
  Forced2Air = 2000,
  Forced2Ground = 2001,
  Forced2Stun = 2002,
  DeadOnGround = 2100,
  DeadInAir = 2101,
  BeCatch = 2200,
  PostPull = 2300,
  // Casting.
  CastingSkill = 3000,
  CastingCharge = 3001,
  CastingWeaponAtk = 3002,
  CastingSpecialSpell = 3003,
  CastingDashATk = 3004,
  CastingRushForward = 3005,
  CastingDashATkAfter = 3006,
  AdjustingPosDir = 3007,
  // Busy otherwise.
  DrawWeapon_Hero = 3100,
  Wait4SpawnFinish = 3101,
  RunToDir_Hero = 3103,
  // Moving freely.
  Run2Target = 4000,
  RandomMove = 4001,
  // Standing by.
  StandByAndGuard = 5000,
  Attacked = 5001,
  StandStill = 5002,
  StandByAndEmptyAtk = 5004,
};

// Counts the conditions that buffs and shifts lay on a unit, and starts and ends the unit's reactions to them.
class UnitStateControllerOOC {
 public:
  enum class CLStateOOC { stun = 1, imprisoned, silence, stoptime, modfinypost };

  explicit UnitStateControllerOOC(CharacterBase& unit);

  bool isOOC() const { return !conditions_.empty(); }
  const std::vector<CLStateOOC>& stateOOC() const { return conditions_; }  // one entry for each addition
  bool isHasOOC(CLStateOOC condition) const { return isOOC() && getCount(condition) > 0; }
  int getCount(CLStateOOC condition) const;
  bool isCanAdd(CLStateOOC) const { return true; }

  bool addState(CLStateOOC condition);
  void subState(CLStateOOC condition);

  void animDone();                     // starts the reaction to the conditions in force
  void animDoneEnd(CLStateOOC ended);  // ends the reaction, unless another condition keeps the unit down
  void CatchUp();                      // when the unit's time runs on: starts or ends what had to wait for it

 private:
  bool isCallAnimDone(CLStateOOC added) const;
  bool CanReact() const;

  CharacterBase& unit_;
  std::vector<CLStateOOC> conditions_;
};

using CLStateOOC = UnitStateControllerOOC::CLStateOOC;

class CharacterStateManager {
 public:
  static constexpr int StateMainNum_Base = 1000;
  static constexpr int StateSubNum_Base = 100;
  // Main numbers.
  static constexpr int SkipAction_Flag = 1;
  static constexpr int OOCAction_Flag = 2;
  static constexpr int FreeMoveAction_Flag = 4;
  static constexpr int StandByAction_Flag = 5;
  // Sub numbers.
  static constexpr int Dead_Flag = 21;
  static constexpr int Attacking_Flag = 30;

  explicit CharacterStateManager(CharacterBase& unit) : stateMngrOOC(unit) {}

  void SetCurrLogicState(CLState state);
  CLState GetCurrLogicState() const { return state_; }
  void ResetDefaultState4Player() { SetCurrLogicState(CLState::NotInBattle); }
  template <class... States>
  bool Is(States... anyOf) const {
    return ((state_ == anyOf) || ...);
  }

  // While the slot is open the unit may choose its next action, although its state still says that it is casting.
  // Entering any state that is not a casting state closes it.
  void OpenCallBackEventTimeSlot() { isSlotOpen_ = true; }
  void CloseCallBackEventTimeSlot() { isSlotOpen_ = false; }

  void SetPauseState(bool paused) { isPaused_ = paused; }
  bool IsPaused() const { return isPaused_; }

  bool IsDead() const { return SubNum() == Dead_Flag; }
  bool IsRelife() const { return Is(CLState::RelifeWait, CLState::Relife); }
  bool IsFlying() const { return Is(CLState::Forced2Air, CLState::Forced2Ground, CLState::DeadInAir); }
  bool IsPostPull() const { return Is(CLState::PostPull); }
  bool IsBeCatch() const { return Is(CLState::BeCatch); }
  bool IsOffGround() const { return Is(CLState::Forced2Air, CLState::DeadInAir, CLState::BeCatch); }
  bool IsStuned() const;  // also while flying, carried, pulled or frozen in time
  bool IsInOOC() const;   // out of control

  bool IsStopTime() const { return stateMngrOOC.isHasOOC(CLStateOOC::stoptime); }
  bool IsModfinyPost() const { return stateMngrOOC.isHasOOC(CLStateOOC::modfinypost); }
  bool IsSilenced() const { return stateMngrOOC.isHasOOC(CLStateOOC::silence); }
  bool IsImprisoned() const { return stateMngrOOC.isHasOOC(CLStateOOC::imprisoned); }
  int GetStunedCounter() const { return stateMngrOOC.getCount(CLStateOOC::stun); }

  bool isSkipped() const { return MainNum() == SkipAction_Flag; }
  bool IsInIgnoreOtherAction() const { return isPaused_ || isSkipped(); }
  bool IsActing() const { return MainNum() != StandByAction_Flag; }
  bool IsInMove() const;
  bool IsInFreeMove() const { return MainNum() == FreeMoveAction_Flag; }
  bool IsAllow2TakeAnyActionNow() const { return isSlotOpen_ || !IsActing() || IsInFreeMove(); }
  bool IsInFreeTime() const { return IsAllow2TakeAnyActionNow(); }
  bool IsAllow2TakePlayerCMDNow() const { return Is(CLState::AdjustingPosDir) || IsAllow2TakeAnyActionNow(); }
  bool IsInSkillTime() const { return SubNum() == Attacking_Flag; }
  bool IsInSkillTimeWithOutMoveing() const;
  bool IsForbidSwapWeapon() const;

  UnitStateControllerOOC stateMngrOOC;

 private:
  int MainNum() const { return static_cast<int>(state_) / StateMainNum_Base; }
  int SubNum() const { return static_cast<int>(state_) / StateSubNum_Base; }

  CLState state_ = CLState::NotInBattle;
  bool isPaused_ = false;
  bool isSlotOpen_ = false;
};

}  // namespace Tolvane::Mirel::Battle::Unit

namespace Tolvane {

using Mirel::Battle::Unit::CharacterStateManager;
using Mirel::Battle::Unit::CLState;
using Mirel::Battle::Unit::CLStateOOC;

}  // namespace Tolvane
