#include "config/TableDates.h"

#include <set>

#include "core/UtilLog.h"
#include "engine/base/DateTime.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct LoggedDates {
  std::set<int64_t> dates;
};

}  // namespace

int64_t TableDates::GetTime(int64_t date) {
  const int64_t utc = GetUtcTime(date);
  return utc == 0 ? 0 : utc - 8 * 3600;
}

int64_t TableDates::GetUtcTime(int64_t date) {
  if (date == 0) return 0;
  auto part = [date](int64_t unit, int64_t count) { return static_cast<int>(date / unit % count); };
  auto time = engine::DateTime::Of(part(10'000'000'000, 10'000), part(100'000'000, 100), part(1'000'000, 100),
                                   part(10'000, 100), part(100, 100), part(1, 100));
  if (!time && engine::Services::Get<LoggedDates>().dates.insert(date).second) UtilLog::LogError("{} is no date", date);
  return time ? time->Unix() : 0;
}

}  // namespace Tolvane
