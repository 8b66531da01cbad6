#include "features/chat/LeanCloudHandler.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/GUtilTime.h"
#include "engine/files/Options.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/LeanCloudReceiver.h"
#include "features/chat/ServerDataChatMngr.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "platforms/TWSDKHelper.h"
#include "support/TestLog.h"
#include "support/TestNative.h"
#include "support/TestSession.h"

namespace Tolvane::Mirel::Tools {
namespace {

using Core::Manager::ChatMessage;
using Core::Manager::LeanCloudChatSystemManager;
using Core::Manager::QueuedText;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;
using testing::ElementsAre;
using Type = ServerDataChatMngr::ServerDataChatType;

class LeanCloudHandlerTest : public testing::Test {
 protected:
  static constexpr int64_t kNow = 1'700'000'000;  // seconds since 1970

  LeanCloudHandlerTest() {
    GUtilTime::SetServerTime(static_cast<double>(engine::DateTime::FromUnix(kNow).ticks) / 1e7);
    ProtocolConstant::Instance().SysChannelID = "system";
    const auto guild = std::make_shared<Data::Entity::GuildInfo>();
    guild->ConversationID = "guild";
    CurrentUser().GetGuild().SetGuildInfo(guild);
    CurrentUser().GetGuild().SetGuildState(1);
    CurrentPlayer().SetLevel(12);
  }
  static LeanCloudHandler& Handler() { return LeanCloudHandler::GetInstance(); }
  static ServerDataChatMngr& Store() { return MngrDataServer::GetData<ServerDataChatMngr>(); }

