#include "ui/widgets/UIUtil.h"

#include <set>

#include "config/NeededRow.h"
#include "config/TypeCsvAttributeValue.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/UtilLog.h"

namespace Tolvane {

int64_t UIUtil::GetTime(int64_t date) {
  const int64_t utc = GetUtcTime(date);
  return utc == 0 ? 0 : utc - 8 * 3600;
}

namespace {

struct NoDates {
  std::set<int64_t> told;
};

}  // namespace

int64_t UIUtil::GetUtcTime(int64_t date) {
  if (date == 0) return 0;
  auto part = [date](int64_t unit, int64_t count) { return static_cast<int>(date / unit % count); };
  auto time = engine::DateTime::Of(part(10'000'000'000, 10'000), part(100'000'000, 100), part(1'000'000, 100),
                                   part(10'000, 100), part(100, 100), part(1, 100));
  if (!time && engine::Services::Get<NoDates>().told.insert(date).second) UtilLog::LogError("{} is no date", date);
  return time ? time->Unix() : 0;
}

int UIUtil::GetPCS(int64_t level) {
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  if (!row) return 0;
  float sum = 0;
  int64_t attribute = 0;
  for (int value : {row->hp, row->physical_attack, row->magical_attack, row->physical_defense, row->magical_defense}) {
    const TypeCsvAttributeValue* weight = NeededRow(&ManagerCsv::GetAttributeValue, ++attribute);
    if (weight) sum += static_cast<float>(value) * (static_cast<float>(weight->attr_value) / 10000);
  }
  return engine::Truncate(sum);
}

}  // namespace Tolvane
