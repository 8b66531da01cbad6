#include "core/GUtilTime.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "core/retired/TimeTool.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"

namespace Tolvane {
namespace {

constexpr double kUnix = 62'135'596'800;  // the start of Unix time on the server's scale

TEST(GUtilTimeTest, TheServerClockRunsOnWithRealTime) {
  engine::World world;
  world.Steps(1, 0.25);
  EXPECT_EQ(GUtilTime::toUtcTimestamp(), -62'135'596'800) << "never set: it counts from the year 1";

  GUtilTime::SetServerTime(kUnix + 1'500'000'000);
  EXPECT_EQ(GUtilTime::toUtcTimestamp(), 1'500'000'000);
  engine::Time::SetScale(0);
  world.Steps(300);
  EXPECT_EQ(GUtilTime::toUtcTimestamp(), 1'500'000'010);
  EXPECT_EQ(GUtilTime::serverTimeFormat().Format("yyyy-MM-dd HH:mm:ss"), "2017-07-14 02:40:10");
  EXPECT_NEAR(GUtilTime::timeForamt(kUnix + 1'500'000'060), 50, 1e-3);
  EXPECT_EQ(GUtilTime::timeForamt(kUnix), 0);
}

TEST(GUtilTimeTest, EachEditionShowsTheHoursOfItsRegion) {
  struct Case {
    const char *channel, *zone;  // of the device; east of UTC is negative in this notation
    int offset;
  } cases[] = {{"25", "XXX-2", 8},    {"60", "XXX-2", 8},   {"70", "XXX-2", 9}, {"80", "XXX-2", 9},
               {"62", "XXX-2:30", 2}, {"62", "XXX-12", 12}, {"62", "XXX5", 0},  {"61", "XXX5", 8}};
  const char* before = std::getenv("TZ");
  std::string kept = before ? before : "";
  for (const Case& each : cases) {
    engine::World world;
    engine::Options::Set("channelId", each.channel);
    setenv("TZ", each.zone, 1);
    EXPECT_EQ(GUtilTime::HourOffset(), each.offset) << each.channel << " at " << each.zone;
    setenv("TZ", "XXX-7", 1);
    EXPECT_EQ(GUtilTime::HourOffset(), each.offset) << "found once";
    EXPECT_EQ(GUtilTime::serverTimeLocalTime().Hour(), each.offset);
  }
  before ? setenv("TZ", kept.c_str(), 1) : unsetenv("TZ");
}

TEST(TimeToolTest, CountsSecondsWhileItRuns) {
  engine::World world;
  engine::Options::Set("channelId", "70");
  EXPECT_EQ(TimeTool::SyncFromServer(100), engine::DateTime::FromUnix(100 + 9 * 3600));
  TimeTool::Start();
  TimeTool::Start();
  world.Steps(31);
  EXPECT_EQ(TimeTool::ServerTime().Unix(), 101 + 9 * 3600);
  TimeTool::Stop();
  world.Steps(60);
  EXPECT_EQ(TimeTool::SyncFromServer("").Unix(), 101 + 9 * 3600);
}

}  // namespace
}  // namespace Tolvane
