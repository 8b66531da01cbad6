#include "features/guild/GuildUserManager.h"

#include <gtest/gtest.h>

#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/OfflineChat.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "proto/guild.pb.h"
#include "proto/timer.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

class GuildUserManagerTest : public testing::Test {
 protected:
  GuildUserManagerTest() {
    UseTables({{"Constant",
                "ID,value3\nASSOCIATION_ENTER_LEVEL,10\nASSOCIATION_CREATE_COST,300\nASSOCIATION_ADMITTANCE_NUMBER,3\n"
                "GUILD_SEARCH_LIST_NUM,10"},
               {"Installation", "ID,population_upper_limit\n1,20"},
               {"Emblem", "ID,icon\n1001,Border_Seal"}});
    Mirel::Data::NetIO::ProtocolConstant::Instance().SetTimestamp("1767240000");
    CurrentPlayer().SetLevel(12);
    CurrentPlayer().SetDiamond(500);
    CurrentUser().GetGuild().SetIsOpen(true);
    MainSceneManager::Setup();
    guilds = engine::ViewModelContainer::Current().Find<GuildUserManagerViewModel>();
    searches = guilds->FinishSearch.OnPublish([this] { ++searched; });
  }
  ~GuildUserManagerTest() override { guilds = nullptr; }

  template <class Reply>
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<Reply>(reply).SerializeAsString()});
  }
  std::string Listed() const {
    std::string ids;
    for (const GuildSimple& guild : guilds->CacheGuildList) ids += guild.ID + " ";
    return ids;
  }

  TestSession session;
  std::shared_ptr<GuildUserManagerViewModel> guilds;
  engine::Subscription searches;
  int searched = 0;
};

TEST_F(GuildUserManagerTest, EachOrderHasItsPages) {
  using List = guildmod::AllGuildInfo;
  Answer<List>("GetAllGuilds",
               "Data { ID: 'a' EmblemBorder: 1001 Buff: 4 CE: 7 } Data { ID: 'b' Buff: 5 } GuildNum: 11");
  Answer<List>("GetAllGuildsByCe", "Data { ID: 'c' } GuildNum: 10");
  Answer<List>("GetAllGuildsByMember", "GuildNum: 0");
  Answer<List>("SearchGuild", "Data { ID: 'd' }");
  struct Case {
    std::function<void()> fetch;
    const char *request, *page, *ids;
    int pages;
  };
  const Case cases[] = {
      {[&] { guilds->GetAllGuild(1); }, "/GetAllGuilds", "0", "a b ", 2},
      {[&] { guilds->SearchGuildByCE(3); }, "/GetAllGuildsByCe", "2", "c ", 1},
      {[&] { guilds->SearchGuild("Owls"); }, "/SearchGuild", "", "d ", 1},
      {[&] { guilds->SearchGuildByMember(0); }, "/GetAllGuildsByMember", "-1", "", 0},
  };
  for (const Case& each : cases) {
    each.fetch();
    session.Arrive();
    EXPECT_EQ(session.server.Requests().back().path, each.request);
    EXPECT_EQ(session.server.Requests().back().Field("page"), each.page);
    EXPECT_EQ(Listed(), each.ids);
    EXPECT_EQ(guilds->GuildListPageNum, each.pages);
    EXPECT_EQ(guilds->GuildOpResult, 0);
  }
  EXPECT_EQ(searched, 4);
  guilds->GetAllGuild(1);
  session.Arrive();
  EXPECT_EQ(guilds->CacheGuildList[0].EmblemBorder, "Border_Seal");
  EXPECT_EQ(guilds->CacheGuildList[0].Buff, 3);
  EXPECT_EQ(guilds->CacheGuildList[1].Buff, 0) << "two at once are none";
}

TEST_F(GuildUserManagerTest, ARefusedSearchKeepsTheList) {
  Answer<guildmod::AllGuildInfo>("GetAllGuilds", "Data { ID: 'a' } GuildNum: 1");
  guilds->GetAllGuild(1);
  session.Arrive();
  session.server.Answer("/SearchGuild", {.body = "no reply us#E5"});
  guilds->SearchGuild("Owls");
  session.Arrive();
  EXPECT_EQ(searched, 2);
  EXPECT_NE(guilds->GuildOpResult, 0);
  EXPECT_EQ(Listed(), "a ");
}

TEST_F(GuildUserManagerTest, TheScreenOpensThoughTheListIsRefused) {
  int finished = 0;
  const auto watch = guilds->FinishSynchronize.OnPublish([&] { ++finished; });
  Answer<timermod::SyncTime>("GetServerTime", "Time: 1767240000");
  Answer<guildmod::GuildInfo>("GetUserGuildInfo",
                              "UserInfo { BelongTo: 'g' } CommonInfo { Name: 'Owls' } Result: 'ok'");
  session.server.Answer("/GetAllGuilds", {.body = "no reply us#E5"});
  guilds->Synchronize();
  for (int request = 0; request < 3; ++request) session.Arrive();
  EXPECT_EQ(guilds->State, GuildStateEnum::InGuild);
  EXPECT_EQ(finished, 1);
}

TEST_F(GuildUserManagerTest, FollowsApplicationsAndMembership) {
  int changes = 0;
  const auto watch = guilds->State.OnPublish([&] { ++changes; });
  Answer<guildmod::GuildInfo>("ApplyGuild", "UserInfo { Requests { ID: 'a' Time: 5 } } Result: 'ok'");
  guilds->RequestGuild("");
  guilds->RequestGuild("a");
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 1u);
  ASSERT_EQ(guilds->GuildRequestList.Count(), 1);
  EXPECT_EQ(guilds->GuildRequestList[0].RequestTime, 5);
  EXPECT_EQ(changes, 0);
  guilds->CancelRequest("b");
  EXPECT_EQ(guilds->GuildRequestList.Count(), 0);

  Mirel::Core::Manager::OfflineChat& chat = Mirel::Core::Manager::OfflineChat::GetInstance();
  Mirel::Core::Manager::LeanCloudChatSystemManager::GetInstance().Init(&chat);
  Mirel::Core::Manager::LeanCloudChatSystemManager::GetInstance().LoginUser("7");
  session.world.Steps(2);
  Answer<guildmod::GuildInfo>("CreateGuild", "UserInfo { BelongTo: 'g' } CommonInfo { Name: 'Owls' } Result: 'ok'");
  guilds->CreateGuild({.Name = "Owls", .Slogan = "Hoo", .emblem = 3001, .emblemborder = 1001, .emblemborderColor = 7});
  session.Arrive();
  const auto request = session.server.Requests().back();
  EXPECT_EQ(request.Field("name") + request.Field("emblem") + request.Field("emblembordercolor"), "Owls30017");
  EXPECT_EQ(guilds->State, GuildStateEnum::InGuild);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 200);
  EXPECT_EQ(chat.clients, 1);
  EXPECT_EQ(chat.Role(), "") << "it connects anew";
  guilds->RequestGuild("a");  // he is in a guild
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 2u);
}

}  // namespace
}  // namespace Tolvane
