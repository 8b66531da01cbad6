// The way from the sign-in to the lobby, played by taps while everything goes wrong once.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "assets/AssetsBundleConfig.h"
#include "assets/servers/HTTP.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerOfflineIO.h"
#include "config/UtilCsvReader.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "model/player/ProtocolConstant.h"
#include "proto/error.pb.h"
#include "support/LocalServer.h"
#include "support/Player.h"
#include "support/TestMessage.h"

namespace Tolvane {
namespace {

using engine::LocalServer;

enum class Fault { Late, Refused, Silent, BrokenOff };

// The sample's servers on the loopback. Their first answer to each request goes wrong, in each zone anew; but what they
// were asked to make is made, unless they refuse.
class FaultyServers {
 public:
  explicit FaultyServers(Fault fault) : fault_(fault) {
    using Row = ManagerOfflineIO::TypeOffline;
    const UtilCsvReader rows(engine::Files::Read(ManagerOfflineIO::urlCsv()).value());
    for (const Row& row : rows.getTableAndNew<Row>()) {
      if (row.url.empty()) continue;  // the client knows the answer itself
      replies_.try_emplace(row.id.substr(row.id.rfind('.') + 1), ManagerOfflineIO::readData(row.id, row.val).value());
    }
    replies_["getversion"] = engine::Files::Read(engine::Files::ShippedPath() + "/m.version").value();

    server_.Answer([this](const LocalServer::Request& request) { return ReplyTo(request); });
    engine::Http::Delay([this](const engine::HttpRequest& request) { return DelayOf(request.Url()); });
    engine::Options::Set("game.errorCheck", "no reply");
    ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
    const auto addresses = std::make_shared<Domain>();
    addresses->Account = addresses->Notice = server_.Url();
    NetMsgRouter::ReCreate(addresses);
    AssetsBundleConfig::Instance().versionDomain = server_.Url();
  }

  long CountOf(const std::string& path) const {
    const auto requests = server_.Requests();
    return std::ranges::count(requests, path, &LocalServer::Request::path);
  }

  // How many things it was asked for and has not refused. A repeated request has the same `field`.
  size_t Made(const std::string& path, const char* field) const {
    std::set<std::string> made;
    bool isRefused = fault_ == Fault::Refused;
    for (const LocalServer::Request& request : server_.Requests()) {
      if (request.path == path && !std::exchange(isRefused, false)) made.insert(request.Field(field));
    }
    return made.size();
  }

 private:
  LocalServer::Reply ReplyTo(const LocalServer::Request& request) const {
    const std::string name = request.path.substr(request.path.rfind('/') + 1);
    const auto reply = replies_.find(name);
    if (reply == replies_.end()) return {.status = 404, .body = ""};
    const bool isSignIn = name == "RegistUser" || name == "AccountTokenLogin";
    const std::string body = isSignIn ? WithZones(reply->second) : reply->second;
    const auto earlier = server_.Requests();
    if (std::ranges::count(earlier, request.path, &LocalServer::Request::path) > 0) return {.body = body};
    if (fault_ == Fault::BrokenOff) return {.body = body + "the rest", .cut = 0};
    if (fault_ == Fault::Refused) return {.status = name == "getversion" ? 500 : 200, .body = Refusal(request)};
    return {.body = body};
  }

