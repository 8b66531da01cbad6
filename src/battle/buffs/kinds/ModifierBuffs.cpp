#include "battle/buffs/kinds/ModifierBuffs.h"

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/UnitAccess.h"

namespace Tolvane {

void BuffModifyDamage::OnStart() {
  BuffEntity::OnStart();
  PDmgMP = RateArgument(4);
  PDmgMV = LeveledArgument(5);
  MPDmgMV = LeveledArgument(7);
  MDmgMP = RateArgument(9);
  MDmgMV = LeveledArgument(10);
  MMDmgMV = LeveledArgument(12);
  CDmgMP = RateArgument(14);
  CDmgMV = LeveledArgument(15);
  MCDmgMV = LeveledArgument(17);
  typeTag = IntArgument(19);
  modifyType = IntArgument(20);
  attributeId = IntArgument(21);
  rate = RateArgument(22);
  damagetype = IntArgument(23);
}

float BuffModifyDamage::getattributeValue() const { return AttributeOf(entity, attributeId) * rate; }

void BuffModifySpecialDamage::OnStart() {
  BuffEntity::OnStart();
  absorbPersent = RateArgument(4);
  absorbValue = LeveledArgument(5);
}

void BuffModifyHeal::OnStart() {
  BuffEntity::OnStart();
  HealMP = RateArgument(4);
  HealMV = LeveledArgument(5);
  MHealMV = LeveledArgument(7);
  typeTag = IntArgument(9);
}

void BuffLifeSteal::OnStart() {
  BuffEntity::OnStart();
  physicP = RateArgument(4);
  physicV = LeveledArgument(5);
  magicP = RateArgument(7);
  magicV = LeveledArgument(8);
  allP = RateArgument(10);
  allV = LeveledArgument(11);
  typeTag = IntArgument(13);
}

void BuffDamageToHeal::OnStart() {
  BuffEntity::OnStart();
  rate = RateArgument(4) * Layers();
  typeTag = IntArgument(5);
}

void BuffCritHigh::OnStart() {
  BuffEntity::OnStart();
  rate = RateArgument(4);
}

void BuffCritStar::OnStart() {
  BuffEntity::OnStart();
  physicCritRate = RateArgument(4);
  magicCritRate = RateArgument(5);
}

void BuffDodge::OnStart() {
  BuffEntity::OnStart();
  rate = RateArgument(4);
}

void BuffDodgeStar::OnStart() {
  BuffEntity::OnStart();
  dodgeRate = RateArgument(4);
}

void BuffATDamage::OnStart() {
  BuffEntity::OnStart();
  type = IntArgument(4);
  confirmRate = RateArgument(5);
  confirmDamage = LeveledArgument(6);
  terms.SPPDmgP = RateArgument(8);
  terms.SPPAP = RateArgument(9);
  terms.SPPAV = LeveledArgument(10);
  terms.SPMDmgP = RateArgument(12);
  terms.SPMAP = RateArgument(13);
  terms.SPMAV = LeveledArgument(14);
  victimRule = {IntArgument(16), IntArgument(17), IntArgument(18), IntArgument(19), IntArgument(20), LongArgument(1)};
  rate = RateArgument(21);
  limit = RateArgument(22);
}

void BuffLifeLink::OnStart() {
  BuffEntity::OnStart();
  type = IntArgument(4);
  rate = RateArgument(5);
  critTimesOrigin = RateArgument(6);
  critTimesNotOrigin = RateArgument(7);
  BuffUtil::ShowBuffInfo(BuffProperty::BUFF_TEXT_LINKLIFE, *entity, source);
}

}  // namespace Tolvane
