#include "net/NetMsgBase.h"

#include <gmock/gmock.h>

#include <set>

#include "core/UtilLog.h"
#include "engine/codec/Codec.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"
#include "net/Probe.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "proto/timer.pb.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "support/TestSession.h"
#include "ui/framework/NetworkWatingBoxBase.h"

namespace Tolvane::Mirel::Data::NetIO {

struct DamagedProbe : Probe {
  using Probe::Probe;
};

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;

constexpr const char* kPath = "/RoleGetRoleInfoLogic";

class NetMsgBaseTest : public testing::Test {
 protected:
  std::shared_ptr<Probe> Make(int code = Probe::kGame) {
    auto probe = std::make_shared<Probe>(told, code);
    probe->url = session.server.Url(kPath);
    return probe;
  }
  std::string Logged() const {
    std::string all;
    for (const UIScreenLogInfo& entry : UtilLog::Logs()) all += entry.myValue + "\n";
    return all;
  }

  TestSession session;
  ProtocolManager& manager = ProtocolManager::GetInstance();
  std::string told;
};

TEST_F(NetMsgBaseTest, SignsAGameRequest) {
  session.server.Answer(kPath, {.body = "x"});
  ProtocolConstant::Instance().SetTimestamp("100");
  auto probe = Make();
  probe->argumentDic.Set("idempotency", "-5");
  probe->argumentDic.Set("hwid", "h");
  manager.SendNormalMassage(probe);
  session.Arrive();
  EXPECT_THAT(session.server.Requests().at(0).form,
              ElementsAre(Pair("enc", "0"), Pair("idempotency", "-5"), Pair("hwid", "h"), Pair("roleid", "7"),
                          Pair("time", "100"), Pair("sign", engine::Md5Hex("h-5100secret"))));
  EXPECT_EQ(told, "reply x\nsuccess\n");
  EXPECT_EQ(manager.getNormalMsgCount(), 0);
}

TEST_F(NetMsgBaseTest, AReplyChangesThePlayersDataOnce) {
  timermod::SyncTime reply;
  reply.set_time(200);
  reply.set_activitystamina(30);
  session.server.Answer("/GetServerTime", {.body = reply.SerializeAsString()});
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  auto request = std::make_shared<GetServerTime>();
  request->OnSuccessfulDelegate += [&] {
    told += fmt::format("success {}\n", player.ActivityStamina());
    player.SetActivityStamina(5);
  };
  manager.SendNormalMassage(request);
  manager.ResendMsgInPool();  // while it is still under way
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 2u);
  EXPECT_EQ(told, "success 30\n");
  EXPECT_EQ(player.ActivityStamina(), 5);

  request->OnError("F10");
  request->OnTimeOut(engine::HttpState::TimedOut);
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser()) << "there is nothing to try again";
}

TEST_F(NetMsgBaseTest, SignsCapitalLettersFirstAndEmptyValuesToo) {
  auto probe = Make();
  probe->argumentDic.Clear();
  for (auto [name, value] : {std::pair("b", "2"), {"a", "1"}, {"B", "3"}, {"c", ""}, {"token", "t"}})
    probe->AddArgument(name, value);
  probe->AppendSign2Arguments();
  const std::string time = *probe->argumentDic["time"];
  EXPECT_EQ(time, std::to_string(engine::Time::Utc().Unix()));
  EXPECT_EQ(probe->argumentDic["sign"], engine::Md5Hex("312" + time + "secret"));
  probe->argumentDic.Set("a", "changed");
  probe->AppendSign2Arguments();
  EXPECT_EQ(probe->argumentDic["sign"], engine::Md5Hex("312" + time + "secret")) << "once";
}

TEST_F(NetMsgBaseTest, SignsAnAccountRequestAnew) {
  session.server.Answer(kPath, {.body = R"({"Ecode": "", "Value": "ok"})"});
  auto probe = Make(Probe::kAccount);
  probe->arguments = {{"flag", "1"}};
  for (size_t sent = 0; sent < 2; ++sent) {
    probe->SendMsg();
    session.Arrive();
    const auto request = session.server.Requests().at(sent);
    const std::string date = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyyMMddHHmmssfff");
    EXPECT_THAT(request.form, ElementsAre(Pair("flag", "1"), Pair("date", date),
                                          Pair("sign", engine::Md5Hex(date + "0123456789abcdef"))));
    session.world.Step(1);
  }
  EXPECT_EQ(told, "reply \"ok\"\nsuccess\nreply \"ok\"\nsuccess\n");
}

