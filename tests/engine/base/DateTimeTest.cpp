#include "engine/base/DateTime.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

TEST(DateTimeTest, KnowsTheCalendar) {
  EXPECT_EQ(DateTime::FromUnix(0).ticks, 62'135'596'800 * 10'000'000);
  EXPECT_EQ(DateTime::Of(1970, 1, 1)->Unix(), 0);
  EXPECT_EQ(DateTime::Of(1969, 12, 31, 23, 59, 59)->Unix(), -1);
  EXPECT_EQ(DateTime::Of(1, 1, 1)->ticks, 0);

  DateTime leapDay = *DateTime::Of(2020, 2, 29, 13, 5, 9);
  EXPECT_EQ(leapDay.AddSeconds(86400).Format("yyyy-MM-dd HH:mm:ss"), "2020-03-01 13:05:09");
  EXPECT_EQ(leapDay.AddSeconds(-0.5).Format("ss.fff"), "08.500");
  EXPECT_EQ(leapDay.Weekday(), 6);
  EXPECT_EQ(DateTime::Of(2024, 3, 10)->Weekday(), 0);
  EXPECT_EQ(DateTime::Of(2020, 3, 1)->DayNumber() - leapDay.DayNumber(), 1);
  EXPECT_LT(leapDay, leapDay.AddSeconds(1e-7));
}

TEST(DateTimeTest, RefusesDaysThatAreNone) {
  EXPECT_FALSE(DateTime::Of(2020, 2, 30));
  EXPECT_FALSE(DateTime::Of(2021, 2, 29));
  EXPECT_FALSE(DateTime::Of(1900, 2, 29));
  EXPECT_FALSE(DateTime::Of(2020, 0, 1));
  EXPECT_FALSE(DateTime::Of(2020, 257, 1));
  EXPECT_FALSE(DateTime::Of(0, 1, 1));
  EXPECT_FALSE(DateTime::Of(10000, 1, 1));
  EXPECT_FALSE(DateTime::Of(2020, 1, 1, 24));
}

TEST(DateTimeTest, StaysOnTheCalendar) {
  constexpr auto kMost = std::numeric_limits<int64_t>::max();
  EXPECT_EQ(DateTime::FromUnix(kMost).Format("yyyy-MM-dd HH:mm:ss"), "9999-12-31 23:59:59");
  EXPECT_EQ(DateTime::FromUnix(-kMost).ticks, 0);
  EXPECT_EQ(DateTime::FromUnix(0).AddSeconds(1e300).Year(), 9999);
  EXPECT_EQ(DateTime::FromUnix(0).AddSeconds(-1e300).ticks, 0);
  EXPECT_EQ(DateTime::FromUnix(5).AddSeconds(std::numeric_limits<double>::quiet_NaN()).Unix(), 5);
}

TEST(DateTimeTest, FormatsAndParsesAlike) {
  DateTime time = DateTime::Of(2023, 7, 4, 21, 8, 6)->AddSeconds(0.042);
  const struct {
    const char *format, *text;
    bool whole;  // tells all of the moment
  } cases[] = {
      {"yyyy-MM-dd HH:mm:ss.fff", "2023-07-04 21:08:06.042", true},
      {"yyMMdd-HHmmssfff", "230704-210806042", true},
      {"yyyy年MM月dd日", "2023年07月04日", false},
      {"hh:mm", "09:08", false},
      {"d/M T", "d/M T", false},
  };
  for (const auto& [format, text, whole] : cases) {
    EXPECT_EQ(time.Format(format), text);
    auto parsed = DateTime::Parse(text, format);
    ASSERT_TRUE(parsed) << format;
    EXPECT_EQ(parsed->Format(format), text);
    EXPECT_EQ(*parsed == time, whole);
  }
  EXPECT_EQ(DateTime::Parse("12:30", "hh:mm")->Hour(), 0);

  for (const char* text : {"", "2023-7-04", "2023-02-30", "2023-07-04 ", "2023-07-0x", "-023-07-04", "2023/07/04"}) {
    EXPECT_FALSE(DateTime::Parse(text, "yyyy-MM-dd")) << text;
  }
}

}  // namespace
}  // namespace engine
