// One number or mark that floats over a unit.
#pragma once

#include <string>

namespace Tolvane {

struct DamageInfo {
  Ref<SceneObject> target;    // the unit that it floats over; required
  Ref<SceneObject> player;    // the hero; required
  Ref<SceneObject> attacker;  // the number drifts away from it

  bool isDamage = false;  // false for heals and plain misses
  int64_t physicValue = 0, magicValue = 0, solidValue = 0;
  int64_t healValue = 0;
  bool isCombin = false;  // added to other numbers of the unit

  bool isHit = false;
  bool isAbsorb = false;
  bool isCritical = false;
  bool isImmue = false;
  bool isDodge = false;
  bool isBackhit = false;
  bool isSteal = false;

  // Texts in place of a number
  bool isResist = false;
  bool isStun = false;
  bool isSlience = false;
  bool isNomove = false;
  bool isLinklife = false;

  DamageInfo GetClone() const { return *this; }
  std::string ToString() const;
};

}  // namespace Tolvane
