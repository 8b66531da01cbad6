#include "battle/units/ParamsInitializer.h"

#include "battle/units/hero/HeroActionMngr.h"
#include "core/GlobalVariable.h"

namespace Tolvane {

using Mirel::GlobalVariable;

void ParamsInitializer::InitCommonUnitMoverParams(ActionMngr& mover) {
  const GlobalVariable& tuning = GlobalVariable::Instance();
  mover.speed = tuning._unit_speed;
  mover.slowdownDistance = tuning._unit_slowdownDistance;
  mover.repathRate = tuning._unit_repathRate;
  mover.pickNextWaypointDist = tuning._unit_pickNextWaypointDist;
  mover.turningSpeed = tuning._unit_turningSpeed;
}

void ParamsInitializer::InitHeroMoverParmas(HeroActionMngr& mover) {
  const GlobalVariable& tuning = GlobalVariable::Instance();
  InitCommonUnitMoverParams(mover);
  mover.speed = mover.moveAct.speedRun = tuning._hero_speedRun;
  mover.dashMinDist = tuning._hero_dashMinDist;
  mover.dashMaxDist = tuning._hero_dashMaxDist;
}

void ParamsInitializer::InitMonsterMoverParmas(ActionMngr& mover) {
  InitCommonUnitMoverParams(mover);
  mover.speed = mover.moveAct.speedRun = GlobalVariable::Instance()._mon_speedRun;
}

}  // namespace Tolvane
