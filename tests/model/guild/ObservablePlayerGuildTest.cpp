#include "model/guild/ObservablePlayerGuild.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "proto/guild.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

constexpr int64_t kNow = 1'767'240'000, kHour = 3600;  // 13:00 where the edition is played

class ObservablePlayerGuildTest : public testing::Test {
 protected:
  ObservablePlayerGuildTest() {
    UseTables({{"Constant",
                "ID,value3\nASSOCIATION_ENTER_LEVEL,10\nASSOCIATION_IMPEACHMENT_TIME1,100\n"
                "ASSOCIATION_IMPEACHMENT_TIME2,200\nASSOCIATION_IMPEACHMENT_CONTINUE,1000"},
               {"Emblem", "ID,icon\n5,lion"}});
    engine::Options::Set("channelId", "70");
    auto& session = NetIO::ProtocolConstant::Instance();
    session.RoleID = "7";
    session.SetTimestamp(std::to_string(kNow));
    guild.set_president(1);
    guild.set_presidentlastonline(5000);
    user.set_belongto("g");
  }
  static ObservablePlayerGuild& own() { return UserInfo::GetInstance().GetGuild(); }

  engine::World world_;
  guildmod::Guild guild;
  guildmod::UserGuild user;
};

TEST_F(ObservablePlayerGuildTest, AMemberHasAnOffice) {
  own().UpdateContent(&guild, &user);
  EXPECT_EQ(own().GuildState(), 1);
  EXPECT_EQ(own().Privilege(), GuildPrivilege::Member);
  EXPECT_EQ(own().CanRecallTime(), 5200);

  guild.add_admins(7);
  own().UpdateContent(&guild, nullptr);
  EXPECT_EQ(own().GuildID(), "g");
  EXPECT_EQ(own().Privilege(), GuildPrivilege::Admin);
  EXPECT_EQ(own().CanRecallTime(), 5100);

  guild.set_recalltime(6000);
  guild.set_recallmember(8);
  own().UpdateContent(&guild, &user);
  EXPECT_EQ(own().RecallSuccessTime(), 7000);
  EXPECT_EQ(own().CanRecallTime(), 5100);

  guild.set_president(7);
  guild.set_recalltime(0);
  guild.set_recallmember(0);
  own().UpdateContent(&guild, &user);
  EXPECT_EQ(own().Privilege(), GuildPrivilege::President);
  EXPECT_EQ(own().RecallSuccessTime(), 7000);
  EXPECT_EQ(own().CanRecallTime(), 5100);

  user.clear_belongto();
  own().UpdateContent(nullptr, &user);
  EXPECT_EQ(own().GuildState(), 0);
  EXPECT_EQ(own().Privilege(), GuildPrivilege());
  EXPECT_EQ(own().GuildInfo()->President, 7) << "the reply did not say";
  EXPECT_EQ(own().CanRecallTime(), 5000);
}

TEST_F(ObservablePlayerGuildTest, WhereThePlayerHasApplied) {
  auto& request = *user.add_requests();
  request.set_id("h");
  request.set_name("Owls\xff");
  request.set_emblem(5);
  request.set_emblemborder(6);  // not in the table
  request.set_time(44);
  own().UpdateContent(nullptr, &user);
  own().UpdateContent(nullptr, &user);
  ASSERT_EQ(own().RequestGuildIDs().size(), 1u);
  const GuildSimple& applied = own().RequestGuildIDs()[0];
  EXPECT_EQ(applied.Name, "Owls\uFFFD");
  EXPECT_EQ(applied.Emblem, "lion");
  EXPECT_EQ(applied.EmblemBorder + applied.EmblemBackground, "");
  EXPECT_EQ(applied.RequestTime, 44);
  EXPECT_EQ(applied.Count, 1);
}

TEST_F(ObservablePlayerGuildTest, DonationsCountForADayOfTheEdition) {
  user.set_donatecount(3);
  for (const auto& [hoursAgo, count] : std::map<int, int>{{0, 3}, {12, 3}, {14, 0}, {24 * 365, 0}}) {
    user.set_lastdonate(kNow - hoursAgo * kHour);
    own().UpdateContent(&guild, &user);
    EXPECT_EQ(own().DonateCount(), count) << hoursAgo;
  }
}

TEST_F(ObservablePlayerGuildTest, AFetchLeavesServantsForHireAlone) {
  own().SetGuildMercenaryList({MercenaryServant()});
  own().HiredMercenaryList()[0] = {};
  int told = 0;
  const auto watch = own().Subscribe([&](auto&) { ++told; });
  user.set_totalvitality(9);
  UserInfo::GetInstance().SetPlayerGuild({&guild, user});
  EXPECT_EQ(told, 1);
  EXPECT_EQ(own().TotalVitality(), 9);
  EXPECT_EQ(own().GuildInfo()->President, 1);
  EXPECT_EQ(own().GuildMercenaryList().size(), 1u);
  EXPECT_TRUE(own().GetHiredMercenaryListByMode(0));
  EXPECT_FALSE(own().GetHiredMercenaryListByMode(1));
}

TEST_F(ObservablePlayerGuildTest, GuildsOpenWithALevel) {
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  int told = 0;
  const auto watch = own().Subscribe([&](auto&) { ++told; });
  player.SetLevel(9);
  EXPECT_FALSE(own().IsOpen());
  player.SetLevel(12);
  EXPECT_TRUE(own().IsOpen());
  player.SetLevel(13);
  player.SetLevel(5);
  EXPECT_TRUE(own().IsOpen()) << "they never close again";
  EXPECT_EQ(told, 1);
}

TEST_F(ObservablePlayerGuildTest, WhatThePlayerSeesAtOnce) {
  GuildInfo& info = *own().GuildInfo();
  info.Members = {{.Id = 1}, {.Id = 2, .Privilege = GuildPrivilege::Member}, {.Id = 3}};
  info.Requests = {{.Id = 4}, {.Id = 5}};
  own().PromoteMember(2);
  own().PromoteMember(9);
  EXPECT_EQ(own().GetMember(2)->Privilege, GuildPrivilege::Admin);
  EXPECT_THAT(info.Admins, ElementsAre(2));
  own().DemotionMember(2);
  EXPECT_EQ(own().GetMember(2)->Privilege, GuildPrivilege::Member);
  EXPECT_THAT(info.Admins, ElementsAre());
  own().KickMember(1);
  own().KickMember(9);
  own().Approve(4);
  own().Approve(9);
  own().ResetPresident(3);
  own().ResetPresident(9);
  EXPECT_EQ(info.President, 3);
  EXPECT_EQ(info.Requests.size(), 1u);
  EXPECT_THAT(info.Members,
              ElementsAre(testing::Field(&GuildMemberInfo::Id, 2), testing::Field(&GuildMemberInfo::Id, 3),
                          testing::Field(&GuildMemberInfo::Id, 4)));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
