#include "battle/skills/SkillProperty.h"

#include "battle/skills/CLRMath.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/Logger.h"
#include "battle/units/Entity.h"

namespace Tolvane {

bool SkillProperty::CanReleaseValid(const Entity& entity) const {
  auto forbids = [&](bool state, int permission) {
    return state && !CLRMath::BitContaines(SpellCanCastType, permission);
  };
  bool stunned = entity.stateMngr.IsStuned();
  bool silenced = entity.stateMngr.IsSilenced();
  bool imprisoned = entity.stateMngr.IsImprisoned();
  bool refused = forbids(stunned, ConstantBit::CAN_CAST_STUN) || forbids(silenced, ConstantBit::CAN_CAST_SILENT) ||
                 forbids(imprisoned, ConstantBit::CAN_CAST_ROOT);
  if (refused) {
    Logger::Warn(Logger::kSkill, this, "[Skill: OnDeterminPoint_Check]", SpellCanCastType, stunned, silenced,
                 imprisoned);
  }
  return !refused;
}

int64_t SkillProperty::GetLinkSpell() const {
  auto first = std::ranges::find_if(linkSkill, [](int64_t link) { return link != 0; });
  return first == linkSkill.end() ? 0 : *first;
}

int64_t SkillProperty::GetLinkSpell(int i) const { return i >= 0 && i < std::ssize(linkSkill) ? linkSkill[i] : 0; }

SkillProperty SkillProperty::Clone() const {
  return {
      .isCanPush = isCanPush,
      .SpellType = SpellType,
      .SpellCanCastType = SpellCanCastType,
      .targetTypeNominal = targetTypeNominal,
      .targetArg1 = targetArg1,
      .targetArg2 = targetArg2,
      .targetArg3 = targetArg3,
      .targetArg4 = targetArg4,
      .targetType = targetType,
      .distanceType = distanceType,
      .distanceMax = distanceMax,
      .specialAnimation = specialAnimation,
      .chargeTime = chargeTime,
      .chargeStart = chargeStart,
      .chargeCanTrun = chargeCanTrun,
      .chargeInteruptSelf = chargeInteruptSelf,
      .chargeInteruptTarget = chargeInteruptTarget,
      .chargeRangeCenterType = chargeRangeCenterType,
      .chargeRangeType = chargeRangeType,
      .chargeRangeArg1 = chargeRangeArg1,
      .chargeRangeArg2 = chargeRangeArg2,
      .chargeRangeArg3 = chargeRangeArg3,
      .chargeRangeArg4 = chargeRangeArg4,
      .channelTime = channelTime,
      .channelStart = channelStart,
      .channelEnd = channelEnd,
      .chennelCanTrun = chennelCanTrun,
      .channelInteruptSelf = channelInteruptSelf,
      .channelInteruptTarget = channelInteruptTarget,
  };
}

}  // namespace Tolvane