  static std::string Refusal(const LocalServer::Request& request) {
    if (request.Field("hwid").empty()) return R"({"Ecode": "ST0010", "Value": null})";
    return MessageOf<actionmod::ErrorProto>(R"(Error: "us#E34001" CheckString: "no reply")").SerializeAsString();
  }

  std::string WithZones(const std::string& account) const {
    auto reply = nlohmann::json::parse(account);
    auto& value = reply["Value"];
    value["ExistRoles"] = nlohmann::json::array();
    value["Last"] = "";
    for (auto& zone : value["ZoneInfo"]) {
      const std::string id = zone["ZID"];
      zone["ServerIP"] = server_.Url("/" + id);
      zone["ZoneStatus"] = "10";
      if (Made("/" + id + "/RoleCreateLogic", "idempotency") == 0) continue;
      value["ExistRoles"].push_back({{"ZID", id}, {"RID", 7000001}, {"Platform", "2"}});
      value["Last"] = id + "|" + id;
    }
    return reply.dump();
  }

  // Each request times out several times before it has failed.
  float DelayOf(const std::string& url) {
    const int times = ++heard_[url];
    if (fault_ == Fault::Late && times == 1) return 9;
    return fault_ == Fault::Silent && times <= HTTP::count ? 1000 : 0;
  }

  const Fault fault_;
  std::map<std::string, std::string> replies_;  // by operation
  std::map<std::string, int> heard_;
  LocalServer server_;
};

// A player who does not wait: he presses all that leads on, each twice a second, until he is there.
bool PressOn(Player& player, std::initializer_list<const char*> controls, const char* goal) {
  const auto press = [&] {
    for (const char* control : controls) player.Touch(control) && player.Touch(control);
    player.Wait(1);
    return player.Sees(goal);
  };
  return player.WaitUntil(press, goal);
}

constexpr auto kOnward = {"Restart", "Try again", "Continue", "Play as guest", "accounts/popup/signIn", "role/enter"};

class WayInTest : public testing::TestWithParam<std::pair<const char*, Fault>> {};

TEST_P(WayInTest, MakesOneAccountAndOneRoleInTheZoneThatIsShown) {
  Player player;
  for (const char* expected : {"No reply", "F10", "Fail:", "ST0010", "E34001", "新协议内"}) player.Expect(expected);
  player.WaitFor("gameNotice");
  const FaultyServers servers(GetParam().second);
  ASSERT_TRUE(PressOn(player, kOnward, "role/enter"));
  EXPECT_TRUE(player.Sees("First Light"));

  // He thinks better of it on each stretch of the way.
  for (const char* zone : {"First Light", "First Light", "Old Harbour"}) {
    player.Touch("role/enter");
    player.Wait(1);
    player.Tap("role/zone");
    player.Wait(10);
    player.Tap(zone);
  }
  ASSERT_TRUE(PressOn(player, kOnward, "corner/adventure"));

  EXPECT_EQ(servers.Made("/account/RegistUser", "useraccount"), 1u);
  EXPECT_LE(servers.Made("/1/RoleCreateLogic", "idempotency"), 1u);
  EXPECT_EQ(servers.Made("/2/RoleCreateLogic", "idempotency"), 1u);
  EXPECT_EQ(Mirel::Data::NetIO::ProtocolConstant::Instance().ZoneID, "2");
}

TEST(SlowWayInTest, WhoSignsInByTextMessageGetsNoGuestBesides) {
  Player player;
  player.WaitFor("gameNotice");
  player.Tap("Continue");
  player.Tap("Sign in");
  player.Tap("Sign in by text message");
  player.Type("number/phone", "13012345678");
  const FaultyServers servers(Fault::Late);
  const auto press = [&player](const char* button) {
    for (int tap = 0; tap < 3; ++tap) {
      player.Touch(button);
      player.Wait(1);
    }
    EXPECT_TRUE(player.Sees("Connecting ...")) << button;
  };
  press("Next");
  player.WaitFor("code/signIn");
  player.Type("code/code", "4711");
  press("code/signIn");
  player.Back();
  player.Back();
  player.Touch("Play as guest");
  ASSERT_TRUE(player.WaitFor("role/enter", 20));
  EXPECT_EQ(servers.CountOf("/account/SendSMS4Regist"), 1);
  EXPECT_EQ(servers.CountOf("/account/LoginBySMS"), 1);
  EXPECT_EQ(servers.CountOf("/account/RegistUser"), 0);
}

INSTANTIATE_TEST_SUITE_P(Answers, WayInTest,
                         testing::Values(std::pair("Late", Fault::Late), std::pair("Refused", Fault::Refused),
                                         std::pair("Silent", Fault::Silent), std::pair("BrokenOff", Fault::BrokenOff)),
                         [](const auto& fault) { return std::string(fault.param.first); });

}  // namespace
}  // namespace Tolvane
