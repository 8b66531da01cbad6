#include "model/guild/GuildInfo.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/player/ProtocolConstant.h"
#include "proto/guild.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class GuildInfoTest : public testing::Test {
 protected:
  static constexpr int64_t kNow = 1'767'240'000;

  GuildInfoTest() {
    UseTables({{"Constant", "ID,value3\nGUILD_BUFF_TIME,60"}});
    NetIO::ProtocolConstant::Instance().SetTimestamp(std::to_string(kNow));
  }
  static std::string Open(const GuildInfo& guild) {
    std::string open;
    for (const GuildBuff& buff : guild.GuildBuffList) {
      EXPECT_EQ(buff.IsOpen, buff.StartTime != 0);
      if (buff.IsOpen) open += std::to_string(buff.ID);
    }
    return open;
  }

  engine::World world_;
};

TEST_F(GuildInfoTest, MembersHaveOffices) {
  guildmod::Guild message;
  message.set_president(1);
  for (int64_t id : {1, 2, 9}) message.add_admins(id);
  for (int64_t id : {1, 2, 3}) {
    auto& member = *message.add_members();
    member.set_id(id), member.set_entertime(5), member.set_weaponcount(6);
  }
  auto& applicant = *message.add_requests();
  applicant.set_id(4), applicant.set_entertime(5), applicant.set_weaponcount(6);

  const GuildInfo guild(message);
  EXPECT_EQ(guild.Members[0].Privilege, GuildPrivilege::President);
  EXPECT_EQ(guild.Members[1].Privilege, GuildPrivilege::Admin);
  EXPECT_EQ(guild.Members[2].Privilege, GuildPrivilege::Member);
  EXPECT_EQ(guild.Members[2].EnterTime, 5);
  EXPECT_EQ(guild.Members[2].WeaponCount, 0);
  EXPECT_EQ(guild.Requests[0].Privilege, GuildPrivilege());
  EXPECT_EQ(guild.Requests[0].EnterTime, 0);
  EXPECT_EQ(guild.Requests[0].WeaponCount, 6);
  EXPECT_TRUE(guild.ContainUser(3));
  EXPECT_FALSE(guild.ContainUser(4));
}

TEST_F(GuildInfoTest, AnOpenBuffClosesAtItsTime) {
  guildmod::Guild message;
  message.set_buff(0x45);
  message.set_lastbufftime(kNow - 50);
  auto guild = std::make_shared<GuildInfo>(message);
  message.set_buff(0x20);
  message.set_lastbufftime(kNow - 600);
  const GuildInfo late(message);
  EXPECT_EQ(guild->GuildBuffList.size(), 6u);
  EXPECT_EQ(Open(*guild), "13");
  EXPECT_EQ(Open(late), "6");
  world_.Step(9);
  EXPECT_EQ(Open(*guild), "13");
  EXPECT_EQ(Open(late), "");
  world_.Step(2);
  EXPECT_EQ(Open(*guild), "");
}

TEST_F(GuildInfoTest, NothingHoldsARecordThatWasReplaced) {
  guildmod::Guild message;
  message.set_buff(0x3f);
  message.set_lastbufftime(kNow);
  auto guild = std::make_shared<GuildInfo>(message);
  const std::weak_ptr<GuildInfo> replaced = guild;
  guild = std::make_shared<GuildInfo>(message);
  EXPECT_TRUE(replaced.expired());
  world_.Step(61);
  EXPECT_EQ(Open(*guild), "");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
