// A guild and its expedition without a server: the shipped replies and tables fit each other.
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/GuildInfoHelper.h"
#include "model/ObservablePlayerGuild.h"
#include "model/UserInfo.h"
#include "net/NetMsgRouter.h"
#include "net/NetMsgSeq.h"
#include "net/ProtocolConstant.h"
#include "net/requests/MercenaryRequests.h"
#include "net/requests/RoleRequests.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST(SampleRepliesTest, AGuildHasItsLogItsBuffsAndServantsForHire) {
  engine::World world;
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  ProtocolConstant::Instance().RoleID = "7000001";
  auto fetches = std::make_shared<NetMsgSeq>(true);
  fetches->AddOneStep({std::make_shared<RoleLoginLogic>(), std::make_shared<RoleGetRoleInfoLogic>()});
  fetches->AddOneStep({std::make_shared<GetUserGuildInfo>(), std::make_shared<GetAllMercenariesList>("lanterns")});
  fetches->StartSendMsg();
  world.Steps(20);
  EXPECT_TRUE(fetches->IsComplete());

  const auto& rules = Entity::GuildInfoHelper::GetInstance();
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::Approve, "7000004"), "0");
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::DonateGold, ""), "0");
  EXPECT_EQ(rules.CheckGuildOperation(Entity::GuildOperateEnum::OpenBuff, "2"), "CE41521");
  EXPECT_EQ(rules.GetGuildLogContentList().at(2).GuidLogContent, "Jonas has sent Rook away.");
  EXPECT_EQ(rules.GetGuildBuffs().size(), 6u);
  for (const auto& buff : rules.GetGuildBuffs()) EXPECT_FALSE(buff.buff_name.empty() || buff.buff_desc.empty());
  Entity::ObservablePlayerGuild& own = Entity::UserInfo::GetInstance().GetGuild();
  EXPECT_EQ(own.OwnGuildMercenaryList().size(), 1u);
  EXPECT_EQ(own.GuildMercenaryList().size(), 1u);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
