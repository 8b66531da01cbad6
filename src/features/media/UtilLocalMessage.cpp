#include "features/media/UtilLocalMessage.h"

#include "assets/AssetsManager.h"
#include "config/UtilCsvReader.h"
#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/time/Time.h"
#include "engine/types/TypeInfo.h"
#include "features/media/LocalNotifications.h"

namespace Tolvane {

using engine::DateTime;

namespace {

enum RowType { kDailyRow = 1, kWeeklyRow, kDatedRow };

constexpr int64_t kTicks = 10'000'000;  // of a second
constexpr int64_t kHour = 3600, kDay = 24 * kHour;
constexpr int kOnceID = 1, kRepeatingID = 2;

// Its parts are numbers between separators, such as "1|08:30".
int Number(std::string_view text, size_t from, size_t count) {
  const auto number = from + count <= text.size() ? engine::Text::ToInt(text.substr(from, count)) : std::nullopt;
  if (!number || *number < 0) throw std::invalid_argument("no time: " + std::string(text));
  return *number;
}

int64_t SecondOfDay(std::string_view time) {
  const size_t colon = std::min(time.find(':'), time.size());
  const int hour = Number(time, 0, colon),
            minute = Number(time, colon + 1, time.size() - std::min(time.size(), colon + 1));
  if (hour > 23 || minute > 59) throw std::invalid_argument("no time: " + std::string(time));
  return hour * kHour + minute * 60;
}

// The first moment after `now` at that second of a day, on any day or on that weekday.
DateTime NextDay(DateTime now, int64_t second, std::optional<int> weekday) {
  DateTime next{now.ticks - now.ticks % (kDay * kTicks) + second * kTicks};
  while (next <= now || (weekday && next.Weekday() != *weekday)) next.ticks += kDay * kTicks;
  return next;
}

DateTime Dated(std::string_view time) {
  const auto moment = DateTime::Of(Number(time, 0, 4), Number(time, 4, 2), Number(time, 6, 2), Number(time, 8, 2),
                                   Number(time, 10, 2), Number(time, 12, 2));
  if (!moment) throw std::invalid_argument("no date: " + std::string(time));
  return *moment;
}

std::optional<DateTime> NextLocalTime(const TypeCsvPush& row, DateTime now) {
  if (row.type == kDailyRow) return NextDay(now, SecondOfDay(row.time), std::nullopt);
  if (row.type == kWeeklyRow) {
    const size_t bar = std::min(row.time.find('|'), row.time.size());
    const int weekday = Number(row.time, 0, bar);
    if (weekday > 6 || bar == row.time.size()) throw std::invalid_argument("no weekday: " + row.time);
    return NextDay(now, SecondOfDay(std::string_view(row.time).substr(bar + 1)), weekday);
  }
  if (row.type != kDatedRow) return std::nullopt;
  const DateTime moment = Dated(row.time);
  return moment > now ? std::optional(moment) : std::nullopt;
}

std::vector<TypeCsvPush> RowsOf(const std::vector<TypeCsvPush>& table, int group) {
  std::vector<TypeCsvPush> rows;
  std::ranges::copy_if(table, std::back_inserter(rows),
                       [group](const auto& row) { return row.channel_group == group; });
  return rows;
}

}  // namespace

void UtilLocalMessage::Awake() {
  Owner()->KeepAcrossScenes();
  cleanNotification();
}

void UtilLocalMessage::Start() {
  const UtilCsvReader reader(AssetsManager::LoadText("Config/ClientExel/Push.csv").value_or(""));
  const auto table = reader.getTableAndNew<TypeCsvPush>();
  _csvPushList = RowsOf(table, Edition::channel_group());
  if (_csvPushList.empty()) _csvPushList = RowsOf(table, 0);
  if (_csvPushList.empty()) _csvPushList = table;
}

std::optional<DateTime> UtilLocalMessage::NextTime(const TypeCsvPush& row, DateTime utc, int hourOffset) {
  const int64_t offset = hourOffset * kHour * kTicks;
  const auto local = NextLocalTime(row, {utc.ticks + offset});
  return local ? std::optional(DateTime{local->ticks - offset}) : std::nullopt;
}

void UtilLocalMessage::OnPause(bool paused) {
  if (!paused) return cleanNotification();
  for (const TypeCsvPush& row : _csvPushList) {
    try {
      const auto date = NextTime(row, engine::Time::Utc(), GUtilTime::HourOffset());
      if (date) notificationMessage(row.title, row.content, *date, static_cast<Repeat>(row.type % kDatedRow));
    } catch (const std::exception& error) {
      UtilLog::LogError("reminder {}: {}", row.ID, error.what());
    }
  }
  UtilLog::Log("{} reminders wait", LocalNotifications::Waiting().size());
}

void UtilLocalMessage::notificationMessage(const std::string& title, const std::string& message, DateTime date,
                                           Repeat repeat) {
  constexpr Color kRed{1, 68 / 255.f, 68 / 255.f, 1};
  constexpr int64_t kIntervals[] = {0, kDay, 7 * kDay};
  const int64_t delay = (date.ticks - engine::Time::Utc().ticks) / kTicks;
  if (delay <= 0) return;
  LocalNotifications::Send({.id = repeat == kOnce ? kOnceID : kRepeatingID,
                            .delay = delay,
                            .interval = kIntervals[repeat],
                            .title = title,
                            .message = message,
                            .background = kRed});
}

void UtilLocalMessage::cleanNotification() {
  LocalNotifications::Cancel(kOnceID);
  LocalNotifications::Cancel(kRepeatingID);
}

void UtilLocalMessage::Describe(engine::TypeInfo<UtilLocalMessage>& type) {
  METHODS(notificationMessage, cleanNotification);
}

}  // namespace Tolvane
