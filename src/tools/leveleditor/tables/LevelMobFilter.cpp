/*
 * Loads the table of monster filters and answers look-ups by level id. The constructor reads the
 * file and RefreshData reads it again, while the getters all go through RowOf and return copies,
 * which a later refresh does not touch.
 */
#include "tools/leveleditor/tables/LevelMobFilter.h"

#include "core/UtilLog.h"
#include "tools/leveleditor/tables/DesignerTable.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/TableConfig.h"

namespace Tolvane::LevelDesign {
namespace {

constexpr size_t kFirstMob = 4;

// Empty cells at the end leave commas that are trimmed: "5001,5002,,," becomes "5001,5002". Gaps
// in the middle stay. A row with too few cells throws in Cell and is skipped.
std::string MobsOf(const DesignerRow& row) {
  std::string ids;
  for (int i = 0; i < TableConfig::mobMaxNum; ++i) ids += row.Cell(kFirstMob + i) + ",";
  ids.erase(ids.find_last_not_of(',') + 1);
  return ids;
}

}  // namespace

LevelMobFilter& LevelMobFilter::GetInstance() { return engine::Services::Get<LevelMobFilter>(); }

LevelMobFilter::LevelMobFilter() {
  UtilLog::Log(" LevelMobFilter loaded.");
  InitParseCSV();
}

void LevelMobFilter::InitParseCSV() {
  const DesignerTable table(LevelDesignConfig::MobFilterFile());
  if (table.IsMissing())
    return UtilLog::LogError("{} 异常, Level Editor将无法工作 {}", LevelDesignConfig::MobFilterFile(),
                             table.LineCount());
  table.ReadInto(mobFilterInfoDict, &DesignerRow::Int64, [](const DesignerRow& row) {
    return FilterData{.idSetString = MobsOf(row), .lvRng = {row.Int(2), row.Int(3)}, .playerCfgID = row.Int(1)};
  });
  isInited = true;
}

void LevelMobFilter::RefreshData() {
  // Without this, ReadInto would refuse each key already held and keep its old row.
  mobFilterInfoDict.Clear();
  InitParseCSV();
}

const FilterData& LevelMobFilter::RowOf(int64_t levelID) const {
  // Static because a reference to it is returned.
  static const FilterData kNone;
  if (const FilterData* row = mobFilterInfoDict.Find(levelID)) return *row;
  UtilLog::LogError("mobFilterInfoDict id miss:{}", levelID);
  return kNone;
}

}  // namespace Tolvane::LevelDesign
