// A servant as the hero uses it in battle: a weapon, its attacks, an active skill and the rates of its gauges.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "config/RowTypes.h"

namespace Tolvane {

// How a weapon's sharpness, a gauge from 0 to sharpMax, wears and recovers.
struct WeaponSharpInfoNew {
  int sharpMax = 0;
  int sharpRecovery = 0;      // per second while the weapon rests
  int sharpReduceSecond = 0;  // per second in hand
  int sharpReduceAttack = 0;
  int sharpReduceHit = 0;
  int sharpConsumeIn = 0;  // when the weapon is taken up
};

// The settings of the former gauge with a red, a yellow and a green band. No battle fills them.
struct WeaponSharpInfo {
  int gThreshold = 0, yThreshold = 0;
  int rRecovery = 0, gRecovery = 0, yRecovery = 0;
  int reduceSecond = 0, reduceAttack = 0, reduceHit = 0;
  int criticalLower = 0, criticalUpper = 0;
  int pitchingIn = 0;
};

struct ServantVO {
  static constexpr float kDefaultSpeedRate = 0.77f;
  static constexpr int kAlternateSkin = 2;

  // From the weapon's row; 0 or empty without one.
  int64_t weaponID() const;
  int weaponType() const;
  std::string weaponBuildDir() const;
  std::string builderPrefabURL() const;  // the template of the weapon's model

  int64_t cardID = 0;
  int64_t activeSkillId = 0;
  bool needReleaseTarget = false;  // the active skill needs a current target
  std::string icon, prefab;
  std::string unitNumStr;  // the part of prefab after its first "_"

  const TypeCsvServantWeapon* currWeapon = nullptr;
  int skin = 0;
  std::string controller;  // the animator controller that the hero plays with this weapon
  std::vector<int64_t> normalAttackArr;
  int64_t normalAttack1 = 0, normalAttack2 = 0;  // not filled by the server's messages
  int64_t dashAttack = 0;
  float normalSpeedRate = kDefaultSpeedRate;
  float weaponPATK = 0, weaponMATK = 0;
  float weaponAttackSpeed = 0;
  std::optional<WeaponSharpInfoNew> sharpInfo;

  // Servant power gained
  float ERT = 0;   // per second
  float ERKT = 0;  // per second on top of that, while energy regeneration is active
  float ERA = 0;   // per hit taken
  float ERI = 0;   // per percent of health lost
};

}  // namespace Tolvane