TEST_F(NetMsgBaseTest, ArgumentsAreWrittenAlikeAndAddedOnce) {
  auto probe = Make(Probe::kNotice);
  probe->AddArgument("ids", std::vector<int64_t>{3'000'000'000, -1});
  probe->AddArgument("none", std::vector<int>());
  probe->AddArgument("hp", 0.75f);
  probe->AddArgument("on", true);
  EXPECT_EQ(probe->argumentDic["ids"], "3000000000|-1");
  EXPECT_EQ(probe->argumentDic["none"], "");
  EXPECT_EQ(probe->argumentDic["hp"], "0.75");
  EXPECT_EQ(probe->argumentDic["on"], "True");
  EXPECT_THROW(probe->AddArgument("hp", 1), std::invalid_argument);

  probe->AddArgument("roleid", "7");  // which the class adds as well
  EXPECT_THROW(manager.SendNormalMassage(probe), std::invalid_argument);
  EXPECT_EQ(manager.getNormalMsgCount(), 0) << "nothing waits for it";
}

TEST_F(NetMsgBaseTest, NoTwoRequestsShareAnId) {
  std::set<int64_t> ids;
  for (int i = 0; i < 500; ++i) ids.insert(Make()->MsgID);
  EXPECT_EQ(ids.size(), 500u);
}

TEST(NetMsgBaseIdTest, TheServerKeepsItIn32Bits) {
  TestSession session({.utc = engine::DateTime::Of(2020, 1, 1, 8, 10, 30)->AddSeconds(0.25)});
  std::string told;
  const std::pair<int, int64_t> cases[] = {{20002, 250 * 97 + 2'000'200'000 + 10 * 37},
                                           {30001, 250 * 97 + 3'000'100'000 + 10 * 37 - (int64_t{1} << 32)}};
  for (auto [code, id] : cases) {
    Probe probe(told, code);
    EXPECT_EQ(probe.MsgID, id);
    EXPECT_EQ(probe.argumentDic["idempotency"], std::to_string(id));
    EXPECT_EQ(Probe(told, code).MsgID, id + 1) << "made within the same millisecond";
  }
}

TEST_F(NetMsgBaseTest, ASilentServerGetsTheSameFormAgainUntilThePlayerIsAsked) {
  session.server.Answer(kPath, {.silent = true});
  manager.SendNormalMassage(Make());
  for (size_t sent = 1; sent <= 4; ++sent) {
    session.server.WaitForRequests(sent);
    EXPECT_EQ(told, "");
    session.world.Steps(301);
  }
  EXPECT_EQ(told, "time-out\n");
  EXPECT_EQ(manager.getNormalMsgCount(), 1);
  EXPECT_TRUE(NetworkAlertUI::GetBox()->TimeOutBox->ActiveSelf());

  session.server.Answer(kPath, {.body = "x"});
  NetworkAlertUI::GetBox()->OnClickResendMsg();
  session.Arrive();
  EXPECT_EQ(told, "time-out\nreply x\nsuccess\n");
  const auto requests = session.server.Requests();
  ASSERT_EQ(requests.size(), 5u);
  for (const auto& request : requests) EXPECT_EQ(request.form, requests[0].form);
}

TEST_F(NetMsgBaseTest, OnceItWasSentAgainItsEarlierFormTimesOutUnheard) {
  session.server.Answer(kPath, {.silent = true});
  manager.SendNormalMassage(Make());
  for (size_t sent = 1; sent <= 3; ++sent) {
    session.server.WaitForRequests(sent);
    session.world.Steps(301);
  }
  session.server.WaitForRequests(4);
  session.world.Steps(90);
  ASSERT_TRUE(NetworkAlertUI::CheckIsBlockIngUser()) << "the box does not wait for the last time-out";
  NetworkAlertUI::GetBox()->OnClickResendMsg();
  session.server.WaitForRequests(5);
  session.world.Steps(250);
  EXPECT_EQ(told, "");
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());

  session.server.Answer(kPath, {.body = "x"});
  session.world.Steps(60);
  session.Arrive();
  EXPECT_EQ(told, "reply x\nsuccess\n");
}

TEST_F(NetMsgBaseTest, OnceItWasSentAgainItsEarlierFormIsLostUnheard) {
  for (const engine::HttpReply& lost : {engine::HttpReply{.error = "reset", .delay = 1}, {.status = 502, .delay = 1}}) {
    std::vector<engine::HttpReply> replies{{.body = "x", .delay = 3}, lost};
    engine::Http::Answer([&](const engine::HttpRequest&) {
      const engine::HttpReply last = replies.back();
      replies.pop_back();
      return last;
    });
    manager.SendNormalMassage(Make());
    manager.ResendMsgInPool();
    session.world.Steps(60);
    EXPECT_EQ(told, "");
    EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
    session.world.Steps(60);
    EXPECT_EQ(std::exchange(told, ""), "reply x\nsuccess\n");
  }
}

TEST_F(NetMsgBaseTest, NobodyHearsOfAnEarlierSession) {
  session.server.Answer(kPath, {.body = "x"});
  auto answered = Make(), cut = Make(), silent = Make();
  for (const auto& probe : {answered, cut, silent}) manager.SendNormalMassage(probe);
  ProtocolConstant::Instance().NeedGetApInfo = 1;
  manager.DisposeAll();
  session.Arrive();
  cut->OnError("F10");
  silent->OnTimeOut(engine::HttpState::TimedOut);
  EXPECT_EQ(told, "");
  EXPECT_EQ(manager.getNormalMsgCount(), 0);

  answered->SendMsg();  // of the new one
  session.Arrive();
  EXPECT_EQ(told, "reply x\nsuccess\n");
  EXPECT_EQ(manager.getNormalMsgCount(), 0) << "it fetches what the earlier player has opened";
}

TEST_F(NetMsgBaseTest, SecretsStayOutOfTheLog) {
  const char* secret[] = {"token",  "password", "pwd",   "smscode", "modifycode",  "ucode",   "code",      "identity",
                          "idcard", "name",     "phone", "email",   "useraccount", "account", "orviksign", "guide"};
  auto probe = Make(Probe::kAccount);
  probe->arguments = {{"flag", "shown"}};
  for (const char* name : secret) probe->arguments.emplace_back(name, "hidden");
  session.server.Answer(kPath, {.body = R"({"Ecode": "", "Value": {"UID": 5, "Token": "hidden", "Phone": "hidden",
      "LoginToken": "hidden", "Roles": [{"Email": "hidden", "SecureKey": "hidden", "RID": "shown"}]}})"});
  manager.SendNormalMassage(probe);
  session.Arrive();
  session.server.Answer(kPath, {.body = R"({"Ecode": "", "Value": "hidden"})"});
  auto check = Make(Probe::kAccount);
  manager.SendNormalMassage(check);
  session.Arrive();
  EXPECT_THAT(told, HasSubstr("reply \"hidden\""));
  EXPECT_THAT(Logged(), HasSubstr("flag=shown,"));
  EXPECT_THAT(Logged(), HasSubstr(R"("RID":"shown")"));
  EXPECT_THAT(Logged(), Not(HasSubstr("hidden")));
}

TEST(NetMsgBaseOfflineTest, StoredRepliesNeedNoServer) {
  engine::TestContent content;
  content.Write("assetbundle/Config/xmlConf/netrouter.xml",
                "<r><category domain='notice'/><category domain='acc'/><category domain='game'>"
                "<r code='20002' url='role'/></category></r>");
  content.Write("files/offline/Offline.csv",
                "id,val,tag,url\n-\n-\nTolvane::Mirel::Data::NetIO::Probe,,gameSvr,a.pb\n"
                "Tolvane::Mirel::Data::NetIO::DamagedProbe,,gameSvr,b.pb\n");
  content.Write("files/offline/a.pb", "stored");
  content.Write("files/offline/b.pb", "broken");
  ASSERT_EQ(content.Pack(), "");
  struct Unknown : Probe {
    using Probe::Probe;
  };
  engine::World world({.data = content.Data()});
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  engine::TestLog log;
  std::string known, unknown, damaged;
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(std::make_shared<DamagedProbe>(damaged));
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(std::make_shared<Probe>(known));
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(std::make_shared<Unknown>(unknown));
  world.Steps(2);
  EXPECT_EQ(known, "");
  world.Steps(3);
  EXPECT_EQ(known, "reply stored\nsuccess\n");
  EXPECT_EQ(unknown, "refused E999999\nfailed E999999\n");
  EXPECT_EQ(damaged, "reply broken\nfailed E999999\n");
  EXPECT_EQ(log.Count("DamagedProbe cannot use b.pb: a broken reply"), 1) << log.All();
  EXPECT_EQ(log.Count("ParseProtoBuf异常内容:98 114 111 107 101 110"), 1) << log.All();
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
