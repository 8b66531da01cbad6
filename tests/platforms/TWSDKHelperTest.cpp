#include "platforms/TWSDKHelper.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "support/TestLog.h"
#include "support/TestNative.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

TEST(TWSDKHelperTest, RoleNamesCannotBreakTheList) {
  engine::World world;
  const auto reports = TestNative::ListenToGame("QNTrackLevelUp");
  TWSDKHelper::GetInstance().TrackEventLevelUp("1", "7", "Ann,roleLevel=99\n", "12", "East=West");
  EXPECT_THAT(*reports, ElementsAre("zoneId=1,roleId=7,roleName=Ann roleLevel 99 ,roleLevel=12,zoneName=East West"));
}

TEST(TWSDKHelperTest, RepliesRaiseTheirEvent) {
  engine::World world;
  const engine::TestLog log;
  TWSDKHelper& platform = TWSDKHelper::GetInstance();
  std::string told;
  platform.OnVarnholdLogin += [&told](bool succ, auto& id, auto& name, auto& token, auto& game, auto& channel) {
    told = fmt::format("login {} {} {} {} {} {}", succ, id, name, token, game, channel);
  };
  platform.OnVarnholdPayResult += [&told](bool succ, auto& order, auto& money, auto& message) {
    told = fmt::format("pay {} {} {} {}", succ, order, money, message);
  };
  const struct {
    const char *reply, *told;
  } cases[] = {
      {R"({"type": "QN_LOGIN", "succ": true, "userId": 5, "userName": "Ann", "token": "secret", "game": "g",
           "channelNo": "1"})",
       "login true 5 Ann secret g 1"},
      {R"({"type": "QN_LOGIN", "succ": "False", "userId": 5})", "login false     "},
      {R"({"type": "QN_LOGIN", "succ": true, "userId": 5})", "throws"},
      {R"({"type": "QN_PAY", "succ": true, "varnholdOrderNum": "9", "varnholdMoney": 30})", "pay true 9 30 "},
      {R"({"type": "QN_PAY", "succ": true})", "throws"},
      {R"({"type": "QN_PAY", "succ": false, "resultMsg": "cancelled"})", "pay false   cancelled"},
      {R"({"type": "QN_PAY", "succ": "maybe"})", "throws"},
      {R"({"type": "QN_OTHER"})", ""},
      {"{}", ""},
  };
  for (const auto& each : cases) {
    told.clear();
    try {
      platform.rec_varnhold_data(NativeBridge::Json::parse(each.reply));
    } catch (const std::invalid_argument&) {
      told = "throws";
    }
    EXPECT_EQ(told, each.told) << each.reply;
  }
  EXPECT_EQ(log.Count("secret"), 0);
}

}  // namespace
}  // namespace Tolvane
