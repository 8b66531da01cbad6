#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "rules/UserInfoHelper.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Levels 11 (main) and 12 (elite) of the main chapter 501, 31 of the daily one 503. Level 11 opens chapter 502.
class UserInfoHelperLevelsTest : public testing::Test {
 protected:
  using Rules = UserInfoHelper;

  UserInfoHelperLevelsTest() {
    UseTables({{"Constant", "ID,value2,value3\nFIRST_MAIN_INSTANCE_SET,501,0\nSTAMINA_EVERYDAY,0,2"},
               {"InstanceSet",
                "ID,instance_set_type,instance_set_next,front_instance,instance_set_enter_level\n"
                "501,1,502,11,1\n502,1,0,0,5\n503,2,0,0,3"},
               {"Instance",
                "ID,instance_set_attached,instance_type,instance_enter_level,instance_enter_limit,instance_repeatable,"
                "instance_stamina_victory,instance_stamina_enter\n"
                "11,501,2,9,0,1,4,2\n12,501,3,9,3,1,4,2\n13,501,2,0,0,0,0,0\n31,503,5,9,3,1,4,2"},
               {"Diamond", "ID,gold_diamond,stamina_diamond\n1,10,20\n2,30,40"}});
    UserInfo::GetInstance().SetProgress({}, 0);
    player().SetLevel(1);
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static ObservableSingleLevel& level(int64_t id) { return *UserInfo::GetInstance().GetProgress().GetLevelByID(id); }

  engine::World world_;
};

TEST_F(UserInfoHelperLevelsTest, CanLevelBattle) {
  EXPECT_EQ(Rules::CanLevelBattle(99), "CE41101");
  level(31).SetBattleCount(4);  // one more than the limit
  ExpectSteps([] { return Rules::CanLevelBattle(31); }, {{"CE41103", [] { level(31).SetUnLocok(true); }},
                                                         {"CE41106", [] { level(31).SetBattleCount(3); }},
                                                         {"CE41106", [] { level(31).SetBattleCount(2); }},
                                                         {"CE41107", [] { player().SetLevel(9); }},
                                                         {"CE41108", [] { player().SetStamina(6); }},
                                                         {"0"}});
  player().SetLevel(1);
  level(11).SetUnLocok(true);
  EXPECT_EQ(Rules::CanLevelBattle(11), "0") << "main levels open by the story alone";
}

TEST_F(UserInfoHelperLevelsTest, CanSweep) {
  EXPECT_EQ(Rules::CanSweep(99, 1), "CE41101");
  EXPECT_EQ(Rules::CanSweep(13, 1), "CE41109");
  EXPECT_EQ(Rules::CanSweep(31, 1), "CE41110");
  level(12).SetBattleCount(3);
  EXPECT_EQ(Rules::CanSweep(12, 3), "CE41111") << "only a single sweep is counted";
  ExpectSteps([] { return Rules::CanSweep(12, 1); }, {{"CE41106", [] { level(12).SetBattleCount(2); }},
                                                      {"CE41111", [] { level(12).SetIsClear(true); }},
                                                      {"CE41108", [] { player().SetStamina(6); }},
                                                      {"0"}});
  EXPECT_EQ(Rules::CanSweep(12, 3), "CE41108");
  player().SetStamina(18);
  EXPECT_EQ(Rules::CanSweep(12, 3), "0");
}

TEST_F(UserInfoHelperLevelsTest, IsInstanceSetUnlock) {
  EXPECT_EQ(Rules::IsInstanceSetUnlock(599), "CE41112");
  ExpectSteps([] { return Rules::IsInstanceSetUnlock(502); },
              {{"CE41112", [] { level(11).SetUnLocok(true); }}, {"CE41113", [] { player().SetLevel(5); }}, {"0"}});
  EXPECT_EQ(Rules::IsInstanceSetUnlock(503), "0") << "no level opens it";
}

TEST_F(UserInfoHelperLevelsTest, TheNextPurchaseOfTheDayHasItsPrice) {
  ExpectSteps([] { return Rules::CanBuyGold(); }, {{"CE40901", [] { player().SetDiamond(10); }},
                                                   {"0", [] { player().SetBuyGoldTime(1); }},
                                                   {"CE40901", [] { player().SetRealRmb(20); }},
                                                   {"0", [] { player().SetBuyGoldTime(2); }},
                                                   {"CE40901"}});  // there is no third
  player().SetBuyVitTime(2);
  ExpectSteps([] { return Rules::CanBuyStamina(); },
              {{"CE40904", [] { player().SetBuyVitTime(1); }}, {"CE40903", [] { player().SetRealRmb(30); }}, {"0"}});
}

TEST_F(UserInfoHelperLevelsTest, GiftsOfVipLevels) {
  player().SetVip2GiftState(true);
  player().SetVip5GiftState(true);
  ExpectSteps([] { return Rules::CanReceiveVip2Gift(); },
              {{"CE42101", [] { player().SetVip(2); }}, {"CE42103", [] { player().SetVip2GiftState(false); }}, {"0"}});
  ExpectSteps([] { return Rules::CanReceiveVip5Gift(); },
              {{"CE42102", [] { player().SetVip(5); }}, {"CE42104", [] { player().SetVip5GiftState(false); }}, {"0"}});
}

TEST_F(UserInfoHelperLevelsTest, MealsWaitInTheirHoursOncePerLocalDay) {
  const int64_t offset = GUtilTime::HourOffset() * 3600;
  auto local = [&](int day, int hour, int minute) {
    return engine::DateTime::Of(2026, 3, day, hour, minute)->Unix() - offset;
  };
  struct Case {
    int hour, minute;
    int64_t taken;  // the meal of that hour
    bool waits;
  } cases[] = {
      {7, 59, 0, false},
      {8, 0, 0, true},
      {10, 59, 0, true},
      {11, 0, 0, false},
      {12, 0, 0, true},
      {15, 0, 0, false},
      {20, 59, 0, true},
      {21, 0, 0, false},
      {10, 0, local(5, 8, 0), false},  // two UTC days, one here
      {8, 0, local(4, 10, 59), true},  // yesterday
  };
  for (const Case& each : cases) {
    player().SetStaminaTime8(each.taken);
    const auto now = engine::DateTime::FromUnix(local(5, each.hour, each.minute));
    GUtilTime::SetServerTime(static_cast<double>(now.ticks / 10'000'000));
    EXPECT_EQ(Rules::CanReceiveStamina(), each.waits) << each.hour << ":" << each.minute;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
