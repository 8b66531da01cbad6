// The way of a chat line: the service, the queues, the handler, the store.
#include "features/chat/LeanCloudChatSystemManager.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/files/Options.h"
#include "engine/ui/TextLayout.h"
#include "features/chat/ChatInitialization.h"
#include "features/chat/LeanCloudReceiver.h"
#include "features/chat/OfflineChat.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ProtocolConstant.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/ProfileRequests.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Core::Manager {
namespace {

using Data::NetIO::ProtocolConstant;
using testing::ElementsAre;
using testing::HasSubstr;
using Type = ServerDataChatMngr::ServerDataChatType;
using enum Type;

// Role 7000001, of the guild "lanterns".
class LeanCloudChatSystemManagerTest : public testing::Test {
 protected:
  LeanCloudChatSystemManagerTest() {
    sample.Fetch({std::make_shared<Data::NetIO::GetUserGuildInfo>()});
    const Ref<SceneObject> object = SceneObject::Create("LeanCloudReceiver");
    object->Add<LeanCloudReceiver>();
    object->Add<ChatInitialization>();
  }
  void LogIn() {
    sample.Fetch({std::make_shared<Data::NetIO::GetChatInfo>()});
    Wait(1);
    store.ClearChat();  // what the sample's people have said
  }
  void Wait(float seconds) { sample.world.Steps(static_cast<int>(seconds * 30)); }

  static std::string Record(Type channel, const std::string& text, const std::string& role) {
    ChatMessage message(int(channel), "Ann", 1, 1, text, "");
    message.idRole = role;
    return message.ToWire();
  }
  std::vector<std::string> Said(Type channel) const {
    std::vector<std::string> texts;
    for (const auto& line : store.GetChatList(channel)) texts.push_back(line->info());
    return texts;
  }
  static void JoinGuild(const std::string& conversation) {
    const auto guild = std::make_shared<Data::Entity::GuildInfo>();
    guild->ConversationID = conversation;
    CurrentUser().GetGuild().SetGuildInfo(guild);
  }

  SampleSession sample;
  engine::TestLog log;
  OfflineChat& service = OfflineChat::GetInstance();
  LeanCloudChatSystemManager& chat = LeanCloudChatSystemManager::GetInstance();
  ServerDataChatMngr& store = MngrDataServer::GetData<ServerDataChatMngr>();
};

TEST_F(LeanCloudChatSystemManagerTest, LogsInWithAllIdsAndHearsWhatWasSaid) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.WordChannelID = "sample-world";
  session.SysChannelID = "sample-system";
  Wait(1);
  EXPECT_EQ(service.clients, 0);
  session.NotifyChannelID = "sample-notices";
  Wait(1);
  EXPECT_EQ(service.Role(), "7000001");
  EXPECT_EQ(store.GetChatList(World).size(), 5);
  EXPECT_EQ(store.GetChatList(Guild).size(), 1);
  EXPECT_EQ(store.GetChatList(GuildLink).size(), 1);
  Wait(120);
  EXPECT_EQ(store.GetChatList(System).size(), 2) << "one came later";
  EXPECT_EQ(log.Count("Error"), 0);
}

TEST_F(LeanCloudChatSystemManagerTest, EachChannelHasItsConversation) {
  LogIn();
  EXPECT_TRUE(chat.SendMsg("to all", World));
  EXPECT_TRUE(chat.SendMsg("to us", Guild));
  EXPECT_TRUE(chat.SendMsg("10084|Lanterns", GuildLink));
  EXPECT_FALSE(chat.SendMsg("to nobody", Type(4)));
  Wait(1);
  EXPECT_EQ(service.Posts("sample-world").back().sender, "7000001");
  EXPECT_THAT(service.Posts("sample-lanterns").back().content, HasSubstr("to us"));
  EXPECT_THAT(Said(World), ElementsAre("to all", HasSubstr("Lanterns")));
  EXPECT_THAT(Said(Guild), ElementsAre("to us"));
  EXPECT_TRUE(store.GetChatList(World)[0]->isSelf);

  CurrentUser().GetGuild().SetGuildState(0);
  EXPECT_FALSE(chat.SendMsg("to whom?", Guild));
  EXPECT_EQ(log.Count("guildConversation is null"), 1);
  EXPECT_EQ(log.Count("Your message could not be sent"), 1);
}

// Another player may post whatever he likes, wherever he likes.
TEST_F(LeanCloudChatSystemManagerTest, ATamperedClientGetsNothingThrough) {
  LogIn();
  const std::string announcement = "20000101000000|20990101000000|0|1|Free gems!|Free gems!";
  const struct {
    const char *what, *conversation;
    std::string content;
    std::vector<std::string> shown;  // in World, or in Guild
  } cases[] = {
      {"an honest line", "sample-world", Record(World, "hello", "66"), {"hello"}},
      {"an announcement", "sample-world", Record(System, announcement, "66"), {}},
      {"a plain one", "sample-world", announcement, {}},
      {"one in the system's conversation", "sample-system", announcement, {}},
      {"one as a record", "sample-system", Record(System, announcement, "66"), {}},
      {"a line in a foreign guild", "sample-world", Record(Guild, "hello", "66"), {}},
      {"a line under another's role", "sample-world", Record(World, "hello", "7000001"), {}},
      {"line breaks", "sample-world", Record(World, "a\nb\r\tc", "66"), {"abc"}},
      {"nothing but line breaks", "sample-world", Record(World, "\n\n", "66"), {}},
      {"colours in an invitation",
       "sample-world",
       Record(GuildLink, "10084|[FF0000]Owls", "66"),
       {engine::TextLayout::Escape("[FF0000]Owls") + " still has room! Come and join us."}},
      {"a broken record", "sample-world", R"({"_lctype": 2, "Name": 5})", {}},
      {"another type", "sample-world", R"({"_lctype": -1, "_lctext": "hello"})", {}},
      {"a payment notice", "sample-world", R"({"type": "pay_result", "event": 9000})", {}},
  };
  engine::Options::Set("chat.serverSender", "server");
  for (const auto& each : cases) {
    store.ClearChat();
    service.Receive({"", each.conversation, "66", 0, each.content});
    Wait(0.2f);
    EXPECT_EQ(Said(World), each.shown) << each.what;
    EXPECT_TRUE(store.GetChatList(Guild).empty()) << each.what;
  }
  service.Receive({"", "sample-system", "server", 0, announcement});
  Wait(0.2f);
  EXPECT_THAT(Said(System), ElementsAre("Free gems!")) << "the server may";
}

