#include "battle/units/CharacterStateManager.h"

#include <algorithm>

#include "battle/units/CharacterBase.h"
#include "battle/units/MngrData.h"

namespace Tolvane::Mirel::Battle::Unit {

using enum CLState;
using enum CLStateOOC;

// --- The logic state

void CharacterStateManager::SetCurrLogicState(CLState state) {
  state_ = state;
  if (!IsInSkillTime()) CloseCallBackEventTimeSlot();
}

bool CharacterStateManager::IsStuned() const {
  return stateMngrOOC.isHasOOC(stun) || IsFlying() || IsBeCatch() || IsPostPull() || IsStopTime() || IsModfinyPost();
}

bool CharacterStateManager::IsInOOC() const {
  return (!isSlotOpen_ && MainNum() == OOCAction_Flag) || stateMngrOOC.isHasOOC(stun) || IsModfinyPost();
}

bool CharacterStateManager::IsInMove() const { return Is(Run2Target, RandomMove, AdjustingPosDir, RunToDir_Hero); }

bool CharacterStateManager::IsInSkillTimeWithOutMoveing() const {
  return IsInSkillTime() && !Is(CastingDashATk, AdjustingPosDir);
}

bool CharacterStateManager::IsForbidSwapWeapon() const { return IsInOOC() || Is(CastingDashATk, CastingRushForward); }

// --- Out-of-control conditions

UnitStateControllerOOC::UnitStateControllerOOC(CharacterBase& unit) : unit_(unit) {}

int UnitStateControllerOOC::getCount(CLStateOOC condition) const {
  return static_cast<int>(std::ranges::count(conditions_, condition));
}

bool UnitStateControllerOOC::addState(CLStateOOC condition) {
  const bool startsReaction = isCallAnimDone(condition);
  conditions_.push_back(condition);
  if (startsReaction) animDone();
  return true;
}

void UnitStateControllerOOC::subState(CLStateOOC condition) {
  const auto first = std::ranges::find(conditions_, condition);
  if (first != conditions_.end()) conditions_.erase(first);
  animDoneEnd(condition);
}

// A new condition shows unless one that outranks it is in force: time stop, then stun, then a modified posture.
bool UnitStateControllerOOC::isCallAnimDone(CLStateOOC added) const {
  if (!isOOC()) return true;
  if (isHasOOC(added) || unit_.speeds().speedPause() || isHasOOC(stoptime)) return false;
  if (added == stoptime) return true;
  if (isHasOOC(stun)) return false;
  return added == stun || !isHasOOC(modfinypost);
}

bool UnitStateControllerOOC::CanReact() const {
  return !unit_.isDead() && !unit_.stateMngr.Is(Forced2Air, Forced2Ground, BeCatch) && !unit_.speeds().speedPause();
}

void UnitStateControllerOOC::animDone() {
  if (!CanReact()) return;
  if (isHasOOC(stoptime)) return unit_.ExecStopTime();
  if (isHasOOC(stun))
    unit_.ExecStuned();
  else if (isHasOOC(imprisoned))
    unit_.SafeCallImprisoned();
  if (isHasOOC(modfinypost)) unit_.ExecModifyPost();
}

void UnitStateControllerOOC::animDoneEnd(CLStateOOC ended) {
  if (!CanReact() || isHasOOC(modfinypost) || isHasOOC(stoptime)) return;
  if (isHasOOC(stun)) return animDone();
  if (ended == stun) unit_.SafeExecStunEnd();
  if (ended == stoptime) unit_.ExecStopTimeEnd();
  if (ended == modfinypost) unit_.ExecModifyPostEnd();
}

void UnitStateControllerOOC::CatchUp() {
  if (unit_.stateMngr.Is(Forced2Stun, PostPull)) return animDoneEnd(stun);
  animDone();
}

}  // namespace Tolvane::Mirel::Battle::Unit
