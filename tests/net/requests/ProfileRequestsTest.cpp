#include "net/requests/ProfileRequests.h"

#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"
#include "net/ProtocolConstant.h"
#include "proto/misc.pb.h"
#include "proto/rate.pb.h"
#include "proto/vip.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Profile) {
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  const ProtocolConstant& values = ProtocolConstant::Instance();
  info.GetPlayer().DayVipExps() = {{}, {}};
  Check({
      {Make<VipInfo>(), "roleid=7",
       Reply<vipmod::VipInstance>("VipExps { Exp: 9 ExpBySource { Source: 2 Exp: 4 } TodayExpireVipExp: 3 } "
                                  "Vip2Gift: true RechargeVipExp: 5 TotalExpireVipExp: 6"),
       "success",
       [&] {
         Entity::ObservablePlayer& player = info.GetPlayer();
         EXPECT_TRUE(player.Vip2GiftState() && !player.Vip5GiftState());
         EXPECT_EQ(player.RechargeVipExp(), 5);
         EXPECT_EQ(player.TotalExpireVipExp(), 6);
         ASSERT_EQ(player.DayVipExps().size(), 1u);
         EXPECT_EQ(player.DayVipExps()[0].TodayExpireVipExp, 3);
         EXPECT_EQ(player.DayVipExps()[0].ExpBySource.at(0).Exp, 4);
       }},
      {Make<VipInfo>(), "roleid=7", "", "success", [&] { EXPECT_TRUE(info.GetPlayer().DayVipExps().empty()); }},
      {Make<CheckRedeemFunction>(), "roleid=7", Reply<miscmod::ModuleEnable>("Redeem: true"), "success",
       [&] { EXPECT_TRUE(values.EnableRedeem); }},
      {Make<CheckRedeemFunction>(), "roleid=7", Reply<miscmod::ModuleEnable>("Pay: true"), "success",
       [&] { EXPECT_FALSE(values.EnableRedeem); }},
      {Make<GetChatInfo>(), "roleid=7", Reply<miscmod::Leancloud>("WorldID: 'a' SysMsgID: 'b' NotifyID: 'c'"),
       "success", [&] { EXPECT_EQ(values.WordChannelID + values.SysChannelID + values.NotifyChannelID, "abc"); }},
      {Make<GetRateInfo>(), "roleid=7", Reply<ratemod::RateInfos>("RateMap { key: 5 value { RateID: 5 } }"), "success",
       [&] { EXPECT_EQ(info.RateInfos().ratemap().at(5).rateid(), 5); }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
