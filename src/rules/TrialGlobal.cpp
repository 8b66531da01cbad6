#include "rules/TrialGlobal.h"

#include "config/ManagerCsv.h"
#include "config/TextLanguage.h"
#include "config/TypeCsvEverydayGames.h"
#include "core/UtilLog.h"
#include "model/GameState.h"

namespace Tolvane {

int TrialGlobal::DaysOf(Games games, int64_t chapter) {
  const TypeCsvEverydayGames* row = GameTables().GetEverydayGames(games);
  if (!row) return 0;
  const std::span<const int64_t> chapters =
      games == kTasks ? std::span<const int64_t>(taskChapterIDs) : std::span<const int64_t>(trialChapterIDs);
  const auto place = std::ranges::find(chapters, chapter) - chapters.begin();
  return row->instance_set_argu(place == std::ssize(chapters) ? 1 : static_cast<int>(place) + 1);
}

std::string TrialGlobal::OpenDays(int mask) {
  using enum Edition::Language;
  const Edition::Language language = TextLanguage(ManagerCsv::language());
  const char* comma = language == cn || language == tw ? "，" : ", ";
  std::string days;
  for (const char* day : {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"}) {
    if (mask & 1) days += (days.empty() ? "" : comma) + GameTables().GetNameStatic(day);
    mask >>= 1;
  }
  UtilLog::Log("str==========================" + days);
  return days;
}

}  // namespace Tolvane
