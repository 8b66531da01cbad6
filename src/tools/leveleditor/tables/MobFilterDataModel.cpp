/*
 * Fills the picker's monster list, model names and level range for one level, replacing what the
 * level before it left, and records the level's id for IsDataReady to compare.
 */
#include "tools/leveleditor/tables/MobFilterDataModel.h"

#include "core/UtilLog.h"

namespace Tolvane::LevelDesign {

MobFilterDataModel& MobFilterDataModel::GetInstance() { return engine::Services::Get<MobFilterDataModel>(); }

void MobFilterDataModel::PrepareLevelMobsData(int64_t levelID) {
  mobFilterHeaderRow = {{"怪名", "模型", "ID", "Lv", "Rank"}, {80, 60, 100, 120, 100}};
  mobDataList = slDataProvider.GetLevelMobDataList(levelID);
  // The sort is stable, so rows with equal ids stay in the order the provider gave them.
  std::ranges::stable_sort(mobDataList, {}, &MobDataRow::id);
  mobModelNameSet.clear();
  for (const MobDataRow& mob : mobDataList) mobModelNameSet.insert(mob.modelName);
  currLevelID = levelID;
  currLvRange = slDataProvider.GetLevelMobsLvRange(levelID);
  UtilLog::Log(" ==== 数据准备阶段 完成 1 === mobDataList size={} currLvRange min:{} max:{}", mobDataList.size(),
               currLvRange.min, currLvRange.max);
}

bool MobFilterDataModel::IsAnyMobSelected() const { return std::ranges::any_of(mobDataList, &MobDataRow::isSelected); }

}  // namespace Tolvane::LevelDesign
