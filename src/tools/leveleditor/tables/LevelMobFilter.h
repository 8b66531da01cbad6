// Which monsters a level may use, in which levels, and with which simulated player it is tried.
#pragma once

#include <string>

#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

struct FilterData {         // a row of InstanceMobFilter.csv
  std::string idSetString;  // the monsters' ids: "5001,5002"
  MobLvRange lvRng;
  int playerCfgID = 0;  // a row of PlayerCfg.csv
};

class LevelMobFilter {
 public:
  static LevelMobFilter& GetInstance();  // the first call reads the table
  LevelMobFilter();

  void InitParseCSV();
  void RefreshData();

  // For a level without a row these log an error and answer 0 to 0, "" and 0.
  MobLvRange GetMobLvRange(int64_t levelID) const { return RowOf(levelID).lvRng; }
  std::string GetMobIDSetString(int64_t levelID) const { return RowOf(levelID).idSetString; }
  int GetPlayerCfgID(int64_t levelID) const { return RowOf(levelID).playerCfgID; }

  bool isInited = false;
  OrderedMap<int64_t, FilterData> mobFilterInfoDict;  // by level

 private:
  const FilterData& RowOf(int64_t levelID) const;
};

}  // namespace Tolvane::LevelDesign
