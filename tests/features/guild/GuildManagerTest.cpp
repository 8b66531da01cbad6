#include "features/guild/GuildManager.h"

#include <gtest/gtest.h>

#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "proto/guild.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using enum GuildOperateEnum;

// The player has the role id 7. The guild's president is 1, its officer 2, a member 3; 5 would like to join.
class GuildManagerTest : public testing::Test {
 protected:
  GuildManagerTest() {
    UseTables({{"Constant", "ID,value3\nASSOCIATION_ENTER_LEVEL,10"},
               {"Installation",
                "ID,population_upper_limit,population_manager_upper_limit,donate_times,donate_diamond,donate_gold\n"
                "1,9,5,3,10,100"},
               {"Emblem", "ID,icon\n1001,Border_Seal\n3001,Emblem_Owl"}});
    CurrentPlayer().SetLevel(12);
    CurrentPlayer().SetGold(100);
    CurrentPlayer().SetDiamond(10);
    MainSceneManager::Setup();
    guild = engine::ViewModelContainer::Current().Find<GuildManagerViewModel>();
    ends = guild->FinishOperation.OnPublish([this] { ++ended; });
  }
  ~GuildManagerTest() override { guild = nullptr; }

  static std::string Office(GuildPrivilege office) {
    switch (office) {
      case GuildPrivilege::President:
        return "President: 7 Admins: 2 Members { ID: 7 }";
      case GuildPrivilege::Admin:
        return "President: 1 Admins: 2 Admins: 7 Members { ID: 1 } Members { ID: 7 }";
      default:
        return "President: 1 Admins: 2 Members { ID: 1 } Members { ID: 7 }";
    }
  }
  static void Join(GuildPrivilege office, const std::string& details = "") {
    const auto info =
        MessageOf<guildmod::GuildInfo>("UserInfo { BelongTo: 'g' } CommonInfo { " + Office(office) +
                                       " Members { ID: 2 } Members { ID: 3 } Requests { ID: 5 } " + details + " }");
    CurrentUser().GetGuild().UpdateContent(&info.commoninfo(), &info.userinfo());
  }
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<guildmod::GuildInfo>(reply).SerializeAsString()});
  }

  TestSession session;
  std::shared_ptr<GuildManagerViewModel> guild;
  engine::Subscription ends;
  int ended = 0;
};

TEST_F(GuildManagerTest, EachOfficeSendsItsOperations) {
  struct Operation {
    GuildOperateEnum type;
    const char* argu;
    const char* offices;  // that may: member, officer, president
    const char* request;
    const char* sent;  // behind the guild's id
  };
  const Operation operations[] = {
      {Kick, "3", "op", "KickMember", "targetid=3"},
      {Promote, "3", "p", "EditPrivilege", "targetid=3 targetposition=2"},
      {Demotion, "2", "p", "EditPrivilege", "targetid=2 targetposition=1"},
      {ResetPresident, "3", "p", "ChangePresident", "targetid=3"},
      {DismissPresident, "1", "mo", "RecallPresident", ""},
      {Disbanded, "", "", "DissolveGuild", ""},  // others are still in it
      {Quit, "", "mo", "QuitGuild", ""},
      {Approve, "5", "op", "HandleGuildRequest", "targetid=5 allow=1"},
      {Disapprove, "5", "op", "HandleGuildRequest", "targetid=5 allow=0"},
      {EditNotice, "Hi", "op", "EditNotice", "content=Hi"},
      {DonateDiamond, "", "mop", "DonateDiamond", ""},
      {DonateGold, "", "mop", "DonateGold", ""},
      {OpenBuff, "6", "op", "GuildOpenBuff", "buffserial=6"},
      {EditSlogan, "Hi", "op", "EditSlogan", "content=Hi"},
  };
  const std::pair<char, GuildPrivilege> offices[] = {
      {'m', GuildPrivilege::Member}, {'o', GuildPrivilege::Admin}, {'p', GuildPrivilege::President}};
  for (const Operation& each : operations) {
    Answer(each.request, "Result: 'ok'");
    for (const auto& [letter, office] : offices) {
      SCOPED_TRACE(fmt::format("{} by {}", each.request, letter));
      Join(office);
      ended = 0;
      const size_t before = session.server.Requests().size();
      guild->OperateGuild({each.type, each.argu});
      for (int i = 0; i < 3; ++i) session.Arrive();  // a donation is followed by a fetch
      const auto requests = session.server.Requests();
      if (std::string_view(each.offices).find(letter) == std::string_view::npos) {
        EXPECT_EQ(requests.size(), before);
        EXPECT_EQ(ended, 0);
        continue;
      }
      ASSERT_GT(requests.size(), before);
      std::string sent;
      for (const auto& [name, value] : requests[before].form) {
        EXPECT_TRUE(name != "guildid" || value == "g");
        if (name == "targetid" || name == "targetposition" || name == "allow" || name == "content" ||
            name == "buffserial")
          sent += (sent.empty() ? "" : " ") + name + "=" + value;
      }
      EXPECT_EQ(requests[before].path, std::string("/") + each.request);
      EXPECT_EQ(sent, each.sent);
    }
  }
}

TEST_F(GuildManagerTest, FollowsTheRecordAlsoWhenTheServerRefuses) {
  Join(GuildPrivilege::President, "Name: 'Owls' EmblemBorder: 1001 Emblem: 3001 EmblemColor: 4");
  EXPECT_EQ(guild->Name, "Owls");
  EXPECT_EQ(guild->EmblemBorder, "Border_Seal");
  EXPECT_EQ(guild->EmblemBackground, "");
  EXPECT_EQ(guild->GuildMember.Count(), 3);
  EXPECT_EQ(guild->RequestUserNum, 1);

  Answer("KickMember", "UserInfo { BelongTo: 'g' } CommonInfo { Name: 'Late Owls' } Result: 'us#E5'");
  guild->OperateGuild({Kick, "3"});
  session.Arrive();
  EXPECT_EQ(ended, 1);
  EXPECT_NE(guild->OperationResult, 0);
  EXPECT_EQ(guild->Name, "Late Owls");
  EXPECT_EQ(guild->RequestUserNum, 0);
}

TEST_F(GuildManagerTest, ADonationCountsAlsoWhenTheFetchBehindItFails) {
  Join(GuildPrivilege::Member);
  Answer("DonateGold", "Result: 'ok'");
  session.server.Answer("/RoleGetRoleInfoLogic", {.body = "no reply us#E5"});
  guild->OperateGuild({DonateGold, ""});
  for (int i = 0; i < 3; ++i) session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 2u);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(guild->OperationResult, 0);
}

TEST_F(GuildManagerTest, WhoLeavesHasNoMercenariesLeft) {
  Join(GuildPrivilege::Member);
  ObservablePlayerGuild& own = CurrentUser().GetGuild();
  own.GuildMercenaryList() = own.OwnGuildMercenaryList() = {MercenaryServant()};
  Answer("QuitGuild", "UserInfo {} CommonInfo {} Result: 'ok'");
  guild->OperateGuild({Quit, ""});
  session.Arrive();
  EXPECT_TRUE(own.GuildMercenaryList().empty() && own.OwnGuildMercenaryList().empty());
  EXPECT_EQ(guild->ID, "");
  EXPECT_EQ(guild->Privilege, GuildPrivilege());
}

}  // namespace
}  // namespace Tolvane