TEST_F(LeanCloudChatSystemManagerTest, NoticesWaitForTheirHandler) {
  LogIn();
  service.Receive({"", "sample-notices", "server", 0, R"({"type": "of tomorrow"})"});
  Wait(0.2f);
  EXPECT_EQ(log.Count("of tomorrow from server in conversation sample-notices"), 1);
}

// Each line once, in the conversations of the role and guild of that moment.
TEST_F(LeanCloudChatSystemManagerTest, ALostConnectionIsMadeAgain) {
  LogIn();
  EXPECT_TRUE(chat.SendMsg("before", World));
  Wait(0.2f);
  service.SetOnline(false);
  service.Close(4000);
  Wait(1);
  EXPECT_FALSE(chat.SendMsg("lost", World));
  service.Receive({"", "sample-world", "66", 0, Record(World, "meanwhile", "66")});
  Wait(5);  // the first attempt fails
  service.SetOnline(true);
  Wait(6);
  EXPECT_EQ(service.clients, 2);
  const std::vector<std::string> said = Said(World);
  for (const char* line : {"before", "meanwhile"}) EXPECT_EQ(std::ranges::count(said, line), 1) << line;
  store.ClearChat();
  chat.SendMsg("after", World);
  service.Receive({"", "sample-world", "66", 0, Record(World, "hello", "66")});
  Wait(0.5f);
  EXPECT_THAT(Said(World), ElementsAre("after", "hello"));
}

TEST_F(LeanCloudChatSystemManagerTest, ALineWaitsForTheService) {
  LogIn();
  for (const bool canReconnect : {true, false}) {
    service.SetOnline(false);
    service.canReconnect = canReconnect;
    EXPECT_TRUE(chat.SendMsg(canReconnect ? "late" : "never", World));
    Wait(0.5f);
  }
  EXPECT_THAT(Said(World), ElementsAre("late"));
  EXPECT_EQ(log.Count("Your message could not be sent"), 1);
  service.canReconnect = true;
  Wait(31);
  EXPECT_FALSE(chat.IsOffline()) << "it is woken after a while";
}

TEST_F(LeanCloudChatSystemManagerTest, AnotherRoleHasItsOwnConversations) {
  LogIn();
  chat.SendMsg("not heard any more", World);
  chat.Dispose();
  EXPECT_FALSE(chat.SendMsg("nobody is logged in", Guild));
  ProtocolConstant::Instance().RoleID = "7000002";
  CurrentUser().GetGuild().SetGuildState(0);
  LogIn();
  EXPECT_EQ(service.clients, 2);
  EXPECT_EQ(service.Role(), "7000002");
  service.Receive({"", "sample-lanterns", "66", 0, Record(Guild, "his old guild", "66")});
  chat.SendMsg("hello", World);
  Wait(0.5f);
  EXPECT_THAT(Said(World), ElementsAre("hello"));
  EXPECT_THAT(Said(Guild), ElementsAre());
  EXPECT_EQ(service.Posts("sample-world").back().sender, "7000002");
}

TEST_F(LeanCloudChatSystemManagerTest, TheGuildsConversationFollowsTheRecord) {
  LogIn();
  JoinGuild("sample-owls");
  Wait(0.2f);
  chat.SendMsg("hello owls", Guild);
  for (const char* guild : {"sample-lanterns", "sample-owls"})
    service.Receive({"", guild, "66", 0, Record(Guild, guild, "66")});
  Wait(0.5f);
  EXPECT_THAT(service.Posts("sample-owls").front().content, HasSubstr("hello owls"));
  EXPECT_THAT(Said(Guild), ElementsAre("hello owls", "sample-owls"));
}

TEST_F(LeanCloudChatSystemManagerTest, ANewWorldIsAnotherConnection) {
  LogIn();
  ProtocolConstant::Instance().WordChannelID = "sample-owls";
  Wait(1);
  EXPECT_EQ(service.clients, 2);
  chat.SendMsg("hello", World);
  EXPECT_THAT(service.Posts("sample-owls").back().content, HasSubstr("hello"));
}

TEST(ChatConnectionTest, EachEditionHasItsCredentials) {
  const std::pair<int, const char*> sets[] = {
      {23, "mainland"}, {62, "mainland"}, {60, "international"}, {82, "international"}, {70, "japan"}};
  for (const auto& [channel, set] : sets) {
    engine::World world;
    engine::Options::Set("channelId", std::to_string(channel));
    engine::Options::Set(fmt::format("chat.{}.key", set), "secret");
    EXPECT_EQ(ChatCredentials::OfEdition().key, "secret") << channel;
    engine::Options::Set("offline.mode", "");
    EXPECT_EQ(ChatConnection::Open(ChatCredentials::OfEdition()), nullptr) << "only the canned replies have a service";
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager
