// The combat attributes of a battle unit.
#pragma once

#include <vector>

namespace Tolvane {

// A base value plus additions that apply only under a condition. Conditions are bit sets; 0 means "no condition".
class PropertyValue {
 public:
  PropertyValue() = default;
  explicit PropertyValue(float basicValue) : basicValue_(basicValue) {}

  // The base value plus every addition whose bits are all contained in `condition`.
  float GetValue(int condition = 0) const { return condition == 0 ? basicValue_ : basicValue_ + Additions(condition); }
  // The addition of exactly this condition, without the base value; for condition 0 the base value.
  float InternalGetValue(int condition) const;

  void SetValue(float value, int condition);  // writes what InternalGetValue reads
  void SetBasicValue(float value) { basicValue_ = value; }
  // Sets the addition of `condition` and returns its key. A value of 0 removes an existing addition and returns -1.
  int AddAdditionValue(int condition, float value);
  void RemoveAdditionValue(int key);

 private:
  struct Addition {
    int key;
    int condition;
    float value;
  };
  float Additions(int condition) const;

  float basicValue_ = 0;
  int additionCount_ = 0;  // the last key handed out
  std::vector<Addition> additions_;
};

// Scripts, buffs and behaviour trees address an attribute by its index: 1 to 47, or one of the constants below. An
// unknown index reads as 0 and ignores writes.
struct PropertiesVO {
  static constexpr int kAttributeCount = 47;
  static constexpr int kIndexHP = 99;
  // Base × (1 + percent bonus) + flat bonus. Only GetValue accepts these.
  static constexpr int kIndexPhysicAttack = 1000, kIndexMagicAttack = 1001;
  static constexpr int kIndexPhysicDefence = 1002, kIndexMagicDefence = 1003;

  float GetValue(int index) const;                        // the base value
  float GetValueByAll(int index, int tag) const;          // with the additions that `tag` admits
  float GetInteralValue(int index, int condition) const;  // see PropertyValue::InternalGetValue
  void SetValue(int index, float value, int condition = 0);
  PropertiesVO Clone() const;  // without the additions

  float HP = 0;  // current hit points

  // Base, percent bonus, flat bonus.
  PropertyValue BHP, HPP, HPV;      // maximum hit points
  PropertyValue BPATK, APAP, APAV;  // physical attack
  PropertyValue BMATK, AMAP, AMAV;  // magic attack
  PropertyValue BPDEF, DPDP, DPDV;  // physical defence
  PropertyValue BMDEF, DMDP, DMDV;  // magic defence

  // Base rate, rating.
  PropertyValue BPCR, APCV;    // physical critical chance
  PropertyValue BMCR, AMCV;    // magic critical chance
  PropertyValue BPCM, APCMV;   // physical critical multiplier
  PropertyValue BMCM, AMCMV;   // magic critical multiplier
  PropertyValue BHR, AHV;      // hit chance
  PropertyValue BDR, DDV;      // dodge chance
  PropertyValue BIPDR, AIPDV;  // physical defence ignored
  PropertyValue BIMDR, AIMDV;  // magic defence ignored

  // Modifiers of what the unit deals, and of what it takes.
  PropertyValue APDmgPM, DPPDmgPM;  // physical damage, percent
  PropertyValue AMDmgPM, DPMDmgPM;  // magic damage, percent
  PropertyValue AHealPM, DPHealPM;  // heals, percent
  PropertyValue ACDmgM, DPCDmgPM;   // true damage: flat, and percent

  PropertyValue APDmgM, AMDmgM;  // flat physical and magic damage, which a crit does not multiply
  PropertyValue DMHP, DMHV;      // heals received: percent term, flat term

  // Energy gained over time, on a kill, on attacking and on being hit; 10000 is the normal amount.
  PropertyValue ERTM, ERKTM, ERAM, ERIM;

  // Multipliers of the unit's kind: physical and magic damage, physical and magic defence, heals.
  float PDM = 0, MDM = 0, PDEFM = 0, MDEFM = 0, HM = 0;
};

}  // namespace Tolvane
