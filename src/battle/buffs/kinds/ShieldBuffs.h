// The kinds that stand between a unit and a blow or a heal. The damage and heal processors find them in its groups.
#pragma once

#include "battle/buffs/BuffEntity.h"
#include "battle/skills/packs/NumericParam.h"

namespace Tolvane {

// Absorbs physical damage until its pools are spent. Stacking refills them.
class BuffDamageShield : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_DAMAGE_SHIELD;

  void Absorb(NumericResult& blow);  // a blow that breaks the shield passes whole
  void NotifyChanged();              // shows the pools on the unit's health bar

  float PhysicalAbsorb = 0;
  float MagicAbsorb = 0;  // only shown
  float AllAbsorb = 0;    // used when `PhysicalAbsorb` is spent

 private:
  void OnStart() override;
  void ResetAndOverlay() override;
  void GiveBack() override;
};

// The shields below choose amounts by a type: 1 is physical, 2 magical, and 3 both and true damage.
class ChoosingShield : public BuffEntity {
 public:
  static constexpr int TYPE_PHYSIC = 1, TYPE_MAGIC = 2, TYPE_CONFIRM = 3;
  int type = 0;

 protected:
  template <class Visit>
  void ForChosenAmounts(NumericResult& blow, Visit visit) const {
    if (type & TYPE_PHYSIC) visit(blow.physicBlood);
    if (type & TYPE_MAGIC) visit(blow.magicBlood);
    if ((type & TYPE_CONFIRM) == TYPE_CONFIRM) visit(blow.nullBlood);
  }
};

// Takes a share of each blow out of a pool that also drains by itself. It is interrupted when the pool is empty.
class BuffReduceAbsorbShield : public ChoosingShield {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_NAGETIVE_DAMAGE_SHILED;

  void Absorb(NumericResult& blow);
  void Update() override;

  float rate = 0;         // the share
  float absorbValue = 0;  // the pool
  float reduceValue = 0;  // the drain in 30 steps

 private:
  // The pool can be a share of an attribute of the unit or of the caster.
  struct AttributeShare {
    int index = 0;  // 0 is none
    float rate = 0;
    bool ofSource = false;
  };

  void OnStart() override;
  void ResetAndOverlay() override;
  void GiveBack() override;
  float ValueOf(const AttributeShare& share) const;

  AttributeShare first_, second_;
};

// Cancels a blow at the cost of one layer.
class BuffDamageResist : public ChoosingShield {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_DAMAGE_RESIST;
  void Absorb(NumericResult& blow);

 private:
  void OnStart() override;
};

// Caps each amount at a share (...MP) of the unit's maximum HP plus a flat value (...MV), fixed at the start.
class BuffDamageLimit : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_DAMAGE_LIMIT;
  float PDmgMP = 0, PDmgMV = 0;  // physical
  float MDmgMP = 0, MDmgMV = 0;  // magical
  float CDmgMP = 0, CDmgMV = 0;  // true

 private:
  void OnStart() override;
};

// Takes a fixed amount off every heal that its unit receives, and is not used up.
class BuffHealShield : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_HEAL_SHIELD;
  float healAbsorb = 0;

 private:
  void OnStart() override;
};

}  // namespace Tolvane
