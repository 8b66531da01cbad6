#include "battle/skills/packs/NumberCalulater.h"

#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/skills/Logger.h"
#include "battle/skills/UnitAccess.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "core/GMath.h"

namespace Tolvane {
namespace {

using Terms = NumericCombinParam;

constexpr int kLastBeginnerLevel = 10;

float Rate(float value) { return value > 0 ? std::min(value, 1.0f) : 0; }  // also turns NaN into 0
float Rating(float rating, int divisor) { return divisor != 0 ? rating / static_cast<float>(divisor) : 0; }
float Boosted(const PropertyValue& base, float share, float flat) {
  return std::max(base.GetValue() * (share + 1) + flat, 0.0f);
}

// A term of one of the level-difference tables.
float LevelTerm(float (*table)(int), int attackerCamp, int defenderLevel, int packLevel) {
  const std::optional<int> difference = NumberCalulater::LevelDifference(attackerCamp, defenderLevel, packLevel);
  return difference ? table(*difference) : 0;
}

// What gets through a defence: all of the attack against none, half of it against an equal one.
float Penetration(float attack, float defence) { return attack > 0 ? attack * attack / (attack + defence) : 0; }

float MonsterHealModulus(Ref<Entity> healer, int level) {
  Entity* unit = Reach(healer);
  if (unit) unit = Principal(*unit);
  const std::vector<float>& byLevel = ConstTable::Instance().MEHMArr;
  if (!unit || !unit->IsMonster() || byLevel.empty()) return 1;
  return byLevel[std::clamp<ptrdiff_t>(level, 1, std::ssize(byLevel)) - 1];
}

// Misses and dodges leave only so much room for critical hits. This dodge rate sets the defender against itself.
float LimitCritRate(float critRate, const Combatant& attacker, const Combatant& defender, const NumericParam& param,
                    int packLevel) {
  const float miss = NumberCalulater::FMR(attacker, defender, param, packLevel);
  const float dodge =
      NumberCalulater::FDR({defender.attributes, defender.level, attacker.camp}, defender, param, packLevel);
  return Rate(std::min(critRate, 1 - miss - dodge));
}

}  // namespace

void NumericResult::Add(int type, float amount) {
  if (type & NumberCalulater::TYPE_PHSICAL) physicBlood += amount;
  if (type & NumberCalulater::TYPE_MAGIC) magicBlood += amount;
  if (type & NumberCalulater::TYPE_SOLID) nullBlood += amount;
}

std::optional<Combatant> Combatant::Of(Ref<Entity> unit, const BuffSourcePropDTO* snapshot) {
  if (snapshot) return Combatant{snapshot->buffSourceVO, snapshot->buffLevel, snapshot->camp};
  Entity* reached = Reach(unit);
  const PropertiesVO* attributes = reached ? reached->GetProperty() : nullptr;
  if (!attributes) return std::nullopt;
  return Combatant{*attributes, reached->GetLevel(), reached->camp()};
}

float Terms::FPATK(Set a, Param p) {
  return Boosted(a.BPATK, p.SPPAP + p.BFPAP + a.APAP.GetValue(), p.SPPAV + p.BFPAV + a.APAV.GetValue());
}

float Terms::FMATK(Set a, Param p) {
  return Boosted(a.BMATK, p.SPMAP + p.BFMAP + a.AMAP.GetValue(), p.SPMAV + p.BFMAV + a.AMAV.GetValue());
}

float Terms::FIPDR(Set a, Param p, int level) {
  return Rate(p.BFIPDR + p.SPIPDR + a.BIPDR.GetValue() +
              Rating(a.AIPDV.GetValue() + p.SPIPDV + p.BFIPDV, ConstTable::IPDLM(level)));
}

float Terms::FIMDR(Set a, Param p, int level) {
  return Rate(p.BFIMDR + p.SPIMDR + a.BIMDR.GetValue() +
              Rating(a.AIMDV.GetValue() + p.SPIMDV + p.BFIMDV, ConstTable::IMDLM(level)));
}

float Terms::FPDEF(Set a, Set d, Param p, int level) {
  return Boosted(d.BPDEF, p.SPPDP + p.BFPDP + d.DPDP.GetValue(), p.SPPDV + p.BFPDV + d.DPDV.GetValue()) *
         (1 - FIPDR(a, p, level));
}

float Terms::FMDEF(Set a, Set d, Param p, int level) {
  return Boosted(d.BMDEF, p.SPMDP + p.BFMDP + d.DMDP.GetValue(), p.SPMDV + p.BFMDV + d.DMDV.GetValue()) *
         (1 - FIMDR(a, p, level));
}

float Terms::FHP(Set unit) { return unit.BHP.GetValue() * (unit.HPP.GetValue() + 1) + unit.HPV.GetValue(); }

float Terms::PCR(const Combatant& attacker, Param p, int defenderLevel, int packLevel) {
  Set a = attacker.attributes;
  return Rate(a.BPCR.GetValue() + p.SPPCR + Rating(a.APCV.GetValue() + p.SPPCV, ConstTable::PCLM(attacker.level)) +
              LevelTerm(ConstTable::CRLM, attacker.camp, defenderLevel, packLevel));
}

float Terms::MCR(const Combatant& attacker, Param p, int defenderLevel, int packLevel) {
  Set a = attacker.attributes;
  return Rate(a.BMCR.GetValue() + p.SPMCR + Rating(a.AMCV.GetValue() + p.SPMCV, ConstTable::MCLM(attacker.level)) +
              LevelTerm(ConstTable::CRLM, attacker.camp, defenderLevel, packLevel));
}

float Terms::FPCM(Set a, Param p, int level, const PackParam& outcome) {
  if (!outcome.isPhasicCrit) return 1;
  return a.BPCM.GetValue() + p.SPPCM + Rating(a.APCMV.GetValue() + p.SPPCMV, ConstTable::PCMLM(level));
}

float Terms::FMCM(Set a, Param p, int level, const PackParam& outcome) {
  if (!outcome.isMagicCrit) return 1;
  return a.BMCM.GetValue() + p.SPMCM + Rating(a.AMCMV.GetValue() + p.SPMCMV, ConstTable::MCMLM(level));
}

float Terms::HR(Set unit, Param p, int level) {
  return unit.BHR.GetValue() + p.SPHR + Rating(unit.AHV.GetValue() + p.SPHV, ConstTable::HLM(level));
}

float Terms::DR(Set unit, Param p, int level) {
  return unit.BDR.GetValue() + p.SPDR + Rating(unit.DDV.GetValue() + p.SPDV, ConstTable::DLM(level));
}

float Terms::PDmgP(Set a, Set d, Param p) {
  return (p.SPPDmgP + p.BFPDmgP) * (a.APDmgPM.GetValue() + 1 - d.DPPDmgPM.GetValue());
}

float Terms::MDmgP(Set a, Set d, Param p) {
  return (p.SPMDmgP + p.BFMDmgP) * (a.AMDmgPM.GetValue() + 1 - d.DPMDmgPM.GetValue());
}

float Terms::HealP(Set healer, Set target, Param p, Ref<Entity> healerUnit, int healerLevel) {
  return MonsterHealModulus(healerUnit, healerLevel) * (p.SPHealP + p.BFHealP) *
         (healer.AHealPM.GetValue() + 1 - target.DPHealPM.GetValue());
}

NumericResult NumberCalulater::DoDamage(Ref<Entity> attacker, Ref<Entity> defencer, const NumericParam& param, int type,
                                        float damageRate, const PackParam& packParam,
                                        const BuffSourcePropDTO* buffSourceVO) {
  const std::optional<Combatant> striker = Combatant::Of(attacker, buffSourceVO), struck = Combatant::Of(defencer);
  if (!striker || !struck) return {};
  const PropertiesVO &a = striker->attributes, &d = struck->attributes;

  // The ratings that ignore defence are measured at the defender's level.
  const float pAttack = Terms::FPATK(a, param), pDefence = Terms::FPDEF(a, d, param, struck->level);
  const float pCrit = Terms::FPCM(a, param, striker->level, packParam);
  const float pBase = pCrit * (d.PDM * Penetration(pAttack, pDefence * d.PDEFM)) + a.APDmgM.GetValue();
  const float pPercentage = Terms::PDmgP(a, d, param);

  const float mAttack = Terms::FMATK(a, param), mDefence = Terms::FMDEF(a, d, param, struck->level);
  const float mCrit = Terms::FMCM(a, param, striker->level, packParam);
  const float mBase = mCrit * (d.MDM * Penetration(mAttack, mDefence * d.MDEFM)) + a.AMDmgM.GetValue();

  NumericResult result;
  if (type & TYPE_PHSICAL) result.physicBlood = pBase * pPercentage;
  if (type & TYPE_MAGIC) result.magicBlood = mBase * Terms::MDmgP(a, d, param);
  if (type & TYPE_SOLID)
    result.nullBlood = (param.SPCDmg + param.BFCDmg + a.ACDmgM.GetValue()) * (1 - d.DPCDmgPM.GetValue());
  result.Scale(damageRate);
  result.ZeroNonFinite();

  Logger::Debug(Logger::kNumeric, nullptr, "[Numeric:Damage]", pAttack, pDefence, pCrit, pBase, pPercentage, damageRate,
                mAttack, mDefence, mCrit, result.physicBlood, result.magicBlood, result.nullBlood);
  return result;
}

float NumberCalulater::DoHeal(Ref<Entity> attacker, Ref<Entity> defencer, const NumericParam& param, float healRate,
                              const BuffSourcePropDTO* buffSourceVO) {
  const std::optional<Combatant> healer = Combatant::Of(attacker, buffSourceVO), target = Combatant::Of(defencer);
  if (!healer || !target) return 0;
  const PropertiesVO &a = healer->attributes, &t = target->attributes;

  const float base = std::max(Terms::FMATK(a, param), Terms::FPATK(a, param));
  const float percentage = Terms::HealP(a, t, param, attacker, healer->level);
  const float share = param.SPMHP + 1 + param.BFMHP + t.DMHP.GetValue();
  const float flat = param.SPMHV + param.BFMHV + t.DMHV.GetValue();
  const float heal = percentage * (base * share / (t.HM != 0 ? t.HM : 1) + flat);

  Logger::Debug(Logger::kNumeric, nullptr, "[Numeric:Heal]", base, percentage, heal, healRate);
  return FiniteOrZero(heal * healRate);
}

float NumberCalulater::FMR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param,
                           int packLevel) {
  return Rate(1 - Terms::HR(attacker.attributes, param, attacker.level) -
              LevelTerm(ConstTable::HRLM, attacker.camp, defencer.level, packLevel));
}

