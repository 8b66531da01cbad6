#include "model/activities/ActivityPlay.h"

#include <gmock/gmock.h>

#include "config/TypeCsvActivityGames.h"
#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "proto/activity_play.pb.h"
#include "proto/timer.pb.h"
#include "support/TestMessage.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class ActivityPlayTest : public testing::Test {
 protected:
  ActivityPlayTest() {
    UseTables({{"ActivityGames", "ID,time_id\n7,70"}, {"InstanceSet", "ID,instance_set_enter_limit\n90,5"}});
    info.GetPlayer().SetActivityStamina(30);
  }
  void Take(const std::string& state) {
    info.SetActivityPlay(ActivityPlay(MessageOf<apmod::ActivityGameInstance>(state)));
  }
  std::vector<int64_t> Hired() {
    std::vector<int64_t> ids;
    for (const auto& hired : info.GetGuild().HiredMercenaryList()[ObservablePlayerGuild::kActivityPlay])
      ids.push_back(hired.ServantCardID * 1000 + hired.ServantWeapons->WeaponCardID());
    return ids;
  }

  engine::World world;
  UserInfo& info = UserInfo::GetInstance();
  ActivityPlay& play = info.getActivityPlay();
};

constexpr const char* kRunning =
    "IsOpen: true ActOpen: true Serial: 7 ActivityStaminaInit: true LastResetTime: 400 TotalCurrency: 50 "
    "UnlockStory: true ConsumedStamina: 60 AttributePointMax: 9 AttributePointNow: 4 AttributeLevel: [1, 0, 2] "
    "AttributeLastRest: 300 AttrResetCount: 2 "
    "AccSet { SetID: 90 Count: 3 Levels { ID: 901 Sweep: true } Levels { ID: 902 BattleCount: 8 } } "
    "MercenaryInfo { ServantInstanceProto { ServantCardID: 1 } ServantInstanceProto { ServantCardID: 2 }"
    "                WeaponInstance { WeaponCardID: 11 } }";

TEST_F(ActivityPlayTest, AStateIsCopiedIntoTheHeldRecord) {
  int told = 0;
  const auto watch = play.Subscribe([&](auto&) { ++told; });
  const auto mode = std::make_shared<ActivityPlayModeData>(ActivityPlayModeType::ActivityPlayMode2);
  play.SetActivityData(mode);
  Take(kRunning);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(play.IsOpen() && play.ActOpen() && play.ActivityStaminaInit() && play.UnlockStory());
  EXPECT_FALSE(play.IsDelayOpen() || play.ActivityStaminaDaily() || play.IsFirstTimeEnter());
  EXPECT_THAT((std::vector<int64_t>{play.Serial(), play.LastResetTime(), play.TotalCurrency(), play.ConsumedStamina(),
                                    play.AccelerateInstanceSet(), play.BattleCount(), play.BattleMax()}),
              ElementsAre(7, 400, 50, 60, 90, 3, 5));
  EXPECT_EQ(play.CsvActivityGames()->ID, 7);
  ASSERT_EQ(play.AccelerateInstanceList().size(), 2u);
  EXPECT_TRUE(play.AccelerateInstanceList()[0].CanSweep);
  EXPECT_EQ(play.AccelerateInstanceList()[1].ID, 902);
  const ActivityAttribute& attributes = *play.ActivityAttribute();
  EXPECT_THAT((std::vector<int64_t>{attributes.LastTimeReset, attributes.AttributePointNow,
                                    attributes.AttributePointMax, attributes.AttrResetCount}),
              ElementsAre(300, 4, 9, 2));
  EXPECT_THAT(attributes.AttributeLevel, ElementsAre(1, 0, 2));
  EXPECT_EQ(info.GetPlayer().ActivityStamina(), 30);
  EXPECT_THAT(Hired(), ElementsAre(1011, 2000)) << "the second one's weapon is missing";

  Take("IsOpen: true ActOpen: true Serial: 8");
  EXPECT_EQ(play.ActivityData(), mode) << "only a reply about the mode replaces it";
  EXPECT_EQ(play.CsvActivityGames()->ID, 7) << "8 has no row";
  EXPECT_THAT(Hired(), ElementsAre());
}

TEST_F(ActivityPlayTest, AfterItsEndRewardsStayAndThenOnlyTheMarks) {
  Take(kRunning);
  Take("DelayOpen: true Serial: 7 AccSet { SetID: 90 Count: 2 }");
  EXPECT_EQ(play.BattleMax(), 5);
  EXPECT_EQ(play.ActivityAttribute(), nullptr);
  EXPECT_EQ(Hired().size(), 2u);
  EXPECT_EQ(info.GetPlayer().ActivityStamina(), 0);

  Take(kRunning);
  info.GetPlayer().SetActivityStamina(30);
  Take("Serial: 7 ActivityStaminaDaily: true TotalCurrency: 50 AccSet { SetID: 90 Count: 2 Levels { ID: 901 } }");
  EXPECT_TRUE(play.ActivityStaminaDaily());
  EXPECT_EQ(play.Serial(), 7);
  EXPECT_EQ(play.TotalCurrency() + play.BattleCount() + play.BattleMax() + play.AccelerateInstanceSet(), 0);
  EXPECT_TRUE(play.AccelerateInstanceList().empty());
  EXPECT_EQ(info.GetPlayer().ActivityStamina(), 0);
}

TEST_F(ActivityPlayTest, ItClosesByItselfAtItsEnd) {
  Take(kRunning);
  const auto runs = [&](double now) {
    GUtilTime::SetServerTime(GUtilTime::UTC_START.ticks / 1e7 + now);
    world.Step(1.1);
    return play.ActOpen();
  };
  EXPECT_TRUE(runs(5000)) << "nothing is known of its end";
  info.SetTimeDatas(MessageOf<timermod::TimeDatas>("Data { key: 70 value { StartTime: 1 } }"));
  EXPECT_TRUE(runs(5000)) << "it has none";
  info.SetTimeDatas(MessageOf<timermod::TimeDatas>("Data { key: 70 value { EndTime: 6000 } }"));
  const ActivityPlay reply(MessageOf<apmod::ActivityGameInstance>(kRunning));
  EXPECT_TRUE(runs(5998));
  EXPECT_FALSE(runs(6001));
  EXPECT_TRUE(reply.ActOpen()) << "only the player's own record keeps watch";
}

TEST_F(ActivityPlayTest, ReadsWrittenTimes) {
  EXPECT_EQ(ActivityPlay::EndTimeToStamp("19700102030405"), 97445);
  EXPECT_EQ(ActivityPlay::EndTimeToStamp("1970010203"), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
