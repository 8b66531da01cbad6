// What the developers' windows ask the client's tables about levels and their monsters.
#pragma once

#include "tools/leveleditor/tables/DataRows.h"
#include "tools/leveleditor/tables/LevelMobFilter.h"

namespace Tolvane::LevelDesign {

struct DataQuery {
  std::vector<LevelSetDataRow> GetLevelSetList() const;
  std::vector<LevelDetailDataRow> GetLevelDetailList(int64_t levelSetID) const;
  // Takes ids such as "5001,5002". An unknown one is logged and left out.
  std::vector<MobDataRow> GetLevelMobDataList(const std::string& mobIDSetStr, MobLvRange rng) const;
};

class SelectLevelDataProvider {
 public:
  static SelectLevelDataProvider& GetInstance();

  std::vector<LevelSetDataRow> GetLevelSetList() const;
  std::vector<LevelDetailDataRow> GetLevelDetailList(int64_t levelSetID) const;
  std::string GetLevelMobsIDSetStr(int64_t levelID) const { return mobFilter.GetMobIDSetString(levelID); }
  MobLvRange GetLevelMobsLvRange(int64_t levelID) const { return mobFilter.GetMobLvRange(levelID); }
  std::vector<MobDataRow> GetLevelMobDataList(int64_t levelID) const;
  void RefreshData() { mobFilter.RefreshData(); }

  DataQuery dqAgent;
  LevelMobFilter& mobFilter = LevelMobFilter::GetInstance();
};

}  // namespace Tolvane::LevelDesign
