#include "battle/skills/SkillSystemProperty.h"

#include <glm/geometric.hpp>

#include "battle/skills/Skill.h"
#include "battle/skills/packs/BasePack.h"
#include "battle/skills/script/SystemVariable.h"

namespace Tolvane {

ScriptValue SkillSystemProperty::GetVariableValue(std::string_view val) const {
  return SystemVariable(val).Read(*this);
}

void SkillSystemProperty::AddStatistics(int index, bool isHit, bool isMiss, bool isCrit) {
  Statistics& row = dic[index];
  row.hits += isHit;
  row.misses += isMiss;
  row.crits += isCrit;
}

void SkillSystemProperty::CalulatePackEffect(const BasePack* pack, SkillSystemProperty& prop) {
  if (!pack) return;
  prop.currentHitCount += pack->param.isHit;
  prop.currentDodgeCount += pack->param.isDodge;
  prop.currentPhysicCritCount += pack->param.isPhasicCrit;
  prop.currentMagicCritCount += pack->param.isMagicCrit;
}

void SkillSystemProperty::Calulate() {
  hitCount += currentHitCount > 0;
  dodgeCount += currentDodgeCount > 0;
  critCount += currentPhysicCritCount > 0 || currentMagicCritCount > 0;
}

void SkillSystemProperty::CopyNewToOld() {
  lastHitCount = std::exchange(hitCount, 0);
  lastDodgeCount = std::exchange(dodgeCount, 0);
  lastCritCount = std::exchange(critCount, 0);
  currentHitCount = currentDodgeCount = currentPhysicCritCount = currentMagicCritCount = 0;
}

void SkillSystemProperty::InvokeGetCurrentDistance() {
  Vec3 effect = skill.effectTarget.GetTargetFeetPosition();
  Vec3 release = skill.releaseTarget.GetTargetFeetPosition();
  bool isMissing = engine::Near(effect, Vec3(0)) || engine::Near(release, Vec3(0));
  releaseTargetDistance = isMissing ? 0 : glm::distance(effect, release);
}

}  // namespace Tolvane
