// Whether the player may do something with a level, or why not.
#pragma once

namespace Tolvane::Mirel::Playmode {

enum class ActionResult {
  succ,
  succButNeedMoreCheck,  // as far as this check goes
  playmodeStateCondFail,
  notSweepLevel,
  notCleraInstance,
  staminaCondFail,
  enterLimitEqualZero,
  enterLimitCountNotEnough,
  heroHpEquals0,
  battleCountFail,
  EliteResetCountFail,
  notAllowSweep,
  notSatisfyCondition,
  notMultiSweepEliteInstanceFail,
  starCondFail,
  svSelectCondFail,
  wpSelectCondFail,
  undefinedException,
  actvitiyRule3BossStageNeedToWin,
  actvitiyRule1NoLeveLPass,
  actvitiyRule4NoProfit,
  actvitiyRule4FloorCannotOverMaxFloor,
  ApAccelerateSweep2Tickets,
  ApAccelerateSweep1Tickets,
  ApAccelerateSNoTickets
};

}  // namespace Tolvane::Mirel::Playmode
