#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/DrawArgu.h"
#include "proto/activity.pb.h"
#include "rules/UserInfoHelper.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

constexpr int64_t kDrawItem = 70, kSpecialItem = 71, kTwiceAsDear = 20, kFreeTen = 40;

class UserInfoHelperDrawsTest : public testing::Test {
 protected:
  using Rules = UserInfoHelper;

  UserInfoHelperDrawsTest() {
    UseTables({{"Constant",
                "ID,value2,value3\nRMB_DRAW_ITEM,70,0\nDRAW_COST_MULTI_SPECIAL,71,0\nDRAW_COST_SINGLE_GOLD,0,100\n"
                "DRAW_COST_MULTI_GOLD_TEN,0,900\nDRAW_COST_SINGLE_DIAMOND,0,2\nDRAW_COST_MULTI_DIAMOND,0,20\n"
                "DRAW_TIMES_GOLD,0,5\nDRAW_TIMES_DIAMOND,0,1\nDRAW_COOLDOWN_GOLD,0,600"},
               {"Item", "ID,max_stack\n70,999\n71,999"},
               {"Activity", "ID,base_id,type,argument4\n1,20,6,2\n2,40,23,3"}});
    GoTo(7, 12);
  }
  // In March 2026, whose 7th is a Saturday, on the edition's calendar
  static void GoTo(int day, int hour) {
    const auto time = engine::DateTime::Of(2026, 3, day, hour)->AddSeconds(-3600 * GUtilTime::HourOffset());
    GUtilTime::SetServerTime(static_cast<double>(time.ticks / 10'000'000));
  }
  static void Open(int type, int64_t activity) {
    Activity::Protos running;
    activitymod::ActivityInstanceProto& proto = *running.Add();
    proto.set_activitytype(type), proto.set_baseid(activity), proto.set_endtime(GUtilTime::toUtcTimestamp() + 60);
    UserInfo::GetInstance().SetActivity(Activity(running));
  }
  static void Hold(int64_t item, int count) {
    Package& bag = UserInfo::GetInstance().GetPackage();
    bag.ChangeItemCount(item, count - bag.GetItemNum(item));
  }
  static void ExpectSteps(int kind, const std::vector<CheckStep>& steps, int64_t activity = 0) {
    SCOPED_TRACE("kind " + std::to_string(kind));
    Tolvane::ExpectSteps([=] { return Rules::CanDraw({kind, activity}); }, steps);
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }

  engine::World world_;
};

TEST_F(UserInfoHelperDrawsTest, WhatEachKindTakes) {
  for (int kind : {0, 7, 14, -1}) ExpectSteps(kind, {{"CE40801"}});
  ExpectSteps(1, {{"CE40802", [] { player().SetGold(100); }}, {"0"}});
  ExpectSteps(2, {{"CE40802", [] { player().SetGold(900); }}, {"0"}});
  ExpectSteps(3, {{"CE40803", [] { Hold(kDrawItem, 1); }}, {"CE40803", [] { Hold(kDrawItem, 2); }}, {"0"}});
  ExpectSteps(4, {{"CE40803", [] { Hold(kDrawItem, 20); }}, {"0"}});
  ExpectSteps(12, {{"CE45001", [] { Hold(kSpecialItem, 1); }}, {"0"}});
}

TEST_F(UserInfoHelperDrawsTest, ActivitiesHaveToRunFirst) {
  ExpectSteps(8,
              {{"CE41901", [] { Open(6, kTwiceAsDear); }},
               {"CE40803", [] { Hold(kDrawItem, 3); }},
               {"CE40803", [] { Hold(kDrawItem, 4); }},
               {"0"}},
              kTwiceAsDear);
  ExpectSteps(9, {{"CE40803", [] { Hold(kDrawItem, 40); }}, {"0"}}, kTwiceAsDear);
  EXPECT_EQ(Rules::CanDraw({9, kFreeTen}), "CE41901");
  EXPECT_EQ(Rules::ActivityDrawMultyArgu(kFreeTen), 1);

  Hold(kDrawItem, 0);
  ExpectSteps(10, {{"CE41901", [] { UserInfo::GetInstance().getActivityPlay().SetActOpen(true); }},
                   {"CE40803", [] { Hold(kDrawItem, 2); }},
                   {"0"}});
  ExpectSteps(11, {{"CE40803", [] { Hold(kDrawItem, 20); }}, {"0"}});
}

TEST_F(UserInfoHelperDrawsTest, FreeOnesAreCountedAndCoolDown) {
  player().SetFreeGoldDrawTime(5);
  player().SetCDGoldDraw(GUtilTime::toUtcTimestamp() - 599);
  ExpectSteps(5, {{"CE40804", [] { player().SetFreeGoldDrawTime(4); }},
                  {"CE40804", [] { player().SetCDGoldDraw(GUtilTime::toUtcTimestamp() - 600); }},
                  {"0"}});
  player().SetFreeRMBDrawTime(1);
  ExpectSteps(6, {{"CE40804", [] { player().SetFreeRMBDrawTime(0); }}, {"0"}});
  player().SetFreeGold10DrawTimes(3);
  ExpectSteps(
      13, {{"CE40804", [] { Open(23, kFreeTen); }}, {"CE40804", [] { player().SetFreeGold10DrawTimes(2); }}, {"0"}});
}

TEST_F(UserInfoHelperDrawsTest, VipLevelsAndWeekendsGiveMore) {
  struct Case {
    int vip, day, hour, gold, diamond;
  } cases[] = {
      {0, 7, 12, 5, 1}, {1, 7, 12, 6, 1}, {2, 7, 12, 6, 1}, {3, 7, 12, 6, 2},
      {3, 7, 0, 6, 2},  {3, 8, 23, 6, 2}, {3, 9, 0, 6, 1},
  };
  player().SetFreeGoldDrawTime(7);
  for (const Case& each : cases) {
    player().SetVip(each.vip);
    GoTo(each.day, each.hour);
    EXPECT_EQ(Rules::FreeGoldDrawMaxTime(), each.gold) << "VIP " << each.vip;
    EXPECT_EQ(Rules::FreeRmbDrawMaxTime(), each.diamond) << each.day << "th, VIP " << each.vip;
    EXPECT_EQ(Rules::FreeGoldDrawRemainTime(), each.gold - 7);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
