// Values that hold for the whole process and may change while it runs: debug switches and how battle units move.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane::Mirel {

// Metres, seconds and degrees.
struct GlobalVariable {
  static GlobalVariable& Instance() { return engine::Services::Get<GlobalVariable>(); }

  bool showTagLog = false;
  bool showAnalysisRoleInfoChangeLog = false;
  std::string token;
  std::vector<std::string> servantIdStrArray;
  std::vector<int> servantIdIntArray;
  float CPDmg = 0;
  float CMDmg = 1;
  float HRLM = 0;
  float SPHRLM = 0;
  float DSPHR = 1;
  float CRLM = 0;
  float ReachRange4PurePos = 0.01f;
  float _unit_speed = 0;
  float _unit_slowdownDistance = 0.6f;
  float _unit_visableScreenRadius = 9;
  float _unit_repathRate = 0.25f;
  float _unit_pickNextWaypointDist = 2;
  float _unit_turningSpeed = 12;
  float _hero_speed = 4;
  float _hero_reachedRange = 0.51f;
  float _hero_speedRun = 6;
  float _hero_rotateSpeedWhenDash = 15;
  float _hero_dashSpeedLimit = 40;
  float _hero_dashRotateSpeedLimit = 10;
  float _hero_dashMinDist = 3.5f;
  float _hero_dashMaxDist = 5.25f;
  float _hero_maxDashAngle = 45;
  float _mon_meleeSafeZoneAbsDist = 6;
  float _mon_rngSafeZoneAbsDist = 8;
  float _mon_forwardLook = 6;
  float _mon_endReachedDistance = 0.2f;
  float _mon_reachedRangeTarget = 0.75f;
  float _mon_mass = 1;
  float _mon_resistance = 5;
  float _mon_speedRun = 5;
  float _mon_rotateSpeedWhenDash = 5;
  float _mon_dashTime = 0.12f;
  float _mon_dashTargetRange = 0.4f;
  float _mon_dashTargetMinRange = 0.05f;
  float _mon_dashSpeedLimit = 30;
  float _mon_dashRotateSpeedLimit = 5;
  float _mon_speedLeft = 1;
  float _mon_speedRight = 1;
  float _mon_speedForward = 1;
  float _mon_speedBackward = 1;
  float _mon_leftRate = 0.2f;
  float _mon_rightRate = 0.2f;
  float _mon_provocationRate = 0.1f;
  float _mon_provocationRateWhileTarget = 0.2f;
  float _mon_runDelayTime = 1.5f;
  float _mon_walkDelayBase = 0.2f;
  float _mon_walkDelayFloat = 0.5f;
  float _mon_actionDelayBase = 0.5f;
  float _mon_actionDelayFloat = 2;
  float _mon_leftSteps = 2;
  float _mon_rightSteps = 2;
  float _mon_backSteps = 1;
  float _mon_forwardSteps = 1;
  float _mon_skillRange = 4.5f;
  float _mon_dashRange = 4.5f;
  float _mon_runTargetRange = 4;
  float _mon_standAttackRange = 1.5f;
  float _mon_defaultRange4RngAtk = 7;
  float floor_height = 0;
};

}  // namespace Tolvane::Mirel
