// A moment on the calendar.
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

template <class T>
class TypeInfo;

// Ticks of 100 ns since 0001-01-01 00:00, up to the end of the year 9999. It knows no time zone of its own.
struct DateTime {
  int64_t ticks = 0;

  static DateTime FromUnix(int64_t seconds);  // Clamped to the calendar's range, as is AddSeconds.
  int64_t Unix() const;
  DateTime AddSeconds(double seconds) const;

  static std::optional<DateTime> Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Weekday() const;    // Sunday is 0
  int DayNumber() const;  // whole days since 0001-01-01

  // Replaces yyyy yy MM dd HH hh mm ss fff; other characters are copied.
  std::string Format(std::string_view format) const;
  static std::optional<DateTime> Parse(std::string_view text, std::string_view format);

  auto operator<=>(const DateTime&) const = default;
  static void Describe(TypeInfo<DateTime>& type);
};

}  // namespace engine
