#include "net/requests/TimeRequests.h"

#include "core/GUtilTime.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "proto/buy_gold.pb.h"
#include "proto/common_info.pb.h"
#include "proto/timer.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Time) {
  UseTables({{"Constant", "ID,channel_group,value3\nSTAMINA_CAP_INSIDE,0,100"}});
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  const auto simple = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  Check({
      {Make<GetServerTime>(), "roleid=7",
       Reply<timermod::SyncTime>("Time: 1767240000 Stamina: 120 StaminaTime: 11 ActivityStamina: 120 "
                                 "ActivityStaminaTime: 12 RoleTimeInstance { BuyGoldTimes: 3 TimeZone: 8 }"),
       "success",
       [&] {
         EXPECT_EQ(GUtilTime::toUtcTimestamp(), 1767240000);
         EXPECT_EQ(player.Stamina(), 100);
         EXPECT_EQ(player.ActivityStamina(), 120);
         EXPECT_EQ(player.Vittime(), 11);
         EXPECT_EQ(player.ActivityStaminaTime(), 12);
         EXPECT_EQ(player.BuyGoldTime(), 3);
         EXPECT_EQ(player.TimeZone(), 8);
       }},
      {Make<GetServerTime>(), "roleid=7", "", "success",
       [&] {
         EXPECT_EQ(GUtilTime::serverTimeFormat().Year(), 1970);
         EXPECT_EQ(player.Stamina(), 0);
         EXPECT_EQ(player.BuyGoldTime(), 3) << "the reply did not say";
       }},
      {Make<TimerSync>("0"), "roleid=7&timepoint=0", Reply<timermod::Timer>("second: 30"), "result 30, success"},
      {Make<TimerSync>("0"), "roleid=7&timepoint=0", "", "result 0, success"},
      {Make<GetTimeDatas>(), "roleid=7", Reply<timermod::TimeDatas>("Data { key: 5 value { EndTime: 9 } }"), "success",
       [] { EXPECT_EQ(Entity::TimeInfoHelper::GetTimeDatas(5)->endtime(), 9); }},
      {Make<GetStamina>(), "roleid=7", simple, "side data, success"},
      {Make<BuyStamina>(), "roleid=7", simple, "side data, success"},
      {Make<BuyGold>(), "roleid=7", Reply<rolemod::BuyGold>("Multi: 2 extraInfo { ApOpen: 1 }"),
       "result 2, side data, success"},
      {Make<BuyGold>(), "roleid=7", "broken", "failure E999999"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
