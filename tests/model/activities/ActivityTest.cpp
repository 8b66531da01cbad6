#include "model/activities/Activity.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "proto/activity.pb.h"
#include "rules/ActiveInfoHelper.h"
#include "support/TestNative.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kNow = 1767240000;

struct Running {
  int type;
  int64_t id, end = kNow;
};

// 1 has no row; 20 and 21 replace the gold draw, 30 the diamond draw; 40 grants free ones.
class ActivityTest : public testing::Test {
 protected:
  ActivityTest() {
    UseTables({{"Activity", "ID,base_id,type,argument5\n1,20,6,2\n2,20,6,3\n3,21,6,2\n4,30,6,3\n5,40,23,0"}});
    GoTo(kNow);
  }
  static void GoTo(int64_t second) {
    GUtilTime::SetServerTime(static_cast<double>(GUtilTime::UTC_START.ticks / 10'000'000 + second));
  }
  static Activity Of(const std::vector<Running>& all) {
    Activity::Protos protos;
    for (const auto& [type, id, end] : all) {
      activitymod::ActivityInstanceProto& proto = *protos.Add();
      proto.set_activitytype(type), proto.set_baseid(id), proto.set_endtime(end);
    }
    return Activity(protos);
  }

  engine::World world_;
};

TEST_F(ActivityTest, TellsWhichDrawsAreReplacedNow) {
  const Activity activity =
      Of({{6, 1}, {6, 20, kNow - 1}, {5, 50}, {6, 21}, {6, 20}, {6, 30}, {23, 21}, {23, 40}, {6, 31, 0}, {6, 0}});
  EXPECT_THAT(activity.ActIds, ElementsAre(1, 20, 50, 21, 20, 30, 21, 40, 31, 0));
  EXPECT_EQ(activity.GetDrawActReplaceGoldDraw(), 21);
  EXPECT_EQ(activity.GetDrawActReplaceDiamondDraw(), 30);
  EXPECT_EQ(activity.GetDrawActFreeGoldTenDraw(), 40);
  EXPECT_TRUE(activity.IsDrawActivityOpen(1)) << "it needs no row";
  EXPECT_TRUE(activity.IsFreeGold10DrawActivityOpen(40));
  for (int64_t id : {40, 50, 31, 0}) EXPECT_FALSE(activity.IsDrawActivityOpen(id)) << id;
  EXPECT_FALSE(activity.IsFreeGold10DrawActivityOpen(30));
}

TEST_F(ActivityTest, AnActivityClosesByItselfAfterItsLastSecond) {
  const Activity activity = Of({{6, 20}, {23, 40}});
  for (bool open : {true, false}) {
    EXPECT_EQ(activity.IsDrawActivityOpen(), open);
    EXPECT_EQ(activity.IsFreeGold10DrawActivityOpen(), open);
    EXPECT_EQ(activity.GetDrawActReplaceGoldDraw(), open ? 20 : -1);
    EXPECT_EQ(activity.GetDrawActFreeGoldTenDraw(), open ? 40 : -1);
    GoTo(kNow + 1);
  }
  EXPECT_THAT(activity.ActIds, ElementsAre(20, 40));
}

TEST(ActiveInfoHelperTest, KnowsTheLevelsOfActivities) {
  engine::World world;
  UseTables({{"InstanceSet", "ID,instance_set_type\n71,7\n72,7\n21,2"},
             {"Instance", "ID,instance_set_attached\n711,71\n721,72\n211,21"}});
  UserInfo::GetInstance().SetProgress({{{{.ID = 711, .BattleCount = 3}}, {71, 3}}, {{}, {21, 0}}, {{}, {72, 0}}}, 0);
  EXPECT_EQ(ActiveInfoHelper::CheckActivityInstanceClear(711), 3);
  EXPECT_EQ(ActiveInfoHelper::CheckActivityInstanceClear(211), 0);
  EXPECT_EQ(ActiveInfoHelper::CheckActivityInstanceClear(999), 0);
  EXPECT_THAT(ActiveInfoHelper::GetActivityProgressInstanceSet(), ElementsAre(71, 72));
}

TEST(ActiveInfoHelperTest, TellsTheAnalyticsOfJapaneseEditionsAlone) {
  for (const char* channel : {"70", "80"}) {
    engine::World world;
    engine::Options::Set("channelId", channel);
    const auto events = TestNative::AnalyticsEvents();
    ActiveInfoHelper::JPAdjustLoginReward();
    if (std::string(channel) == "70")
      EXPECT_THAT(*events, ElementsAre("m8wqzt"));
    else
      EXPECT_THAT(*events, IsEmpty());
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
