#include "model/player/ProtocolConstant.h"

#include <gmock/gmock.h>

#include "config/TypeCsvOP.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST(ProtocolConstantTest, ALoginTimeSetsTheServerClock) {
  engine::World world;
  world.Step(5);
  ProtocolConstant& session = ProtocolConstant::Instance();
  EXPECT_THROW(session.SetTimestamp("soon"), std::invalid_argument);
  EXPECT_EQ(session.Timestamp(), "");
  session.SetTimestamp("1767240000");
  EXPECT_EQ(session.LoginServerTime.Format("yyyy-MM-dd HH:mm:ss"), "2026-01-01 04:00:00");
  EXPECT_EQ(session.TimeFromStartWhenGetLoginServerTime, 5);
  world.Steps(60);
  EXPECT_EQ(GUtilTime::toUtcTimestamp(), 1767240002);
}

TEST(ProtocolConstantTest, ThePackageTellsTheEdition) {
  const struct {
    const char *package, *channel;
    int bundle;
    const char* platform;
  } cases[] = {
      {"com.brevandor.zr.apple", "22", 1, "1"},
      {"com.brevandor.zr.android.cn99", "99", 3, "2"},
      {"com.brevandor.zr.one.kr", "80", 4, "2"},
      {"org.example.publisher", "71", 4, "1"},
      {"org.example.en07", "62", 7, "2"},
      {"org.example.xy", "70", 0, "2"},
      {"", "23", 0, "2"},
  };
  for (const auto& each : cases) {
    engine::World world;
    engine::Options::Set("packageId", each.package);
    engine::Options::Set("packageId.kr.publisher", "org.example.publisher");
    engine::Options::Set("channelId", each.channel);
    EXPECT_EQ(ProtocolConstant::GetBundleID(), each.bundle) << each.package;
    EXPECT_EQ(ProtocolConstant::CurrentPlatForm(), each.platform) << each.package;
  }
}

// The opening video that plays, and what the player has to do with it.
TEST(ProtocolConstantTest, ChoosesTheOpeningVideo) {
  constexpr const char* kVideos =
      "ID,channel_group,start_date,end_date\n"
      "1,0,0,0\n"
      "5,0,0,0\n"
      "9,0,20200110000000,20200120000000\n"
      "12,0,20200201000000,20200210000000";
  const auto day = [](int month, int day) { return *engine::DateTime::Of(2020, month, day, 12); };
  struct Choice {
    int video;
    engine::DateTime at;
  };
  const struct {
    const char* what;
    std::vector<Choice> choices;
    engine::DateTime now;
    int plays, andThen;
  } cases[] = {
      {"nothing chosen", {}, day(1, 5), 1, 1},
      {"nothing chosen while one runs", {}, day(1, 15), 9, 9},
      {"an ordinary one", {{5, day(1, 5)}}, day(1, 6), 5, 5},
      {"a new one replaces an older choice", {{5, day(1, 5)}}, day(1, 15), 9, 9},
      {"and goes when it ends", {{5, day(1, 5)}}, day(1, 25), 5, 5},
      {"a choice made while it runs stays", {{5, day(1, 12)}}, day(1, 15), 5, 5},
      {"one with dates counts while it runs", {{5, day(1, 5)}, {9, day(1, 12)}}, day(1, 15), 9, 9},
      {"behind it comes the last one without", {{5, day(1, 5)}, {9, day(1, 12)}}, day(1, 25), 5, 5},
      {"none", {{0, day(1, 5)}}, day(1, 6), 0, 0},
      {"none, but each new one is offered once", {{0, day(1, 5)}}, day(1, 15), 9, 0},
  };
  for (const auto& each : cases) {
    engine::World world({.utc = each.now});
    UseTables({{"OP", kVideos}});
    for (const Choice& choice : each.choices) {
      ProtocolConstant::SetSaveCvID(choice.video);
      ProtocolConstant::SetSaveTime(static_cast<int>(choice.at.Unix()));
    }
    EXPECT_EQ(ProtocolConstant::SaveCvID(), each.plays) << each.what;
    EXPECT_EQ(ProtocolConstant::SaveCvID(), each.andThen) << each.what;
  }

  engine::World world({.utc = day(2, 5)});
  UseTables({{"OP", kVideos}});
  std::vector<int64_t> offered;
  for (const TypeCsvOP* video : ProtocolConstant::GetRealList()) offered.push_back(video->ID);
  EXPECT_THAT(offered, testing::ElementsAre(1, 5, 12));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
