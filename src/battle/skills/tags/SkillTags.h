// The families of tags that skill scripts have beyond the generic ones, and what they share.
#pragma once

#include "battle/skills/targets/Target.h"

namespace Tolvane {

class ScriptValue;
class Skill;
class TagTable;
struct ScriptRun;

void AddTargetTags(TagTable& tags);        // choose what a cast acts on
void AddPackTags(TagTable& tags);          // damage, heals, buffs, dispels, shifts, taunts
void AddSpawnTags(TagTable& tags);         // summons and agents
void AddEffectTags(TagTable& tags);        // visual effects
void AddPresentationTags(TagTable& tags);  // actions, sounds, the camera, placing units
void AddUnitTags(TagTable& tags);          // read and change units
void AddFlowTags(TagTable& tags);          // start, end and steer casts

// Values of "TargetType". Every tag knows the first three; only some know the others.
struct UnitCode {
  static constexpr int kCaster = 1, kReleaseTarget = 2, kEffectTarget = 3;
  static constexpr int kSummons = 4;  // the caster's
  static constexpr int kCurrent = 5;  // the unit that an "EffectList" is at
  static constexpr int kListed = 99;  // the units in a variable

  // These leave out units that are gone, and return a list of their own: a tag's action may change the cast's targets.
  static EntityList Targets(const Skill& skill, int code);                           // for the first three codes
  static EntityList Units(const ScriptRun& run, int code, const ScriptValue& list);  // for all of them
};

// Scripts give lengths in hundredths of a metre, rates in ten-thousandths and times in milliseconds.
inline constexpr float kScriptUnitsPerMetre = 100, kScriptUnitsPerRate = 10000, kScriptUnitsPerSecond = 1000;

}  // namespace Tolvane
