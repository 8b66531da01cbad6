// The monsters that a designer may place in a level, as the editor's picker lists them.
#pragma once

#include <set>

#include "tools/leveleditor/tables/SelectLevelDataProvider.h"

namespace Tolvane::LevelDesign {

class MobFilterDataModel {
 public:
  static MobFilterDataModel& GetInstance();

  void PrepareLevelMobsData(int64_t levelID);
  bool IsDataReady(int64_t levelID) const { return currLevelID == levelID; }
  bool IsAnyMobSelected() const;
  bool IsMobInFilter(const std::string& mobModelName) const { return mobModelNameSet.contains(mobModelName); }

  SelectLevelDataProvider& slDataProvider = SelectLevelDataProvider::GetInstance();
  int64_t currLevelID = -1;  // for which the data is prepared
  MobLvRange currLvRange;
  Vec2 mobFilterScrollPos;
  HeaderRow mobFilterHeaderRow;
  std::vector<MobDataRow> mobDataList;  // by id
  std::set<std::string> mobModelNameSet;
};

}  // namespace Tolvane::LevelDesign
