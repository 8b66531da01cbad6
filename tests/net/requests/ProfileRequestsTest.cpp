#include "net/requests/ProfileRequests.h"

#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/misc.pb.h"
#include "proto/rate.pb.h"
#include "proto/vip.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Profile) {
  ProtocolConstant& values = ProtocolConstant::Instance();
  values.UID = "5";
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  const auto done = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  const auto gift = Reply<lootmod::LootResult>("lootObjects { Type: 13 } extraInfo { ApOpen: 1 }");
  Check({
      {Make<ChangeHead>(3), "roleid=7&head=3", done, "side data, success"},
      {Make<ChangeHeadBox>(3), "roleid=7&headbox=3", done, "side data, success"},
      {Make<ChangeTitle>("3"), "roleid=7&title=3", done, "side data, success"},
      {Make<ChangeBordSvAction>("3"), "roleid=7&board=3", done, "side data, success"},

      {Make<VipInfo>(), "roleid=7",
       Reply<vipmod::VipInstance>("VipExps { Exp: 9 TodayExpireVipExp: 4 ExpBySource { Source: 2 Exp: 8 } }"
                                  "VipExps {} Vip5Gift: true RechargeVipExp: 60 TotalExpireVipExp: 70"),
       "success",
       [&] {
         ASSERT_EQ(player.DayVipExps().size(), 2);
         const Entity::DayVipExp& today = player.DayVipExps()[0];
         EXPECT_EQ(today.Exp, 9);
         EXPECT_EQ(today.TodayExpireVipExp, 4);
         EXPECT_EQ(today.ExpBySource[0].Source, 2);
         EXPECT_EQ(today.ExpBySource[0].Exp, 8);
         EXPECT_FALSE(player.Vip2GiftState());
         EXPECT_TRUE(player.Vip5GiftState());
         EXPECT_EQ(player.RechargeVipExp(), 60);
         EXPECT_EQ(player.TotalExpireVipExp(), 70);
       }},
      {Make<VipInfo>(), "roleid=7", "", "success", [&] { EXPECT_TRUE(player.DayVipExps().empty()); }},
      {Make<ReceiveVip2Gift>(), "roleid=7", gift, "result 0 [1], success"},
      {Make<ReceiveVip5Gift>(), "roleid=7", gift, "result 0 [1], success"},

      {Make<Redeem>("secret"), "roleid=7&userid=5&code=secret", gift, "result 0 False [1], side data, success"},
      {Make<Redeem>("secret"), "roleid=7&userid=5&code=secret", Reply<lootmod::LootResult>("isSpecialRCode: true"),
       "result 0 True [0], success"},
      {Make<CheckRedeemFunction>(), "roleid=7", Reply<miscmod::ModuleEnable>("Redeem: true"), "success",
       [&] { EXPECT_TRUE(values.EnableRedeem); }},
      {Make<CheckRedeemFunction>(), "roleid=7", Reply<miscmod::ModuleEnable>("Pay: true Rank: true"), "success",
       [&] { EXPECT_FALSE(values.EnableRedeem); }},
      {Make<ReceiveBindPhoneReward>(), "roleid=7", gift, "result 0 [1], side data, success"},

      {Make<GetChatInfo>(), "roleid=7", Reply<miscmod::Leancloud>("WorldID: 'w' SysMsgID: 's' NotifyID: 'n'"),
       "success", [&] { EXPECT_EQ(values.WordChannelID + values.SysChannelID + values.NotifyChannelID, "wsn"); }},
      {Make<GetRateInfo>(), "roleid=7", Reply<ratemod::RateInfos>("RateMap { key: 3 value { TotalDrawNum: 8 } }"),
       "success", [] { EXPECT_EQ(Entity::UserInfo::GetInstance().RateInfos().ratemap().at(3).totaldrawnum(), 8); }},
  });
}

TEST_F(RequestTable, Binding) {
  UseTables({{"Item", "ID,max_stack\n3001,99"}});
  ProtocolConstant& values = ProtocolConstant::Instance();
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  const struct {
    const char* flag;
    bool mail, phone, identity;
  } cases[] = {{"1", true, false, false}, {"2", false, true, false}, {"3", false, false, true},
               {"4", true, false, true},  {"5", false, true, true},  {"6", false, false, false}};
  int64_t gold = 0;
  for (const auto& [flag, mail, phone, identity] : cases) {
    values.LoginMail = values.LoginPhone = "";
    values.IsRealNameUser = false;
    player.SetIsReceivePhoneReward(false);
    gold += 50;
    Check({{Make<BindPhoneOrEmailAndIDCardVerification>(flag, "secret@mail", "secret phone", "secret password",
                                                        "secret code", "secret name", "secret identity"),
            "roleid=7&flag=" + std::string(flag) +
                "&email=secret@mail&phone=secret phone&password=secret password&code=secret code&name=secret name"
                "&identity=secret identity",
            Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } extraInfo { ApOpen: 1 }"),
            "result [1] [0], side data, success", [&] {
              EXPECT_EQ(values.LoginMail, mail ? "secret@mail" : "");
              EXPECT_EQ(values.LoginPhone, phone ? "secret phone" : "");
              EXPECT_EQ(player.IsReceivePhoneReward(), phone);
              EXPECT_EQ(values.IsRealNameUser, identity);
              EXPECT_EQ(player.Gold(), gold);
            }}});
  }
  Check({{Make<BindPhoneOrEmailAndIDCardVerification>("3", "", "", "", "", "", ""),
          "roleid=7&flag=3&email=&phone=&password=&code=&name=&identity=", "broken", "failure E999999",
          [&] { EXPECT_TRUE(values.IsRealNameUser); }}});
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