  TestSession session_;
  engine::TestLog log_;
};

TEST_F(LeanCloudHandlerTest, EachTypeReachesItsHandlerFromThoseWhoMaySendIt) {
  std::string done;
  const auto note = [&done](const char* what) { return [&done, what] { done += what; }; };
  JPSDKHelper::GetInstance().OnGoogleLoginComplete += [&](bool, auto& id, auto&, auto&) { done += "google " + id; };
  TWSDKHelper::GetInstance().OnVarnholdPayResult += [&](bool, auto& order, auto&, auto&) { done += "order " + order; };
  OrvikHelper::GetInstance().OrvikLogoutResult += note("logout");
  Handler().DealPayResult += [&](int64_t code) { done += "paid " + std::to_string(code); };
  Handler().DealShipGoodsResult += [&](const std::string& order) { done += "shipped " + order; };
  Handler().LoginActions += note("login");

  const char* const kRefused = "refused";
  const struct {
    const char* text;
    std::string native, notify;  // what it does when it comes from there
  } cases[] = {
      {R"({"type": "GOOGLE_LOGIN", "succ": true, "id": 42, "email": "a"})", "google 42", kRefused},
      {R"({"type": "QN_PAY", "succ": "true", "varnholdOrderNum": "5", "varnholdMoney": "1"})", "order 5", kRefused},
      {R"({"type": "QN_OTHER"})", "", kRefused},
      {R"({"type": "orvik_logout"})", "logout", kRefused},
      {R"({"type": "KEY ANDROID_BACK_PRESSED"})", "back", kRefused},
      {R"({"type": "mail", "event": "NEW_MAIL"})", "MailFatchAll", "MailFatchAll"},
      {R"({"type": "mail"})", "", ""},
      {R"({"type": "pay_result", "event": 9000})", "paid 9000", "paid 9000"},
      {R"({"type": "pay_result", "event": "-3"})", "paid -3", "paid -3"},
      {R"({"type": "pay_result"})", "", ""},
      {R"({"type": "shop", "event": "BUY_SUCCESS", "item": "77"})", "shipped 77", "shipped 77"},
      {R"({"type": "shop", "event": "BUY_SUCCESS"})", "", ""},
      {R"({"type": "task", "event": "NEW"})", "GetAllQuest", "GetAllQuest"},
      {R"({"type": "task", "event": "OLD"})", "", ""},
      {R"({"type": "QQLOGIN", "openid": "1", "nickname": "n"})", "", kRefused},
      {R"({"type": "LEBIAN_UPDATE_RESULT", "result": 2})", "login", kRefused},
      {R"({"type": "LEBIAN_UPDATE_RESULT", "result": "3"})", "", kRefused},
      {R"({"type": "LEBIAN_UPDATE_RESULT", "result": "-2"})", "tip", kRefused},
      {R"({"type": "of tomorrow"})", "", ""},
      // Broken ones
      {"secret", kRefused, kRefused},
      {R"(["secret"])", kRefused, kRefused},
      {R"({"event": "secret"})", kRefused, kRefused},
      {R"({"type": {"a": "secret"}})", kRefused, kRefused},
      {R"({"type": "mail", "event": ["secret"]})", kRefused, kRefused},
      {R"({"type": "pay_result", "event": "secret"})", kRefused, kRefused},
      {R"({"type": "GOOGLE_LOGIN", "succ": true, "email": "secret"})", kRefused, kRefused},
  };
  for (const auto& each : cases) {
    for (const auto source : {QueuedText::Source::Native, QueuedText::Source::Notify}) {
      const bool isNative = source == QueuedText::Source::Native;
      SCOPED_TRACE(fmt::format("{} from the {} side", each.text, isNative ? "native" : "notify"));
      done.clear();
      log_.Clear();
      Handler().ReceiveMsg({source, each.text, "notify", "server"});
      if (log_.Count("DoCloseAction") == 1) done += "back";
      if (log_.Count("showTip:") == 1) done += "tip";
      for (const auto& [id, request] : ProtocolManager::GetInstance().MsgPool)
        done += request->TypeName().substr(request->TypeName().rfind('.') + 1);
      ProtocolManager::GetInstance().MsgPool.Clear();
      if (log_.Count(isNative ? "a text from the native side" : "a text from server in conversation notify") == 1)
        done += kRefused;
      EXPECT_EQ(done, isNative ? each.native : each.notify);
      EXPECT_EQ(log_.Count("secret"), 0);
    }
  }
}

TEST_F(LeanCloudHandlerTest, NobodySpeaksForAKnownServer) {
  int paid = 0;
  Handler().DealPayResult += [&paid](int64_t) { ++paid; };
  engine::Options::Set("chat.serverSender", "server");
  for (const char* sender : {"player", "", "server"})
    Handler().ReceiveMsg({QueuedText::Source::Notify, R"({"type": "pay_result", "event": 1})", "notify", sender});
  EXPECT_EQ(paid, 1);
}

TEST_F(LeanCloudHandlerTest, AChatLineIsKeptWhileItIsNewAndHonest) {
  const std::string past = "20000101000000|20000101000000|0|1|Hello",
                    future = "20000101000000|20990101000000|0|1|Hello";
  const struct {
    const char* what;
    int channel;
    int64_t age;
    std::string content, role, conversation;  // the sender is role 7
    bool kept;
  } cases[] = {
      {"world, in time", 0, 3600, "hello", "7", "world", true},
      {"world, too late", 0, 3601, "hello", "7", "world", false},
      {"guild, in time", 1, 10800, "hello", "7", "guild", true},
      {"guild, too late", 1, 10801, "hello", "7", "guild", false},
      {"invitation, in time", 3, 7200, "10084|Owls", "7", "world", true},
      {"invitation, too late", 3, 7201, "10084|Owls", "7", "world", false},
      {"announcement that runs", 2, 90000, future, "", "system", true},
      {"announcement that is over", 2, 90000, past, "", "system", false},
      {"announcement that ends now", 2, 5, past, "", "system", false},
      {"empty", 0, 0, "", "7", "world", false},
      {"only line breaks", 0, 0, "\n\r\t", "7", "world", false},
      {"under another's role", 0, 0, "hello", "8", "world", false},
      {"under no role", 3, 0, "10084|Owls", "", "world", false},
      {"a player's announcement", 2, 0, future, "7", "world", false},
      {"into a foreign guild", 1, 0, "hello", "7", "other guild", false},
      {"of an unknown channel", 9, 3600, "hello", "7", "world", true},
  };
  for (const auto& each : cases) {
    ChatMessage message(each.channel, "Ann", 0, 0, each.content, "");
    message.Id = each.what;
    message.ConversationId = each.conversation;
    message.FromClientId = each.conversation == "system" ? "server" : "7";
    message.idRole = each.role;
    message.ServerTimestamp = (kNow - each.age) * 1000;
    Handler().ReceiveChatMsg(message);
    EXPECT_EQ(Store().GetChat(each.what) != nullptr, each.kept) << each.what;
  }
}

TEST_F(LeanCloudHandlerTest, ALineKnowsItsChannelAndWhetherItIsOnesOwn) {
  const struct {
    int channel;
    const char* sender;
    Type type;
    bool isSelf;
  } cases[] = {{0, "7", Type::World, true},      {0, "8", Type::World, false}, {1, "7", Type::Guild, true},
               {3, "7", Type::GuildLink, false}, {9, "7", Type::World, false}, {-1, "7", Type::World, false}};
  for (const auto& each : cases) {
    ChatMessage message(each.channel, "Ann", 3, 4, "one\ntwo", "77");
    message.Id = fmt::format("{} by {}", each.channel, each.sender);
    message.ConversationId = "guild";
    message.idRole = message.FromClientId = each.sender;
    message.ServerTimestamp = kNow * 1000;
    message.guildEmblem = 3110001002000;
    Handler().ReceiveChatMsg(message);
    const ServerDataChatMngr::Line line = Store().GetChat(message.Id);
    ASSERT_TRUE(line) << message.Id;
    EXPECT_EQ(line->type, each.type) << message.Id;
    EXPECT_EQ(line->isSelf, each.isSelf) << message.Id;
    EXPECT_EQ(line->_timeStamp, GUtilTime::serverTime());
    EXPECT_EQ(line->infoReal(), "onetwo");
    EXPECT_EQ(line->name + line->idGuild, "Ann77");
    EXPECT_EQ(line->guildEmblem, 3110001002000);
  }
}

TEST_F(LeanCloudHandlerTest, WhatThreadsPostIsHandledInOrderOneOfEachAFrame) {
  constexpr int kCount = 300;
  std::vector<int64_t> paid;
  Handler().DealPayResult += [&paid](int64_t code) { paid.push_back(code); };
  SceneObject::Create("LeanCloudReceiver")->Add<LeanCloudReceiver>();
  session_.world.Step(0);

  LeanCloudChatSystemManager& queues = LeanCloudChatSystemManager::GetInstance();
  std::thread([&queues] {
    for (int i = 0; i < kCount; ++i) {
      const bool isBroken = i % 100 == 50;
      const std::string text = isBroken ? "{" : fmt::format(R"({{"type": "pay_result", "event": {}}})", i);
      queues.MsgQueue.Push({QueuedText::Source::Notify, text, "notify", "server"});
      ChatMessage line(0, "Ann", 0, 0, std::to_string(i), "");
      line.Id = std::to_string(i);
      line.idRole = isBroken ? "8" : "7";
      line.FromClientId = "7";
      line.ServerTimestamp = kNow * 1000;
      queues.UserMsgQueue.Push(line);
    }
  }).join();

  for (int i = 0; i < kCount; ++i) {
    session_.world.Step(0);
    const size_t handled = i + 1 - (i + 50) / 100;
    ASSERT_EQ(paid.size(), handled);
    ASSERT_EQ(Store().GetChatList(Type::World).size(), handled);
  }
  EXPECT_TRUE(std::ranges::is_sorted(paid));
  EXPECT_EQ(Store().GetChatList(Type::World).back()->infoReal(), "299");
}

TEST_F(LeanCloudHandlerTest, BindsTheNativeClientToTheRole) {
  const auto logouts = TestNative::Listen("com.brevandor.zr.android.AVOSCloudSDKHelper", "ClientLogOut");
  const auto clients = TestNative::Listen("com.brevandor.zr.android.AVOSCloudSDKHelper", "SetClient");
  Handler().ClientLogin();
  EXPECT_EQ(logouts->size(), 1);
  EXPECT_THAT(*clients, ElementsAre("7"));
}

}  // namespace
}  // namespace Tolvane::Mirel::Tools
