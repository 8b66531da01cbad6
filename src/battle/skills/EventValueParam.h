// The numbers that a battle event carries to the triggers, buffs and casts that it sets off.
#pragma once

namespace Tolvane {

// The producer of an event fills in what applies; scripts read them as "@EVENT_ARGUMENT1" to "@EVENT_ARGUMENT14".
struct EventValueParam {
  float physicDamage = 0, magicDamage = 0, solidDamage = 0;  // as finally dealt
  float heal = 0;
  float overheal = 0;  // the part of the heal above the maximum hit points
  float overhealtype = 0;
  float weaponSharpChangeValue = 0;
  int weaponType = 0;
  int damageTag = 0;
  float physicDamageOrigin = 0, magicDamageOrigin = 0, solidDamageOrigin = 0;  // before buffs reduced them
  float buffAllOrigin = 0;                                                     // the total before buffs
  float buffPassedTime = 0;
  int buffLayer = 0;
};

}  // namespace Tolvane
