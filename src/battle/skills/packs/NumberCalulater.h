// The battle's formulas: damage, heals, and the rates of missing, dodging and critical hits.
#pragma once

#include <optional>

#include "battle/skills/packs/BasePack.h"
#include "battle/skills/packs/NumericParam.h"

namespace Tolvane {

struct BuffSourcePropDTO;
struct PropertiesVO;

// What the formulas read of one side of a blow. It borrows the attribute set, so it is not for keeping.
struct Combatant {
  const PropertiesVO& attributes;
  int level = 0;
  int camp = 0;

  // The snapshot's numbers if there is one, else the unit's; nothing if neither has any.
  static std::optional<Combatant> Of(Ref<Entity> unit, const BuffSourcePropDTO* snapshot = nullptr);
};

// The terms of the formulas. A rating whose level has no divisor counts 0.
struct NumericCombinParam {
  using Set = const PropertiesVO&;
  using Param = const NumericParam&;

  static float FPATK(Set attacker, Param param);  // final physical and magical attack
  static float FMATK(Set attacker, Param param);
  static float FIPDR(Set attacker, Param param, int level);  // the share of the defence that is ignored
  static float FIMDR(Set attacker, Param param, int level);
  static float FPDEF(Set attacker, Set defender, Param param, int level);  // the defence that is left
  static float FMDEF(Set attacker, Set defender, Param param, int level);
  static float FHP(Set unit);  // final maximum HP

  static float PCR(const Combatant& attacker, Param param, int defenderLevel, int packLevel);  // crit rates
  static float MCR(const Combatant& attacker, Param param, int defenderLevel, int packLevel);
  static float FPCM(Set attacker, Param param, int level, const PackParam& outcome);  // crit multipliers, or 1
  static float FMCM(Set attacker, Param param, int level, const PackParam& outcome);
  static float HR(Set unit, Param param, int level);  // hit rate
  static float DR(Set unit, Param param, int level);  // dodge rate

  static float PDmgP(Set attacker, Set defender, Param param);  // percentages of the whole result
  static float MDmgP(Set attacker, Set defender, Param param);
  static float HealP(Set healer, Set target, Param param, Ref<Entity> healerUnit, int healerLevel);
};

struct NumberCalulater {
  // Damage types are bits; one pack may have several.
  static constexpr int TYPE_PHSICAL = 1, TYPE_MAGIC = 2, TYPE_SOLID = 4;

  // Amounts are always finite, and 0 when either side has no numbers. `buffSourceVO` replaces the attacker's.
  static NumericResult DoDamage(Ref<Entity> attacker, Ref<Entity> defencer, const NumericParam& param, int type,
                                float damageRate, const PackParam& packParam,
                                const BuffSourcePropDTO* buffSourceVO = nullptr);
  static float DoHeal(Ref<Entity> attacker, Ref<Entity> defencer, const NumericParam& param, float healRate,
                      const BuffSourcePropDTO* buffSourceVO = nullptr);

  // Rates from 0 to 1: miss, dodge, physical crit, magical crit, and the hit of a pack that deals no damage.
  static float FMR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param, int packLevel);
  static float FDR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param, int packLevel);
  static float FPCR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param, int packLevel);
  static float FMCR(const Combatant& attacker, const Combatant& defencer, const NumericParam& param, int packLevel);
  static float FSPHR(int attackerCamp, int defenderLevel, int packLevel);

  // The key of the level-difference tables. The side of a hero of a low level is spared their terms and gets nothing.
  static std::optional<int> LevelDifference(int attackerCamp, int defenderLevel, int packLevel);
};

}  // namespace Tolvane
