#include "features/activities/LuaNetProxy.h"

#include <gtest/gtest.h>

#include "assets/servers/NetMsgRouter.h"
#include "core/GUtilTime.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "proto/loot_info.pb.h"
#include "support/PlayersLog.h"
#include "support/QueuedAwards.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"
#include "support/TestSession.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::UserInfo;
using Mirel::Data::NetIO::ProtocolManager;

TEST(LuaNetProxyTest, AScriptsRequestBringsItsReply) {
  PlayersLog closed;
  TestSession session;
  engine::TestLog log;
  StartScripts(session.world);
  const std::string reply("\x0A\x00\xFF", 3);
  session.server.Answer(NetMsgRouter::Instance().GetURL(31002).substr(session.server.Url().size()), {.body = reply});
  RunScript(R"(
    function Request()
      local request = LuaNetProxy()
      request:InitParams(31002)
      return request
    end
    local request = Request()
    request:AppendKeyValue("roleid", "7")
    request:AppendKeyValue("roleid", "8")
    request:AppendKeyValue("quest", 1234567890123456)
    request.ondata = function(response) reply = response end
    request:SendMsg()
    Request():TrySendMsgInBackGround()
    request = nil
    collectgarbage())");
  EXPECT_EQ(log.All(), "Has http param exist: roleid\n");
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 1);
  session.Arrive();
  ASSERT_EQ(session.server.Requests().size(), 1u) << "none goes in the background beside another";
  EXPECT_EQ(session.server.Requests()[0].Field("roleid"), "7");
  EXPECT_EQ(session.server.Requests()[0].Field("quest"), "1234567890123456");
  EXPECT_EQ(RunScript("return reply.length .. reply.bytes"), "3" + reply);

  RunScript("Request():TrySendMsgInBackGround()");
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 2u);
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0) << "it ends without a listener, too";
}

TEST(LuaNetProxyTest, WithoutAServerItsCodeFindsTheReply) {
  SampleSession session;
  StartScripts(session.world);
  RunScript(R"(
    local request = LuaNetProxy()
    request:InitParams(31002)
    request.ondata = function() answered = true end
    request:SendMsg())");
  session.world.Steps(10);
  EXPECT_EQ(RunScript("return answered"), "True");
}

TEST(LuaNetProxyTest, TakesOverRewards) {
  SampleSession session;
  QueuedAwards awards;
  auto scripts = StartScripts(session.world);
  RunScript("function Take(how, bytes) local proxy = LuaNetProxy() proxy[how](proxy, bytes) end");
  const std::string gold = MessageOf<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 }").SerializeAsString();
  const struct {
    std::string how, bytes;
    int64_t gain;
    size_t shown;
  } cases[] = {
      {"Callback", "\xFF", 0, 0}, {"CallbackEX", "\xFF", 0, 0}, {"CallbackEX", gold, 50, 0}, {"Callback", gold, 50, 1}};
  for (const auto& each : cases) {
    UserInfo::GetInstance().GetPlayer().SetGold(0);
    EXPECT_TRUE(scripts->CallFunction("Take", {each.how, each.bytes}));
    EXPECT_EQ(UserInfo::GetInstance().GetPlayer().Gold(), each.gain);
    EXPECT_EQ(awards.Take().size(), each.shown);
  }
}

TEST(LuaNetProxyTest, AMealCountsAtAnyHourAndIsNotedAtItsOwn) {
  SampleSession session;
  QueuedAwards awards;
  StartScripts(session.world);
  auto& player = UserInfo::GetInstance().GetPlayer();
  const struct {
    int hour, minute, meal;
  } cases[] = {{7, 59, -1}, {8, 0, 0}, {11, 30, -1}, {14, 59, 1}, {20, 59, 2}, {21, 0, -1}};
  for (auto [hour, minute, meal] : cases) {
    int64_t now = engine::DateTime::Of(2020, 5, 4, hour, minute, 30)->Unix() - GUtilTime::HourOffset() * 3600;
    GUtilTime::SetServerTime(62'135'596'800.5 + static_cast<double>(now));
    player.SetStamina(5), player.SetStaminaTime8(0), player.SetStaminaTime12(0), player.SetStaminaTime18(0);
    RunScript("LuaNetProxy():ShowStamina()");

    std::vector<int64_t> taken(3);
    if (meal >= 0) taken[meal] = now;
    EXPECT_EQ((std::vector{player.StaminaTime8(), player.StaminaTime12(), player.StaminaTime18()}), taken) << hour;
    EXPECT_EQ(player.Stamina(), 65);
    EXPECT_EQ(awards.Take(), (std::vector{LotteryLootData(GlobalEnum::ResType::Stamina, 60)}));
  }
}

}  // namespace
}  // namespace Tolvane
