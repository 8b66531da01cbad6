#include "engine/base/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>

#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t kSecond = 10'000'000, kDay = 86'400 * kSecond;
constexpr int64_t kUnixStart = 62'135'596'800;  // seconds from the year 1 to 1970
constexpr sys_days kFirstDay{std::chrono::year(1) / 1 / 1};
constexpr int64_t kEnd = (sys_days(std::chrono::year(10000) / 1 / 1) - kFirstDay).count() * kDay;

year_month_day DateOf(DateTime time) { return kFirstDay + std::chrono::days(time.DayNumber()); }

}  // namespace

DateTime DateTime::FromUnix(int64_t seconds) {
  return {(std::clamp(seconds, -kUnixStart, kEnd / kSecond - 1 - kUnixStart) + kUnixStart) * kSecond};
}

int64_t DateTime::Unix() const { return ticks / kSecond - kUnixStart; }

DateTime DateTime::AddSeconds(double seconds) const {
  double moved = std::round(seconds * kSecond);
  if (std::isnan(moved)) return *this;
  if (moved >= static_cast<double>(kEnd - ticks)) return {kEnd - 1};
  if (moved <= static_cast<double>(-ticks)) return {0};
  return {ticks + static_cast<int64_t>(moved)};
}

std::optional<DateTime> DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  auto within = [](int value, int from, int to) { return value >= from && value <= to; };
  if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31)) return std::nullopt;
  if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return std::nullopt;
  year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  if (!date.ok()) return std::nullopt;
  return DateTime{(sys_days(date) - kFirstDay).count() * kDay + (hour * 3600 + minute * 60 + second) * kSecond};
}

int DateTime::Year() const { return static_cast<int>(DateOf(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(*this).day())); }
int DateTime::Hour() const { return static_cast<int>(ticks % kDay / (3600 * kSecond)); }
int DateTime::Minute() const { return static_cast<int>(ticks / (60 * kSecond) % 60); }
int DateTime::Second() const { return static_cast<int>(ticks / kSecond % 60); }
int DateTime::Weekday() const { return (DayNumber() + 1) % 7; }  // the first day was a Monday
int DateTime::DayNumber() const { return static_cast<int>(ticks / kDay); }

namespace {

enum Part {
  kYear,
  kShortYear,
  kMonth,
  kDayOfMonth,
  kHour,
  kHour12,
  kMinute,
  kSecondOfMinute,
  kMillisecond,
  kPartCount
};

struct Letters {
  std::string_view letters;
  Part part;
  int (*read)(DateTime);
};

constexpr Letters kLetters[] = {
    {"yyyy", kYear, [](DateTime time) { return time.Year(); }},
    {"yy", kShortYear, [](DateTime time) { return time.Year() % 100; }},
    {"MM", kMonth, [](DateTime time) { return time.Month(); }},
    {"dd", kDayOfMonth, [](DateTime time) { return time.Day(); }},
    {"HH", kHour, [](DateTime time) { return time.Hour(); }},
    {"hh", kHour12, [](DateTime time) { return (time.Hour() + 11) % 12 + 1; }},
    {"mm", kMinute, [](DateTime time) { return time.Minute(); }},
    {"ss", kSecondOfMinute, [](DateTime time) { return time.Second(); }},
    {"fff", kMillisecond, [](DateTime time) { return static_cast<int>(time.ticks / 10'000 % 1000); }},
};

const Letters* LettersAt(std::string_view format) {
  auto found = std::find_if(std::begin(kLetters), std::end(kLetters),
                            [&](const Letters& row) { return format.starts_with(row.letters); });
  return found == std::end(kLetters) ? nullptr : found;
}

}  // namespace

std::string DateTime::Format(std::string_view format) const {
  std::string text;
  while (!format.empty()) {
    const Letters* row = LettersAt(format);
    if (!row) {
      text += format.front();
      format.remove_prefix(1);
      continue;
    }
    std::string digits = std::to_string(row->read(*this));
    text.append(row->letters.size() - digits.size(), '0').append(digits);
    format.remove_prefix(row->letters.size());
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view format) {
  int parts[kPartCount] = {1, -1, 1, 1, 0, -1, 0, 0, 0};
  while (!format.empty()) {
    const Letters* row = LettersAt(format);
    size_t length = row ? row->letters.size() : 1;
    if (text.size() < length) return std::nullopt;
    if (row) {
      const char* end = text.data() + length;
      if (text.front() == '-' || std::from_chars(text.data(), end, parts[row->part]).ptr != end) return std::nullopt;
    } else if (text.front() != format.front()) {
      return std::nullopt;
    }
    text.remove_prefix(length);
    format.remove_prefix(length);
  }
  if (!text.empty() || parts[kHour12] > 12) return std::nullopt;

  if (int year = parts[kShortYear]; year >= 0) parts[kYear] = year + (year < 30 ? 2000 : 1900);
  if (int hour = parts[kHour12]; hour >= 0) parts[kHour] = hour % 12;  // the first half of the day
  auto time = Of(parts[kYear], parts[kMonth], parts[kDayOfMonth], parts[kHour], parts[kMinute], parts[kSecondOfMinute]);
  if (time) time->ticks += parts[kMillisecond] * 10'000;
  return time;
}

void DateTime::Describe(TypeInfo<DateTime>& type) {
  METHODS(Unix, AddSeconds, Format);
  type.Property("Year", &DateTime::Year, nullptr).Property("Month", &DateTime::Month, nullptr);
  type.Property("Day", &DateTime::Day, nullptr).Property("Weekday", &DateTime::Weekday, nullptr);
  type.Property("Hour", &DateTime::Hour, nullptr).Property("Minute", &DateTime::Minute, nullptr);
  type.Property("Second", &DateTime::Second, nullptr);
}

}  // namespace engine
