/*
 * Turns rows of the client's tables into the plain rows that the windows list. DataQuery reads the
 * tables and keeps no state, while SelectLevelDataProvider adds what the mob filter knows of a
 * level: its monster ids and level range. RefreshData therefore renews the filter alone; the table
 * queries run afresh at each call.
 */
#include "tools/leveleditor/tables/SelectLevelDataProvider.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvMob.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"

namespace Tolvane::LevelDesign {

std::vector<LevelSetDataRow> DataQuery::GetLevelSetList() const {
  std::vector<LevelSetDataRow> sets;
  for (const TypeCsvInstanceSet* set : GameTables().GetAllInstanceSet())
    sets.emplace_back(set->ID, set->instance_set_type, GameTables().GetName(set->instance_set_chinesename));
  return sets;
}

std::vector<LevelDetailDataRow> DataQuery::GetLevelDetailList(int64_t levelSetID) const {
  std::vector<LevelDetailDataRow> levels;
  for (const TypeCsvInstance* level : GameTables().GetInstanceAll(levelSetID))
    levels.emplace_back(level->ID, level->instance_type, GameTables().GetName(level->instance_desc),
                        level->instance_mob_config);
  return levels;
}

std::vector<MobDataRow> DataQuery::GetLevelMobDataList(const std::string& mobIDSetStr, MobLvRange rng) const {
  std::vector<MobDataRow> mobs;
  // The result follows the order of the string, and an id that is listed twice gives two rows. A
  // part that is not a number is skipped without a log entry.
  for (const std::string& part : engine::Text::Split(mobIDSetStr, ",")) {
    const std::optional<int64_t> id = engine::Text::ToInt64(part);
    if (!id) continue;
    // Every row gets the same range, because rng belongs to the level and not to the monster.
    if (const TypeCsvMob* mob = GameTables().GetMobDictionary().Find(*id))
      mobs.push_back({*id, mob->developer_name, mob->model, mob->icon, rng, 1});
    else
      engine::Log::Error("filter内的ID 不存在于怪物表中,ID={}", *id);
  }
  return mobs;
}

SelectLevelDataProvider& SelectLevelDataProvider::GetInstance() {
  return engine::Services::Get<SelectLevelDataProvider>();
}

std::vector<LevelSetDataRow> SelectLevelDataProvider::GetLevelSetList() const {
  UtilLog::Log("===获取关卡集信息=== ");
  return dqAgent.GetLevelSetList();
}

std::vector<LevelDetailDataRow> SelectLevelDataProvider::GetLevelDetailList(int64_t levelSetID) const {
  return dqAgent.GetLevelDetailList(levelSetID);
}

std::vector<MobDataRow> SelectLevelDataProvider::GetLevelMobDataList(int64_t levelID) const {
  // Both arguments must come from the same levelID, since the ids and the range are joined in each
  // row.
  return dqAgent.GetLevelMobDataList(GetLevelMobsIDSetStr(levelID), GetLevelMobsLvRange(levelID));
}

}  // namespace Tolvane::LevelDesign
