// What a cast counts and measures for the "@" names of its script.
#pragma once

#include <map>
#include <string_view>

#include "battle/skills/script/NameSpace.h"

namespace Tolvane {

struct BasePack;
class Skill;

class SkillSystemProperty {
 public:
  struct Statistics {
    int hits = 0, misses = 0, crits = 0;
  };

  explicit SkillSystemProperty(const Skill& skill) : skill(skill) {}

  ScriptValue GetVariableValue(std::string_view val) const;  // by name, with its "@"; 0 for an unknown one

  void AddStatistics(int index, bool isHit, bool isMiss, bool isCrit);
  static void CalulatePackEffect(const BasePack* pack, SkillSystemProperty& prop);  // counts the pack's outcome, if any
  // Counts one unit of an effect list. The outcomes are not cleared between units: after the first hit of an effect
  // point, every further unit counts as hit.
  void Calulate();
  void CopyNewToOld();              // at each effect point
  void InvokeGetCurrentDistance();  // measures releaseTargetDistance

  const Skill& skill;

  int effectPointIndex = 0, performancePointIndex = 0;          // points fired so far
  int effectPointLoopIndex = 0, performancePointLoopIndex = 0;  // the repeat that is being scheduled, from 1

  float selfTargetDistance = 0;     // caster to release target
  float releaseTargetDistance = 0;  // effect target to release target
  float eventTargetDistance = 0;    // effect target to event target

  std::map<int, Statistics> dic;  // by effect point

  // Units of this effect point and of the previous one, and packs of this one.
  int hitCount = 0, dodgeCount = 0, critCount = 0;
  int lastHitCount = 0, lastDodgeCount = 0, lastCritCount = 0;
  int currentHitCount = 0, currentDodgeCount = 0, currentPhysicCritCount = 0, currentMagicCritCount = 0;
};

}  // namespace Tolvane
