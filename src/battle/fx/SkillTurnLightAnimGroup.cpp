#include "battle/fx/SkillTurnLightAnimGroup.h"

#include "battle/fx/EffectBase.h"
#include "battle/skills/Skill.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {

std::unique_ptr<SkillTurnLightAnimGroup> SkillTurnLightAnimGroup::GetGroup(const Skill& skill) {
  if (skill.property.SpellType != SkillProperty::TYPE_COMMON) return nullptr;
  return std::make_unique<SkillTurnLightAnimGroup>(skill);
}

void SkillTurnLightAnimGroup::TurnOffAll() {
  if (effs_.empty()) return;
  if (Ref<HeroEntity> hero = HeroEntity::instance; hero && hero->anim_state != HeroEntity::ANIM_STATE_NULL)
    return hero->ChangeEffParent(skill_.weaponEffectPoolName);
  for (const Ref<EffectBase>& eff : effs_) {
    if (eff) eff->Owner()->SetActive(false);
  }
}

}  // namespace Tolvane
