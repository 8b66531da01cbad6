// The steps of `DamagePackProcessor` that answer a blow with new packs: life links, heals and counter-attacks.
#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/fx/EffectCreater.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/DamagePackProcessor.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/skills/targets/Target.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/SelectorUtil.h"

namespace Tolvane {
namespace {

constexpr float kBackHitEffectSpread = 90;  // degrees to either side

// All links of one type on a unit, taken together.
struct Link {
  EntityList units;  // each of them once for every link that it shares with the struck unit
  float rate = 0, critTimesOrigin = 0, critTimesNotOrigin = 0;
};

// Takes the buffs by value, because it strikes out those of other types while the caller uses the
// same list for both types. If the struck unit has links A and B and another unit has only A,
// `units` holds the struck unit twice and the other once, so an average is split into three.
Link GatherLink(Entity& struck, std::vector<std::shared_ptr<BuffLifeLink>> buffs, int type) {
  std::erase_if(buffs, [type](const auto& buff) { return buff->type != type; });
  Link link;
  if (buffs.empty()) return link;
  for (const auto& buff : buffs) {
    link.rate += buff->rate;
    link.critTimesOrigin += buff->critTimesOrigin;
    link.critTimesNotOrigin += buff->critTimesNotOrigin;
  }
  // The struck unit always belongs, even if its link arrived with this very blow and is not yet among its buffs.
  EntityList candidates = EntityPool::GetInstance().GetAllEntities();
  if (std::ranges::find(candidates, Ref(&struck)) == candidates.end()) candidates.push_back(&struck);
  for (const Ref<Entity>& unit : candidates)
    for (const auto& buff : buffs)
      if (unit == &struck || (unit && unit->ContainsBuff(buff->ID()))) link.units.push_back(unit);
  return link;
}

// A unit that was not struck itself feels no hit and cannot strike back.
void LifeLinkBuffDamageTag(DamagePack& share) {
  // The clone carries both the tag and the flags that `OnInit` derived from it, and `OnInit` does
  // not run again for a share. Clearing the bits alone would leave the flags set.
  share.damageTag &= ~(ConstantBit::HIT_COUNTER | ConstantBit::BACK_HIT_COUNTER);
  share.isTriggerHitCounter = false;
  share.isTriggerBackHit = false;
}

std::shared_ptr<DamagePack> ShareOf(const DamagePack& pack, Ref<Entity> unit, float factor) {
  std::shared_ptr<DamagePack> share = pack.clone();
  share->defencer = unit;
  share->result.Scale(factor);
  // `CheckLifeLinkBuffs` returns at once for a pack with this bit. Without it, linked units would
  // keep passing shares of the same blow among themselves.
  share->damageTag |= DamagePack::STEAL_LIFE_LINK;
  if (unit != pack.defencer) LifeLinkBuffDamageTag(*share);
  return share;
}

void HealAttacker(Entity& struck, const Entity& attacker, Entity* healed, float amount, bool isSteal) {
  PackUtil::CreateHealPack(&struck, healed, {},
                           {.packLevel = attacker.GetLevel(), .specialValue = amount, .issteal = isSteal});
}

void ShowBackHit(const BuffATDamage& buff, Entity& target) {
  const float angle = CLRMath::UniformRandomValue(-kBackHitEffectSpread, kBackHitEffectSpread);
  const Ref<EffectBase> effect = EffectCreater::CreateAtTargetEntity(std::string(buff.property->script.Text()), &target,
                                                                     {target.effectMaster.get()});
  if (!effect) return;
  effect->SetAlwaysLookAt(Utils::RotateVectorByY(buff.entity->feetPosition() - target.feetPosition(), angle));
}

}  // namespace

void DamagePackProcessor::Send(std::shared_ptr<DamagePack> pack) {
  if (pack->defencer == &entity) return CachePack(std::move(pack));
  // The pack is not moved here, since the same call also reads `defencer` through it.
  PackUtil::ThrowToTarget(pack->defencer, pack);
}

// Returns true when shares have taken the place of the blow, and false when the blow is still to
// be resolved as it is.
bool DamagePackProcessor::CheckLifeLinkBuffs(const DamagePack& pack) {
  if (pack.damageTag & DamagePack::STEAL_LIFE_LINK) return false;
  const auto buffs = entity.buffGroup->Of<BuffLifeLink>(BuffGroup::GROUP_LIFE_LINK);
  const Link same = GatherLink(entity, buffs, BuffLifeLink::TYPE_DAMAGE_THE_SAME);
  const Link average = GatherLink(entity, buffs, BuffLifeLink::TYPE_DAMAGE_AVERAGE);
  if (same.units.empty() && average.units.empty()) return false;

  // With a blow of 100, `critTimesNotOrigin` 0.5 and `critTimesOrigin` 0.2, each entry for another
  // unit receives 150 and the struck unit's own part is 120.
  for (const Ref<Entity>& unit : same.units)
    if (unit != &entity) Send(ShareOf(pack, unit, 1 + same.critTimesNotOrigin));

  const std::shared_ptr<DamagePack> own = ShareOf(pack, &entity, 1 + same.critTimesOrigin);
  // With an average link, the struck unit gets its part through its own entries in
  // `average.units`; caching `own` as well would count it twice. An own part of 120, a rate of 0.5
  // and three entries give 120 * 1.5 / 3 = 60 for each.
  if (average.units.empty()) CachePack(own);
  for (const Ref<Entity>& unit : average.units)
    Send(ShareOf(*own, unit, (1 + average.rate) / static_cast<float>(average.units.size())));
  return true;
}

void DamagePackProcessor::CheckStealLifeBuffs(const DamagePack& pack) {
  if (!pack.isStealLife || pack.attacker->IsEquals(&entity)) return;
  const NumericResult& dealt = pack.result;
  // The `absorbAll` share covers every kind of damage and is the only one that applies to
  // `nullBlood`. A physical blow of 200 with shares of 0.1 and 0.05 and a flat 10 returns 200 *
  // 0.15 + 10 = 40.
  const float stolen = dealt.physicBlood * (pack.absorbPhysicP + pack.absorbAllP) +
                       dealt.magicBlood * (pack.absorbMagicP + pack.absorbAllP) + dealt.nullBlood * pack.absorbAllP +
                       pack.absorbPhysicV + pack.absorbMagicV + pack.absorbAllV;
  HealAttacker(entity, *pack.attacker, &*pack.attacker, stolen, /*isSteal=*/true);
}

void DamagePackProcessor::CheckDamagetoHealBuffs(const DamagePack& pack, float overdamage) {
  if (!(pack.damageTag & DamagePack::OVER_DAMAGE_COUNTER) || pack.attacker->IsEquals(&entity)) return;
  // An agent's overkill heals its master, whereas stolen life goes to the agent itself. An
  // overkill of 50 at a rate of 0.4 heals 20.
  HealAttacker(entity, *pack.attacker, Principal(*pack.attacker), overdamage * pack.damagetohealRate,
               /*isSteal=*/false);
}

void DamagePackProcessor::CheckBackHitBuffs(const DamagePack& pack) {
  if (!pack.isTriggerBackHit) return;
  for (const auto& buff : entity.buffGroup->Of<BuffATDamage>(BuffGroup::GROUP_NAME_NAGETIVE_DAMAGE_EFFECT)) {
    if (CLRMath::UniformRandomValue() > buff->rate) continue;
    // A blow of 300 with `confirmRate` 0.2 and `confirmDamage` 15 gives a base of 75, the same for
    // every victim of this buff.
    const float base = pack.result.Total() * buff->confirmRate + buff->confirmDamage;
    const Target attacker{.type = Target::TYPE_ENTITY, .entities = {pack.attacker}};
    const Target selected = SelectorUtil::DoSelectReleaseTarget(entity, buff->victimRule, &attacker);
    for (const Ref<Entity>& unit : selected.entities) {
      // An agent, such as a bullet, may be gone after its hit while its master lives on. So the
      // agent need only be reachable, and the test for death is made on the unit that takes the
      // answer.
      Entity* victim = Reach(unit) ? Principal(*unit) : nullptr;
      if (victim && !victim->isDead()) StrikeBack(*buff, *victim, base);
    }
  }
}

void DamagePackProcessor::StrikeBack(const BuffATDamage& buff, Entity& target, float base) {
  const PackParam outcome = PackUtil::CreatePackParamByBuff();
  const NumericResult formula = NumberCalulater::DoDamage(
      &entity, &target, buff.terms, NumberCalulater::TYPE_PHSICAL | NumberCalulater::TYPE_MAGIC, 1, outcome);
  // NaN must go before the cap, because `std::min` returns its first argument when that is NaN.
  float amount = FiniteOrZero(base + formula.Total());
  // A limit of 0.1 on a target with 5000 max HP caps the answer at 500; 0 or less sets no cap.
  if (buff.limit > 0) amount = std::min(amount, MaxHP(target) * buff.limit);

  // The tag lacks `BACK_HIT_COUNTER`, so an answer is never answered in turn. Otherwise two units
  // with such buffs could strike back at each other without end.
  auto answer = std::make_shared<DamagePack>(&entity, &target, DamagePack::kFromBuff | ConstantBit::DAMAGE_COUNTER, 0);
  answer->isBackhit = true;
  answer->param = outcome;
  answer->OnInit();  // on a blow of 0, so the unit's modifiers do not scale the answer
  // The physical and magic parts of the formula are already summed in `amount`, which lands whole
  // in the one kind that the buff names.
  if (buff.type == BuffATDamage::TYPE_PHYSIC) answer->result.physicBlood = amount;
  if (buff.type == BuffATDamage::TYPE_MAGIC) answer->result.magicBlood = amount;
  if (buff.type == BuffATDamage::TYPE_CONFIRM) answer->result.nullBlood = amount;

  ShowBackHit(buff, target);
  Send(std::move(answer));
}

}  // namespace Tolvane
