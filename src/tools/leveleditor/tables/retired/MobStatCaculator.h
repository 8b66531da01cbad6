// A monster's final stats by kind and level, from the designer tables.
#pragma once

#include <array>
#include <optional>
#include <vector>

namespace Tolvane::LevelDesign {

enum class StatName { hp, pAtk, mAtk, pDef, mDef, hRate, dRate, pcRate, mcRate, pcMul, mcMul, ipDef, imDef };

using MobAttributes = std::array<float, 13>;  // in the order of StatName

struct MobStat {                                                       // a row of Mob.csv
  int64_t normalFactorID = -1, eliteFactorID = -1, bossFactorID = -1;  // rows of MobType.csv; -1 for none
  MobAttributes attrs{};
};

struct MobFactor {                                          // a row of MobType.csv
  int hpFactorIdx = 0, atkFactorIdx = 0, defFactorIdx = 0;  // places in a row of MobLevelInfo.csv
  float hpMulti = 0, atkMulti = 0;
};

class MobStatCaculator {
 public:
  using LevelFactors = std::array<float, 10>;

  static MobStatCaculator& GetInstance();  // the first call reads the tables
  MobStatCaculator() { InitParseCSV(false); }

  void InitParseCSV(bool isForceRefresh);  // reads those that are missing, or all
  void ForceRefreshData();
  // These return false without a table.
  bool ParseMobTable();
  bool ParseMobTypeInfoTable();
  bool ParseMobLevelInfoTable();

  // Nullopt for an unknown monster. Without a factor or level row the stats are those of the table.
  std::optional<MobAttributes> CalcFinalMobStat(int64_t id, int mobType, int lv) const;

  OrderedMap<int64_t, MobStat> mobStatDict;
  OrderedMap<int64_t, MobFactor> mobFactorDict;
  std::vector<std::optional<LevelFactors>> levelFactorList;  // from level 1 on; nullopt for a row that is broken
  bool isMobStatIntied = false, isMobFactorInited = false, isLevelFactorInited = false;

 private:
  const LevelFactors* FactorsOf(int level) const;
};

}  // namespace Tolvane::LevelDesign
