/*
 * Holds the chosen level set and level as two indexes into lists taken from the data provider. The
 * lists are built once on construction and again by RefreshData, which also resets the choice.
 * Since windows write the indexes directly, the getters go through CurrentSet, CurrentLevels and
 * currLevelDetailDataRow, which check the range on each call. The last indexes exist so that
 * getCurrLevelDetailDataList can notice a change of set.
 */
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

#include "engine/core/Services.h"

namespace Tolvane::LevelDesign {

SelectLevelDataModel& SelectLevelDataModel::GetInstance() { return engine::Services::Get<SelectLevelDataModel>(); }

// dataProvider is declared before levelSetDataList and so is initialised first, which this
// initialiser relies on.
SelectLevelDataModel::SelectLevelDataModel() : levelSetDataList(dataProvider.GetLevelSetList()) {
  PrepareLevelData(false);
}

void SelectLevelDataModel::RefreshData() {
  dataProvider.RefreshData();
  levelSetDataList = dataProvider.GetLevelSetList();
  // Must be forced: the constructor has already set isPreparedLevelData, and an unforced call
  // would return at once with the old levels.
  PrepareLevelData(true);
}

void SelectLevelDataModel::PrepareLevelData(bool isForceRefresh) {
  if (isPreparedLevelData && !isForceRefresh) return;
  levelDetailDataMap.clear();
  for (const LevelSetDataRow& set : levelSetDataList)
    levelDetailDataMap[set.id] = dataProvider.GetLevelDetailList(set.id);
  levelSetHeaderRow = {{"名称", "类型", "ID"}, {80, 70, 60}};
  levelDetailHeaderRow = {{"名称", "ID", "json"}, {100, 80, 50}};
  // The first set is chosen but no level. Last and current are equal, so the next request for the
  // list sees no change of set.
  lastLevelSetIdx = currLevelSetIdx = 0;
  lastLevelDetailIdx = currLevelDetailIdx = -1;
  isPreparedLevelData = true;
}

bool SelectLevelDataModel::SelectLevel(int64_t levelID) {
  for (int set = 0; set < std::ssize(levelSetDataList); ++set) {
    const std::vector<LevelDetailDataRow>& levels = levelDetailDataMap[levelSetDataList[set].id];
    const auto level = std::ranges::find(levels, levelID, &LevelDetailDataRow::id);
    if (level == levels.end()) continue;
    // The last set index moves along with the current one. Otherwise getCurrLevelDetailDataList
    // would take this for a change of set and drop the level just chosen.
    lastLevelSetIdx = currLevelSetIdx = set;
    lastLevelDetailIdx = currLevelDetailIdx = static_cast<int>(level - levels.begin());
    return true;
  }
  return false;
}

const LevelSetDataRow* SelectLevelDataModel::CurrentSet() const {
  const bool isValid = currLevelSetIdx >= 0 && currLevelSetIdx < std::ssize(levelSetDataList);
  return isValid ? &levelSetDataList[currLevelSetIdx] : nullptr;
}

const std::vector<LevelDetailDataRow>* SelectLevelDataModel::CurrentLevels() const {
  const LevelSetDataRow* set = CurrentSet();
  // end() stands both for no chosen set and for a set without an entry, so one test below covers
  // the two.
  const auto levels = set ? levelDetailDataMap.find(set->id) : levelDetailDataMap.end();
  return levels == levelDetailDataMap.end() ? nullptr : &levels->second;
}

int64_t SelectLevelDataModel::currLevelSetID() const {
  const LevelSetDataRow* set = CurrentSet();
  return set ? set->id : -1;
}

int64_t SelectLevelDataModel::currLevelDetailID() const {
  const LevelDetailDataRow* level = currLevelDetailDataRow();
  return level ? level->id : -1;
}

const LevelDetailDataRow* SelectLevelDataModel::currLevelDetailDataRow() const {
  const std::vector<LevelDetailDataRow>* levels = CurrentLevels();
  const bool isValid = levels && currLevelDetailIdx >= 0 && currLevelDetailIdx < std::ssize(*levels);
  return isValid ? &(*levels)[currLevelDetailIdx] : nullptr;
}

std::string SelectLevelDataModel::getCurrLevelDetialAttachedName() const {
  const LevelDetailDataRow* level = currLevelDetailDataRow();
  return level ? level->fileName : "";
}

std::string SelectLevelDataModel::getCurrLevelSetName() const {
  const LevelSetDataRow* set = CurrentSet();
  return set ? set->name : "";
}

bool SelectLevelDataModel::isSelectedLevelJsonFileExist() const {
  const LevelDetailDataRow* level = currLevelDetailDataRow();
  return level && level->isJsonFileExist;
}

bool SelectLevelDataModel::isSelectedLevelOldJsonFileExist() const {
  const LevelDetailDataRow* level = currLevelDetailDataRow();
  return level && level->isOldJsonFileExist;
}

const std::vector<LevelDetailDataRow>* SelectLevelDataModel::getCurrLevelDetailDataList() {
  if (!CurrentSet()) return nullptr;
  if (lastLevelSetIdx != currLevelSetIdx) {
    // Moving from set 0 with level 4 chosen to set 2 leaves lastLevelDetailIdx at 4 and
    // currLevelDetailIdx at -1, as an index means nothing in another set's list.
    lastLevelDetailIdx = std::exchange(currLevelDetailIdx, -1);
    lastLevelSetIdx = currLevelSetIdx;
  }
  return CurrentLevels();
}

}  // namespace Tolvane::LevelDesign
