// The part of `PackUtil` that decides whether a pack hits, is dodged or is critical.
#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/Logger.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/DamagePack.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/EntityPool.h"

namespace Tolvane {
namespace {

constexpr int kPhysical = NumberCalulater::TYPE_PHSICAL, kMagical = NumberCalulater::TYPE_MAGIC,
              kTrue = NumberCalulater::TYPE_SOLID;
constexpr int64_t kBuffThatBarsDodgeStars = 2219900005;

// How many layers of a star buff make up for `missing`. Layers that are worth nothing never do.
float LayersNeeded(float missing, float worth) {
  return worth > 0 ? std::ceil(std::max(missing, 0.0f) / worth) : std::numeric_limits<float>::infinity();
}

bool Spend(BuffEntity& star, float layers) {
  if (star.isDestroy || !(layers <= star.Layers())) return false;
  star.SubLayer(engine::Truncate(layers));
  return true;
}

PackParam Hit(int type, bool isCrit) {
  return {.isHit = true,
          .isDodge = false,
          .isPhasicCrit = isCrit && (type & kPhysical),
          .isMagicCrit = isCrit && (type & kMagical)};
}

}  // namespace

// The rates come from the attributes alone: the terms of the pack do not enter them.
PackParam PackUtil::CalulateParam(Ref<Entity> attacker, Ref<Entity> defencer, const DamageOrder& order) {
  if (!order.isSkill) return CreatePackParamByBuff();
  const std::optional<Combatant> striker = Combatant::Of(attacker, order.dto), struck = Combatant::Of(defencer);
  if (!striker || !struck) return {};

  const NumericParam none;
  const float miss = NumberCalulater::FMR(*striker, *struck, none, order.packLevel);
  float dodge = NumberCalulater::FDR(*striker, *struck, none, order.packLevel);
  CritRates crit{NumberCalulater::FPCR(*striker, *struck, none, order.packLevel),
                 NumberCalulater::FMCR(*striker, *struck, none, order.packLevel)};
  if (Entity* unit = Reach(attacker)) {
    crit.physical = CheckCritHighBuffs(*unit, crit.physical, order.isCommonAtk);
    if (!(order.damageTag & ConstantBit::NOT_TRIGGER_CRIT_STAR))
      crit = CheckCritStarBuffs(*unit, crit, order.type, order.damageTag);
  }
  if (order.isCommonAtk) dodge = CheckDodgeStarBuffs(*defencer, miss, dodge);
  Logger::Debug(Logger::kNumeric, nullptr, "[Numeric:DamageParam]", miss, dodge, crit.physical, crit.magical);

  // One roll for each damage type. Only common attacks can miss.
  PackParam outcome;
  const auto roll = [&](int typeBit, float critRate) {
    if (!(order.type & typeBit)) return;
    outcome.Overlay(order.isCommonAtk ? CreatePackParamByCommonSkill(order.type, miss, dodge, critRate)
                                      : CreatePackParamByNullCommonSkill(order.type, critRate));
  };
  roll(kPhysical, crit.physical);
  roll(kMagical, crit.magical);
  roll(kTrue, order.isCommonAtk ? 0 : crit.physical);
  return outcome;
}

PackParam PackUtil::CreatePackParamByCommonSkill(int type, float missRate, float dodgeRate, float critRate) {
  const float draw = CLRMath::UniformRandomValue();
  if (draw < missRate) return {.isHit = false, .isDodge = false};
  if (draw < missRate + dodgeRate) return {.isHit = false, .isDodge = true};
  return Hit(type, draw < missRate + dodgeRate + critRate);
}

PackParam PackUtil::CreatePackParamByNullCommonSkill(int type, float critRate) {
  return Hit(type, CLRMath::UniformRandomValue() < critRate);
}

PackParam PackUtil::CreatePackParamByNonDamageType(Ref<Entity> attacker, Entity& defencer, int packLevel, bool isHit,
                                                   const BuffSourcePropDTO* dto) {
  const Entity* unit = Reach(attacker);
  const int camp = unit ? unit->camp() : dto ? dto->camp : 0;
  const bool isEnemy = EntityPool::GetInstance().Relation(camp, defencer.camp()) == CampRelationship::Enemy;
  const bool hits =
      isHit || !isEnemy || CLRMath::UniformRandomValue() < NumberCalulater::FSPHR(camp, defencer.GetLevel(), packLevel);
  return {.isHit = hits, .isDodge = false};
}

float PackUtil::CheckCritHighBuffs(Entity& unit, float critRate, bool isCommonAtk) {
  if (!isCommonAtk || !unit.IsHero()) return critRate;
  const auto buffs = unit.buffGroup->Of<BuffCritHigh>(BuffGroup::GROUP_BUFF_CREATE);
  return buffs.empty() ? critRate : buffs.front()->rate;
}

PackUtil::CritRates PackUtil::CheckCritStarBuffs(Entity& unit, CritRates rates, int type, int damagetag) {
  if (!(damagetag & DamagePack::kCommonAttack)) return rates;
  for (const auto& star : unit.buffGroup->Of<BuffCritStar>(BuffGroup::GROUP_BUFF_CREATE)) {
    float needed = 0;
    if (type & kPhysical) needed += LayersNeeded(1 - rates.physical, star->physicCritRate);
    if (type & kMagical) needed += LayersNeeded(1 - rates.magical, star->magicCritRate);
    if (!Spend(*star, needed)) continue;
    if (type & kPhysical) rates.physical = 1;
    if (type & kMagical) rates.magical = 1;
  }
  return rates;
}

float PackUtil::CheckDodgeStarBuffs(Entity& unit, float missRate, float dodgeRate) {
  if (BuffUtil::GetBuff(kBuffThatBarsDodgeStars, unit)) return dodgeRate;
  for (const auto& star : unit.buffGroup->Of<BuffDodgeStar>(BuffGroup::GROUP_RESULT_MODIFY)) {
    const float needed = LayersNeeded(1 - missRate - dodgeRate, star->dodgeRate);
    if (needed >= 1 && Spend(*star, needed)) dodgeRate = 1 - missRate;
  }
  return dodgeRate;
}

}  // namespace Tolvane
