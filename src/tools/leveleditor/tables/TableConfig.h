// The layout of the designer tables.
#pragma once

namespace Tolvane::LevelDesign {

struct TableConfig {
  static constexpr int BaseRate = 10000;  // shares are whole numbers in units of 1/10000

  // Mob.csv
  static constexpr const char* MobTable_KeyWord_MobTypeInfoNormal = "mob_type_info_normal";  // its block begins here
  static constexpr int MobTable_MobTypeInfo_Len = 3;
  static constexpr int MobTable_BasicAttr_Len = 5;
  static constexpr int MobTable_PercentAttr_OffsetFromBasicAttr = 8;
  static constexpr int MobTableAttrLen = MobTable_BasicAttr_Len + MobTable_PercentAttr_OffsetFromBasicAttr;
  static constexpr int MobTablePercentAttrStartIdx = 12;

  static constexpr int MobTypeInfoFactorStartIdx = 6;  // MobType.csv
  static constexpr int MobLevelInfoAttrLen = 10;       // MobLevelInfo.csv
  static constexpr int mobMaxNum = 100;                // InstanceMobFilter.csv

  // ServantCfg.csv
  static constexpr int SVAblityPassiveSkillStartIdx = 9;
  static constexpr int SVAblityEquipStartIdx = 12;
};

}  // namespace Tolvane::LevelDesign
