// The kinds that change how blows and heals come out. They only hold numbers: the pack factory and the damage and heal
// processors find them in the unit's groups. Shares and rates are fractions.
#pragma once

#include "battle/buffs/BuffEntity.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/packs/NumericParam.h"
#include "battle/skills/targets/Target.h"

namespace Tolvane {

// A kind that applies only to packs whose type tag has all the bits of its own.
class TaggedBuff : public BuffEntity {
 public:
  bool IsValid(int packTypeTag) const { return CLRMath::BitContaines(packTypeTag, typeTag); }
  int typeTag = 0;
};

// Changes the damage that its unit deals (group 2) or takes (group 3).
class BuffModifyDamage : public TaggedBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MODIFY_DAMAGE;
  float getattributeValue() const;  // what is added to the amounts of `damagetype`

  // For each layer: a share, a flat amount, and a bound on the change (a floor if negative, a ceiling if positive)
  float PDmgMP = 0, PDmgMV = 0, MPDmgMV = 0;  // physical
  float MDmgMP = 0, MDmgMV = 0, MMDmgMV = 0;  // magical
  float CDmgMP = 0, CDmgMV = 0, MCDmgMV = 0;  // true
  int modifyType = 0;                         // not 0: the shares compound, and the other two are not used
  int attributeId = 0;
  float rate = 0;
  int damagetype = 0;

 private:
  void OnStart() override;
};

// Only critical hits hurt its unit; every other blow deals 1.
class BuffModifySpecialDamage : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MODIFY_SPECIAL_DAMAGE;
  float absorbPersent = 0;  // the factor on a critical hit
  float absorbValue = 0;    // true damage added to it

 private:
  void OnStart() override;
};

// Changes the heals that its unit receives; the three numbers work as those of `BuffModifyDamage`.
class BuffModifyHeal : public TaggedBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MODIFY_HEAL;
  float HealMP = 0, HealMV = 0, MHealMV = 0;

 private:
  void OnStart() override;
};

// Heals its unit by shares (...P) of the damage that it deals, and by flat amounts (...V).
class BuffLifeSteal : public TaggedBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_LIFE_STEAL;
  float physicP = 0, physicV = 0;
  float magicP = 0, magicV = 0;
  float allP = 0, allV = 0;

 private:
  void OnStart() override;
};

// Heals its unit by a share of its overkill.
class BuffDamageToHeal : public TaggedBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_DAMAGE_HEAL;
  float rate = 0;  // for the layers that it started with

 private:
  void OnStart() override;
};

// Replaces the physical crit rate of the hero's common attacks.
class BuffCritHigh : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_CRIT_TIMES;
  float rate = 0;

 private:
  void OnStart() override;
};

// Its layers buy a sure critical hit as soon as there are enough of them.
class BuffCritStar : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_CRIT_STAR;
  float physicCritRate = 0, magicCritRate = 0;  // what one layer is worth

 private:
  void OnStart() override;
};

// A further chance to dodge a blow that has hit.
class BuffDodge : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_DODGE;
  float rate = 0;

 private:
  void OnStart() override;
};

// Its layers buy a sure dodge of a common attack as soon as there are enough of them.
class BuffDodgeStar : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_DODGE_STAR;
  float dodgeRate = 0;  // what one layer is worth

 private:
  void OnStart() override;
};

// A counter-attack.
class BuffATDamage : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_ATDAMAGE;
  static constexpr int TYPE_PHYSIC = 1, TYPE_MAGIC = 2, TYPE_CONFIRM = 3;

  int type = 0;    // of the answer's damage
  float rate = 0;  // the chance of an answer
  ReleaseTargetParam victimRule;

  // The answer is the sum of a share of the blow taken, a flat amount, and the formula's damage for these terms.
  float confirmRate = 0, confirmDamage = 0;
  NumericParam terms;
  float limit = 0;  // a cap, as a share of the victim's maximum HP; 0 is none

 private:
  void OnStart() override;
};

// Units that carry a link of the same id share the blows that one of them takes.
class BuffLifeLink : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_BUFF_LIFE_LINK;
  static constexpr int TYPE_DAMAGE_AVERAGE = 1;   // the blow, raised by `rate`, is divided among them
  static constexpr int TYPE_DAMAGE_THE_SAME = 2;  // each takes all of it, raised by one of the two `critTimes`

  int type = 0;
  float rate = 0;
  float critTimesOrigin = 0;     // for the unit that was struck
  float critTimesNotOrigin = 0;  // for the others

 private:
  void OnStart() override;
};

}  // namespace Tolvane
