/*
 * Works out the attacker's side of a blow and offers the arithmetic for single buffs. `OnInit`
 * turns the tag into trigger flags and, if the attacker can be reached, lets its buffs change the
 * result, gathers its healing, counts the blow and raises the attack event. The two static
 * functions change a given result in place and need no pack.
 */
#include "battle/skills/packs/DamagePack.h"

#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/kinds/CountingBuffs.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/UnitAccess.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

// Each layer multiplies anew: 100 with a share of 0.1 and 2 layers becomes 121, and with a share
// of -0.5 it becomes 25.
float Compounded(float amount, float share, float layers) {
  return static_cast<float>(std::max(amount * std::pow(1.0 + share, layers), 0.0));
}

float Linear(float amount, float share, float flat, float bound, float layers) {
  const float changed = amount * (share * layers + 1) + flat * layers;
  // A positive bound limits the gain per layer. 100 with share 0.2, flat 5 and 2 layers would be
  // 150, but a bound of 10 stops it at 120.
  if (bound > 0) return std::min(changed, amount + bound * layers);
  // A negative bound limits the loss: share -0.2 and 2 layers would leave 60, but a bound of -10
  // keeps 80.
  if (bound < 0) return std::max({changed, amount + bound * layers, 0.0f});
  return std::max(changed, 0.0f);
}

}  // namespace

DamagePack::DamagePack(Ref<Entity> attacker, Ref<Entity> defencer, int damageTag, int typeTag)
    : BasePack(kKind), attacker(attacker), defencer(defencer), damageTag(damageTag), typeTag(typeTag) {}

std::shared_ptr<DamagePack> DamagePack::clone() const {
  // A separate object, so that scaling or retagging the copy leaves this blow unchanged.
  auto copy = std::make_shared<DamagePack>(*this);
  copy->level = 0;
  copy->showHit = false;
  return copy;
}

void DamagePack::OnInit() {
  isTriggerAttackCounter = damageTag & ConstantBit::ATTACK_COUNTER;
  isTriggerHitCounter = damageTag & ConstantBit::HIT_COUNTER;
  isTriggerDamageCounter = damageTag & ConstantBit::DAMAGE_COUNTER;
  isTriggerBackHit = damageTag & ConstantBit::BACK_HIT_COUNTER;
  // Without a reachable attacker the blow keeps its result as set and raises no attack event.
  if (Entity* striker = Reach(attacker)) DoAttack(*striker);
}

void DamagePack::DoAttack(Entity& striker) {
  // Kept from before the buffs, so that listeners can compare both values.
  const NumericResult origin = result;
  for (const auto& buff : striker.buffGroup->Of<BuffModifyDamage>(BuffGroup::GROUP_NAME_POSITIVE_DAMAGE_MODIFY))
    if (buff->IsValid(typeTag)) ModifyResultByBuff(result, *buff);
  // Must precede `CountOn` and the event, since it can add `OVER_DAMAGE_COUNTER` to the tag that
  // `EventValues` copies.
  GatherHealsFromBuffs(striker);
  BuffDamageTotal2::CountOn(striker, DamageCounter::TYPE_ATTACK_EVENT, /*isOwnBlow=*/true, EventValues(origin));

  // The count above also covers blows that do not ask for an attack event.
  if (!isTriggerAttackCounter) return;
  SendAttackEvent(striker, origin);
  PlayMonsterVoice(striker, "attack");
}

void DamagePack::GatherHealsFromBuffs(Entity& striker) {
  constexpr auto kGroup = BuffGroup::GROUP_NAME_POSITIVE_DAMAGE_EFFECT;
  for (const auto& buff : striker.buffGroup->Of<BuffLifeSteal>(kGroup)) {
    if (!buff->IsValid(typeTag)) continue;
    absorbPhysicP += buff->physicP;
    absorbPhysicV += buff->physicV;
    absorbMagicP += buff->magicP;
    absorbMagicV += buff->magicV;
    absorbAllP += buff->allP;
    absorbAllV += buff->allV;
  }
  // One positive sum among the six is enough to turn stealing on.
  isStealLife = std::max({absorbPhysicP, absorbPhysicV, absorbMagicP, absorbMagicV, absorbAllP, absorbAllV}) > 0;

  for (const auto& buff : striker.buffGroup->Of<BuffDamageToHeal>(kGroup))
    if (buff->IsValid(typeTag)) damagetohealRate += buff->rate;
  if (damagetohealRate > 0) damageTag |= OVER_DAMAGE_COUNTER;
}

void DamagePack::SendAttackEvent(Entity& striker, const NumericResult& origin) {
  AttackEvent event;
  event.source = attacker;
  event.target = defencer;
  event.isHit = param.isHit;
  event.isMiss = param.isDodge;
  event.isCrit = param.IsCrit();
  event.spellTypeTag = typeTag;
  event.valueParam = EventValues(origin);
  // If the striker has a master, the master's listeners hear the same event, with the striker
  // still as its source.
  RaiseWithMaster(striker, &Entity::attackDelegate, event);
}

EventValueParam DamagePack::EventValues(const NumericResult& origin) const {
  return {.physicDamage = result.physicBlood,
          .magicDamage = result.magicBlood,
          .solidDamage = result.nullBlood,
          .damageTag = damageTag,
          .physicDamageOrigin = origin.physicBlood,
          .magicDamageOrigin = origin.magicBlood,
          .solidDamageOrigin = origin.nullBlood};
}

NumericResult& DamagePack::ModifyResultByBuff(NumericResult& result, const BuffModifyDamage& buff) {
  const float layers = buff.Layers();
  const auto modify = [&](float& amount, float share, float flat, float bound) {
    // Compounding uses neither the flat amount nor the bound.
    amount = buff.modifyType != 0 ? Compounded(amount, share, layers) : Linear(amount, share, flat, bound, layers);
  };
  modify(result.physicBlood, buff.PDmgMP, buff.PDmgMV, buff.MPDmgMV);
  modify(result.magicBlood, buff.MDmgMP, buff.MDmgMV, buff.MMDmgMV);
  modify(result.nullBlood, buff.CDmgMP, buff.CDmgMV, buff.MCDmgMV);
  // Added last, so the shares and bounds above do not touch it.
  result.Add(buff.damagetype, buff.getattributeValue());
  // A share below -1 with a fractional number of layers makes `std::pow` return NaN, which
  // `std::max` in `Compounded` lets through.
  result.ZeroNonFinite();
  return result;
}

NumericResult& DamagePack::LimitResultByBuff(NumericResult& result, const BuffDamageLimit& buff) {
  const float maxHP = MaxHP(*buff.entity);
  // Each kind has its own cap: 1000 max HP, a share of 0.1 and a flat 50 let at most 150 through.
  // With share and flat both 0, nothing of that kind remains.
  result.physicBlood = std::min(result.physicBlood, maxHP * buff.PDmgMP + buff.PDmgMV);
  result.magicBlood = std::min(result.magicBlood, maxHP * buff.MDmgMP + buff.MDmgMV);
  result.nullBlood = std::min(result.nullBlood, maxHP * buff.CDmgMP + buff.CDmgMV);
  // A negative flat part can push a cap below 0, and the blow must not turn negative with it.
  result.ZeroNegative();
  return result;
}

std::string DamagePack::ToString() const {
  using engine::Text::Of;
  return fmt::format("damge: \nphysicBlood: {}\nmagicBlood: {}\nnullBlood: {}\n", Of(result.physicBlood),
                     Of(result.magicBlood), Of(result.nullBlood));
}

}  // namespace Tolvane
