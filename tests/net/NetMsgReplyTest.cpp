#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetMsgSeq.h"
#include "net/Probe.h"
#include "net/ProtocolManager.h"
#include "proto/error.pb.h"
#include "support/TestSession.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

constexpr int kGame = Probe::kGame, kAccount = Probe::kAccount, kNotice = Probe::kNotice;

std::string Refusal(const std::string& error, const std::string& check = "no reply") {
  actionmod::ErrorProto message;
  message.set_error(error);
  message.set_checkstring(check);
  return message.SerializeAsString();
}

struct Case {
  int code;
  std::string body, told;
  bool stays;  // in the pool, to be sent again
  int status = 200;
};

TEST(NetMsgReplyTest, EachReplyTakesItsRoad) {
  const Case cases[] = {
      {kGame, "x", "reply x\nsuccess\n", false},
      {kGame, "", "reply \nsuccess\n", false},
      {kGame, "broken", "reply broken\nfailed E999999\n", false},
      {kGame, Refusal("us#E10086"), "refused E10086\nfailed E10086\n", false},
      {kGame, Refusal("rs#E1"), "refused E1\nfailed E1\n", false},
      {kGame, Refusal("rd#E1"), "refused E1\nfailed E1\n", false},
      {kGame, Refusal("ns#E1"), "refused E1\nfailed E1\n", false},
      {kGame, Refusal("rl#A0"), "error A0\n", true},
      {kGame, Refusal("co#A3"), "error A3\n", true},
      {kGame, Refusal("ds#A7"), "error A7\n", true},
      {kGame, Refusal("ds#A71"), "error A71\n", true},
      {kGame, Refusal("ds#A8"), "", true},
      {kGame, Refusal("ds#"), "", true},
      {kGame, Refusal("dd#A7"), "", true},
      {kGame, Refusal("xyzE1"), "refused xyzE1\nfailed xyzE1\n", false},
      {kGame, Refusal("us"), "refused us\nfailed us\n", false},
      {kGame, Refusal(""), "refused \nfailed \n", false},
      {kGame, Refusal("us#E1", "another"), "reply " + Refusal("us#E1", "another") + "\nsuccess\n", false},
      {kGame, "", "error F10\n", true, 502},
      {kGame, Refusal("us#E1"), "refused E1\nfailed E1\n", false, 500},

      {kAccount, R"({"Ecode": "", "Value": {"UID": 5}})", "reply {\"UID\":5}\nsuccess\n", false},
      {kAccount, R"({"Ecode": "AE0010", "Value": null})", "refused AE0010\nfailed AE0010\n", false},
      {kAccount, R"({"Ecode": "", "Value": null})", "", true},
      {kAccount, R"({"Ecode": ""})", "error \n", true},
      {kAccount, R"({"Ecode": 3, "Value": 1})", "error \n", true},
      {kAccount, "[]", "error \n", true},
      {kAccount, "<html/>", "error \n", true},
      {kAccount, "<html/>", "error F10\n", true, 404},
      {kAccount, R"({"Ecode": "AE0010"})", "refused AE0010\nfailed AE0010\n", false, 400},
      {kAccount, R"({"Ecode": "", "Value": 1})", "error F10\n", true, 500},

      {kNotice, "[1]", "reply [1]\nsuccess\n", false},
      {kNotice, "", "error \n", true},
      {kNotice, "{}", "error F10\n", true, 503},
  };
  TestSession session;
  ProtocolManager& manager = ProtocolManager::GetInstance();
  for (const Case& each : cases) {
    SCOPED_TRACE(std::to_string(each.code) + " " + std::to_string(each.status) + " " + each.body);
    std::string told;
    session.server.Answer("/x", {.status = each.status, .body = each.body});
    auto probe = std::make_shared<Probe>(told, each.code);
    probe->url = session.server.Url("/x");
    manager.SendNormalMessageWithoutDelegation(probe);
    session.Arrive();
    EXPECT_EQ(told, each.told);
    EXPECT_EQ(manager.getNormalMsgCount(), each.stays);
    manager.RemoveNormalMsgFromPool(probe->MsgID);
  }
}

TEST(NetMsgReplyTest, WithoutACheckTextNothingIsARefusal) {
  TestSession session;
  engine::Options::Set("game.errorCheck", "");
  std::string told;
  std::make_shared<Probe>(told)->OnData(Refusal("us#E1", ""), "", "", "gameSvr");
  EXPECT_EQ(told, "reply " + Refusal("us#E1", "") + "\nsuccess\n");
}

TEST(NetMsgReplyTest, TheTagChoosesTheReader) {
  TestSession session;
  const std::pair<const char*, const char*> cases[] = {
      {"", "reply a\xEF\xBF\xBD\nsuccess\n"}, {"$NEW_PROTOCOL$", "reply a\xEF\xBF\xBD\nsuccess\n"}, {"other", ""}};
  for (auto [tag, expected] : cases) {
    std::string told;
    std::make_shared<Probe>(told)->OnData("a\xFF", "", "", tag);
    EXPECT_EQ(told, expected) << tag;
  }
}

// A reply can ask for more: that is fetched one after the other.
TEST(NetMsgReplyTest, FetchesWhatTheSideDataAsksFor) {
  TestSession session;
  ProtocolManager& manager = ProtocolManager::GetInstance();
  for (const char* path : {"/GetCSCInfo", "/GetSetData", "/GetActivityPlayInfo", "/GetAllQuest"})
    session.server.Answer(path, {.body = ""});
  ProtocolConstant& flags = ProtocolConstant::Instance();
  const auto raise = [&] {
    flags.NeedGetCsc = flags.NeedGetShopSet = true;
    flags.NeedGetShopSetIds = {101, 102};
    flags.NeedGetApInfo = 1;
  };
  std::string told;

  size_t seen = 0;
  const auto expectFetches = [&] {
    for (int i = 0; i < 5; ++i) session.Arrive();
    const auto requests = session.server.Requests();
    ASSERT_EQ(requests.size(), seen + 4);
    EXPECT_EQ(requests[seen].path, "/GetCSCInfo");
    EXPECT_EQ(requests[seen + 1].path, "/GetSetData");
    EXPECT_EQ(requests[seen + 1].Field("setids"), "101|102");
    EXPECT_EQ(requests[seen + 2].path, "/GetActivityPlayInfo");
    EXPECT_EQ(requests[seen + 3].path, "/GetAllQuest");
    EXPECT_FALSE(flags.NeedGetCsc || flags.NeedGetShopSet || flags.NeedGetApInfo);
    seen = requests.size();
  };

  raise();
  auto step = std::make_shared<Probe>(told);
  auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->AddOneStep({step, std::make_shared<Probe>(told)});
  sequence->StartSendMsg();
  seen = session.server.WaitForRequests(2).size();  // its own, which later ones could overtake
  step->OnData("x", "", "", "gameSvr");
  EXPECT_TRUE(flags.NeedGetCsc) << "the sequence asks at its end";
  manager.MsgPool.begin()->second->OnData("x", "", "", "gameSvr");
  expectFetches();

  raise();
  Entity::UserInfo& player = Entity::UserInfo::GetInstance();
  player.getActivityPlay().SetIsOpen(false);
  std::make_shared<Probe>(told)->OnData("x", "", "", "gameSvr");
  EXPECT_TRUE(player.getActivityPlay().IsOpen()) << "at once, until the fetch tells more";
  expectFetches();
  EXPECT_EQ(player.GetShopAllSets().FreshSecretShopSets, (std::vector<int64_t>{101, 102}));
  EXPECT_TRUE(player.GetShopAllSets().ObservableFreshSecretShopSetState);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