// A hit rate above 1 eats into the dodge rate.
float NumberCalulater::FDR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param,
                           int packLevel) {
  const float surplus = std::max(Terms::HR(attacker.attributes, param, attacker.level) - 1, 0.0f);
  const float dodge = Terms::DR(defencer.attributes, param, defencer.level) - surplus;
  return Rate(std::min(dodge, 1 - FMR(attacker, defencer, param, packLevel)));
}

float NumberCalulater::FPCR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param,
                            int packLevel) {
  return LimitCritRate(Terms::PCR(attacker, param, defencer.level, packLevel), attacker, defencer, param, packLevel);
}

float NumberCalulater::FMCR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param,
                            int packLevel) {
  return LimitCritRate(Terms::MCR(attacker, param, defencer.level, packLevel), attacker, defencer, param, packLevel);
}

float NumberCalulater::FSPHR(int attackerCamp, int defenderLevel, int packLevel) {
  return Rate(ConstTable::Instance().DSPHR + LevelTerm(ConstTable::SPHRLM, attackerCamp, defenderLevel, packLevel));
}

std::optional<int> NumberCalulater::LevelDifference(int attackerCamp, int defenderLevel, int packLevel) {
  if (const HeroEntity* hero = HeroEntity::instance.Get()) {
    if (attackerCamp == hero->camp() && hero->GetLevel() <= kLastBeginnerLevel) return std::nullopt;
    defenderLevel = std::min(defenderLevel, hero->GetLevel());
  }
  return GMath::Sum(packLevel, -int64_t{defenderLevel});
}

}  // namespace Tolvane
