// The inputs and the result of the damage and heal formulas.
#pragma once

#include <algorithm>
#include <cmath>

namespace Tolvane {

inline float FiniteOrZero(float amount) { return std::isfinite(amount) ? amount : 0; }

// The terms that a skill (SP...) or a buff (BF...) adds for one pack. Shares and rates are fractions: 1 is 100 %. A
// pack deals no physical or magical damage, and heals nothing, unless its maker sets the matching percentage.
struct NumericParam {
  float SPCDmg = 0, BFCDmg = 0;                      // flat true damage
  float SPMHP = 0, BFMHP = 0, SPMHV = 0, BFMHV = 0;  // heal: extra share of the healer's attack, flat amount

  // Shares (...P) and flat amounts (...V)
  float SPPAP = 0, SPPAV = 0, BFPAP = 0, BFPAV = 0;  // physical attack
  float SPPDP = 0, BFPDP = 0, SPPDV = 0, BFPDV = 0;  // the defender's physical defence
  float SPMAP = 0, SPMAV = 0, BFMAP = 0, BFMAV = 0;  // magical attack
  float SPMDP = 0, BFMDP = 0, SPMDV = 0, BFMDV = 0;  // the defender's magical defence

  // Rates, and ratings (...V) that are divided by a constant of the level
  float SPPCR = 0, SPPCV = 0, SPMCR = 0, SPMCV = 0;      // physical and magical crit
  float SPPCM = 0, SPPCMV = 0, SPMCM = 0, SPMCMV = 0;    // their multipliers
  float SPHR = 0, SPHV = 0;                              // hit
  float SPDR = 0, SPDV = 0;                              // the defender's dodge
  float SPIPDV = 0, BFIPDV = 0, SPIPDR = 0, BFIPDR = 0;  // ignored physical defence
  float SPIMDV = 0, BFIMDV = 0, SPIMDR = 0, BFIMDR = 0;  // ignored magical defence

  // Percentages of the whole result
  float SPPDmgP = 0, BFPDmgP = 0;  // physical damage
  float SPMDmgP = 0, BFMDmgP = 0;  // magical damage
  float SPHealP = 0, BFHealP = 0;  // heal
};

// The three amounts of a blow.
struct NumericResult {
  float physicBlood = 0;
  float magicBlood = 0;
  float nullBlood = 0;  // true damage

  float Total() const { return physicBlood + magicBlood + nullBlood; }
  bool IsZero() const { return physicBlood == 0 && magicBlood == 0 && nullBlood == 0; }

  // Replaces each amount by `change(amount)`.
  template <class Change>
  void Transform(Change change) {
    for (float* amount : {&physicBlood, &magicBlood, &nullBlood}) *amount = change(*amount);
  }
  void Scale(float factor) {
    Transform([factor](float amount) { return amount * factor; });
  }
  void Add(int type, float amount);  // to each amount whose damage type bit is set
  void ZeroNegative() {
    Transform([](float amount) { return std::max(amount, 0.0f); });
  }
  void ZeroNonFinite() { Transform(FiniteOrZero); }
  bool operator==(const NumericResult&) const = default;
};

}  // namespace Tolvane
