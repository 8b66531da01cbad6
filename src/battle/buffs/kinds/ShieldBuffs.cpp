#include "battle/buffs/kinds/ShieldBuffs.h"

#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/skills/UnitAccess.h"

namespace Tolvane {

void BuffDamageShield::OnStart() {
  BuffEntity::OnStart();
  ResetAndOverlay();
}

void BuffDamageShield::ResetAndOverlay() {
  PhysicalAbsorb = LeveledArgument(4);
  MagicAbsorb = LeveledArgument(6);
  AllAbsorb = LeveledArgument(8);
}

void BuffDamageShield::Absorb(NumericResult& blow) {
  float& amount = blow.physicBlood;
  if (amount <= 0) return;
  if (amount <= PhysicalAbsorb) {
    PhysicalAbsorb -= std::exchange(amount, 0);
    return;
  }
  const float left = PhysicalAbsorb + AllAbsorb - amount;
  PhysicalAbsorb = 0;
  AllAbsorb = std::max(left, 0.0f);
  if (left >= 0) amount = 0;
}

void BuffDamageShield::NotifyChanged() {
  if (!isDestroy) entity->PushOrModifyShieldBuff(this, PhysicalAbsorb + MagicAbsorb + AllAbsorb);
}

void BuffDamageShield::GiveBack() { entity->PopShieldBuff(this); }

void BuffReduceAbsorbShield::OnStart() {
  BuffEntity::OnStart();
  const auto readShare = [this](int first) {
    return AttributeShare{IntArgument(first), RateArgument(first + 1), IntArgument(first + 2) == 1};
  };
  type = IntArgument(4);
  rate = RateArgument(5);
  absorbValue = LeveledArgument(6);
  reduceValue = LeveledArgument(8);
  first_ = readShare(10);
  second_ = readShare(13);
  if (first_.index != 0) absorbValue = ValueOf(first_) * Layers();
  if (second_.index != 0) absorbValue = ValueOf(second_) * Layers();
  entity->PushOrModifyShieldBuff(this, absorbValue);
}

// Unlike at the start, the two shares add up and the layers do not count.
void BuffReduceAbsorbShield::ResetAndOverlay() {
  absorbValue = first_.index != 0 ? ValueOf(first_) : LeveledArgument(6);
  absorbValue += ValueOf(second_);
}

float BuffReduceAbsorbShield::ValueOf(const AttributeShare& share) const {
  if (share.ofSource && !Reach(source) && rootSourceVO)
    return rootSourceVO->buffSourceVO.GetValue(share.index) * share.rate;
  return AttributeOf(share.ofSource ? source : entity, share.index) * share.rate;
}

void BuffReduceAbsorbShield::Absorb(NumericResult& blow) {
  ForChosenAmounts(blow, [this](float& amount) {
    if (absorbValue <= 0) return;
    absorbValue -= amount * rate;
    amount *= 1 - rate;
  });
}

// It also drains while it is paused.
void BuffReduceAbsorbShield::Update() {
  constexpr float kStepsPerDrain = 30;
  BuffEntity::Update();
  if (isDestroy) return;
  absorbValue -= reduceValue / kStepsPerDrain;
  if (absorbValue > 0) return entity->PushOrModifyShieldBuff(this, absorbValue);
  entity->PopShieldBuff(this);
  OnInterupt();
}

void BuffReduceAbsorbShield::GiveBack() {
  absorbValue = 0;
  entity->PopShieldBuff(this);
}

void BuffDamageResist::OnStart() {
  BuffEntity::OnStart();
  type = IntArgument(4);
}

void BuffDamageResist::Absorb(NumericResult& blow) {
  if (isDestroy) return;
  bool wasUsed = false;
  ForChosenAmounts(blow, [&wasUsed](float& amount) { wasUsed |= std::exchange(amount, 0) > 0; });
  if (wasUsed) SubLayer(1);
}

// Each number has an argument for the first layer and, nine further on, one for every further layer.
void BuffDamageLimit::OnStart() {
  BuffEntity::OnStart();
  constexpr int kToPerLayer = 9;
  const float furtherLayers = Layers() - 1;
  const auto flat = [&](int first) {
    return LeveledArgument(first) + LeveledArgument(first + kToPerLayer) * furtherLayers;
  };
  const auto share = [&](int first, int firstBound) {
    float value = RateArgument(first) + RateArgument(first + kToPerLayer) * furtherLayers;
    if (const float least = RateArgument(firstBound); least != 0) value = std::max(value, least);
    if (const float most = RateArgument(firstBound + 1); most != 0) value = std::min(value, most);
    return value;
  };
  PDmgMP = share(4, 22);
  PDmgMV = flat(5);
  MDmgMP = share(7, 24);
  MDmgMV = flat(8) + 1;  // the tables are tuned to these two extra points
  CDmgMP = share(10, 26);
  CDmgMV = flat(11) + 1;
}

void BuffHealShield::OnStart() {
  BuffEntity::OnStart();
  healAbsorb = LeveledArgument(4);
}

}  // namespace Tolvane
