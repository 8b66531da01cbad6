#include "net/requests/RoleRequests.h"

#include "core/DynamicTokenReplacer.h"
#include "core/GUtilTime.h"
#include "engine/files/Options.h"
#include "engine/ui/TextLayout.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "proto/common_info.pb.h"
#include "proto/create_role.pb.h"
#include "proto/error.pb.h"
#include "proto/role_info.pb.h"
#include "proto/timer.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

std::string ShownName() { return DynamicTokenReplacer::GetInstance().Replace("[%rolename%]"); }

TEST_F(RequestTable, Role) {
  engine::Options::Set("channelId", "99");
  engine::Options::Set("guide.skipCode", "secret-code");
  ProtocolConstant& values = ProtocolConstant::Instance();
  values.UID = "5";
  values.Account = "secret@example.org";
  values.cid = "3";
  values.IsCreateRoleSkipGuid = true;
  auto skipping = Make<RoleCreateLogic>("2");
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  const auto role = Reply<rolemod::ComplexRole>(
      "roleInstanceProto { RoleID: 8 Name: 'Ann' Level: 12 Gold: 7 } roleTimeInstance { BuyGoldTimes: 3 }");

  Check({
      {skipping, "userid=5&zoneid=2&account=secret@example.org&platform=2&cid=3&guide=secret-code",
       Reply<rolemod::CreateRole>("RoleID: 8"), "success",
       [&] {
         EXPECT_EQ(values.ZoneID, "2");
         EXPECT_EQ(values.RoleID, "8");
       }},
      {Make<RoleLoginLogic>(), "userid=5&roleid=8&zoneid=2&account=secret@example.org&platform=2&cid=3",
       Reply<timermod::SyncTime>("Time: 1767240000"), "success",
       [&] { EXPECT_EQ(GUtilTime::toUtcTimestamp(), 1767240000); }},
      {Make<RoleGetRoleInfoLogic>(), "roleid=8", role, "success",
       [&] {
         EXPECT_EQ(player.ID(), 5);
         EXPECT_EQ(player.Gold(), 7);
         EXPECT_EQ(ShownName(), "Ann");
       }},
      {Make<RoleGetRoleInfoLogic>(), "roleid=8", Reply<rolemod::ComplexRole>("roleInstanceProto { Gold: 9 }"),
       "success",
       [&] {
         EXPECT_EQ(player.Gold(), 9);
         EXPECT_EQ(player.BuyGoldTime(), 3) << "the reply did not say";
         EXPECT_EQ(ShownName(), "Ann");
       }},
      {Make<RoleGetRoleInfoLogic>(), "roleid=8", "", "failure E999999", [&] { EXPECT_EQ(player.Gold(), 9); }},
      {Make<RoleRenameLogic>("[b]Ben"), "roleid=8&name=[b]Ben",
       Reply<actionmod::CommonInfo>("Result: 'ok' extraInfo { ApOpen: 1 }"), "side data, success",
       [&] { EXPECT_EQ(ShownName(), engine::TextLayout::Escape("[b]Ben")); }},
      {Make<RoleRenameLogic>("Cid"), "roleid=8&name=Cid", Reply<actionmod::CommonInfo>("Result: 'OK'"),
       "failure E999999", [&] { EXPECT_EQ(ShownName(), engine::TextLayout::Escape("[b]Ben")); }},
      {Make<RoleLogoutLogic>(), "roleid=8", "whatever", "success"},
  });

  values.IsCreateRoleSkipGuid = false;
  auto guided = Make<RoleCreateLogic>("2");
  guided->AddArgumentsBeforeSend();
  EXPECT_EQ(guided->argumentDic["guide"], "");
}

TEST_F(RequestTable, ARefusedRoleFailsTwice) {
  Check({{Make<RoleGetRoleInfoLogic>(), "roleid=7",
          Reply<actionmod::ErrorProto>("Error: 'us#E5' CheckString: 'no reply'"),
          "refusal E5, failure E5, failure -100"}});
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
