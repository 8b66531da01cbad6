// The level that the developers' windows work on, chosen by level set and level.
#pragma once

#include <unordered_map>

#include "tools/leveleditor/tables/SelectLevelDataProvider.h"

namespace Tolvane::LevelDesign {

// All windows share the one choice; each reads and sets the two current indexes directly.
class SelectLevelDataModel {
 public:
  static SelectLevelDataModel& GetInstance();
  SelectLevelDataModel();

  void RefreshData();  // reads the tables again, for a window that fills its lists. Nothing is chosen after it
  void PrepareLevelData(bool isForceRefresh);
  bool SelectLevel(int64_t levelID);  // false, and no change, for a level that no set has

  int64_t currLevelSetID() const;  // this and the next are -1 when none is chosen
  int64_t currLevelDetailID() const;
  const LevelDetailDataRow* currLevelDetailDataRow() const;
  bool isSelectedLevelValid() const { return currLevelDetailDataRow() != nullptr; }
  std::string getCurrLevelDetialAttachedName() const;  // of the level's file
  std::string getCurrLevelSetName() const;
  bool isSelectedLevelJsonFileExist() const;
  bool isSelectedLevelOldJsonFileExist() const;
  bool isSelectedLevelSceneFileExist() const { return false; }
  // The levels of the chosen set, or null. The first call after a change of the set drops the chosen level.
  const std::vector<LevelDetailDataRow>* getCurrLevelDetailDataList();
  std::string GetCurrLevelMobsIDSetStr() const { return dataProvider.GetLevelMobsIDSetStr(currLevelDetailID()); }

  SelectLevelDataProvider& dataProvider = SelectLevelDataProvider::GetInstance();
  HeaderRow levelSetHeaderRow, levelDetailHeaderRow;
  std::vector<LevelSetDataRow> levelSetDataList;
  std::unordered_map<int64_t, std::vector<LevelDetailDataRow>> levelDetailDataMap;  // by level set
  Vec2 levelSetScrollPos, levelDetailScrollPos;
  int lastLevelSetIdx = 0, currLevelSetIdx = 0;
  int lastLevelDetailIdx = -1, currLevelDetailIdx = -1;
  int64_t coreLevelSetID = 3030001;  // whose levels the expedition has
  bool isPreparedLevelData = false;

  // The level that the editor asks the test battles' window to begin with. That window takes it, and leaves 0.
  int64_t levelToFight = 0;
  bool isFoughtFromEditor = false;  // the way back from that battle leads to the editor

 private:
  const LevelSetDataRow* CurrentSet() const;
  const std::vector<LevelDetailDataRow>* CurrentLevels() const;
};

}  // namespace Tolvane::LevelDesign
