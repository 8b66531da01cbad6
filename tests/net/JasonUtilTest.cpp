#include "net/JasonUtil.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "assets/servers/NetMsgRouter.h"
#include "battle/levels/PlayModeMngr.h"
#include "engine/files/Options.h"
#include "model/player/ZoneRoleInfo.h"
#include "support/TestBattle.h"
#include "support/TestContent.h"
#include "support/TestSession.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Json = JasonUtil::Json;
using engine::TestContent;
using Entity::ZoneRoleInfo;
using testing::Each;
using testing::ElementsAre;

TEST(JasonUtilTest, ValuesComeAsNumbersOrTexts) {
  struct Case {
    const char* json;
    int64_t number;
    std::string text;
    double real;
  };
  const Case cases[] = {
      {"7", 7, "7", 7},   {R"("12")", 12, "12", 0}, {"5000000000", 5000000000, "5000000000", 0},
      {"true", 0, "", 0}, {"null", 0, "", 0},       {"1.5", 0, "", 1.5},
  };
  for (const Case& each : cases) {
    const Json json = Json::parse(each.json);
    EXPECT_EQ(JasonUtil::GetLong(json), each.number) << each.json;
    EXPECT_EQ(JasonUtil::GetString(json), each.text) << each.json;
    EXPECT_EQ(JasonUtil::GetDouble(json), each.real) << each.json;
  }
  EXPECT_EQ(JasonUtil::GetInt("12"), 12);
  EXPECT_ANY_THROW(JasonUtil::GetInt(5000000000));
  EXPECT_ANY_THROW(JasonUtil::GetLong("x"));
}

// Zones 1 and 2 are for iOS and for Android, 3 and 4 for both.
Json Zones() {
  return Json::parse(R"({
    "Last": "3|4",
    "ZoneInfo": [
      {"ZID": 1, "ZoneName": "One", "ZoneStatus": 11, "ServerIP": "one", "Sort": 1, "Platform": 1},
      {"ZID": "2", "ZoneName": "Two", "ZoneStatus": "11", "ServerIP": "two", "Sort": 2, "Platform": "2"},
      {"ZID": "3", "ZoneName": "Three", "ZoneStatus": "10", "ServerIP": "three", "Sort": "3", "Platform": "0"},
      {"ZID": "odd"}, 5,
      {"ZID": "4", "ZoneName": "Four", "ZoneStatus": "99", "ServerIP": "four", "Sort": 4, "Platform": "10"}],
    "ExistRoles": [
      {"ZID": 1, "RID": 11, "Platform": 1}, {"ZID": "2", "RID": "12", "Platform": "1"},
      {"ZID": "3", "RID": "13", "Platform": "1"}, {"ZID": "3"}, {"ZID": "4", "RID": 14, "Platform": 2}]
  })");
}

TEST(JasonUtilTest, EachPlatformHasItsZonesAndRoles) {
  struct Case {
    const char *channel, *played, *zones, *last;
  };
  constexpr Case kCases[] = {{"62", "3|4", "2: 3:13 4:14 ", "Four"},
                             {"63", "3|4", "1:11 3:13 4:14 ", "Three"},
                             {"63", "1", "1:11 3:13 4:14 ", "One"}};
  for (const Case& each : kCases) {
    TestSession session;
    engine::Options::Set("channelId", each.channel);
    Json reply = Zones();
    reply["Last"] = each.played;
    JasonUtil::ParseRoleZoneJson(reply);
    const ZoneRoleInfo& info = ZoneRoleInfo::GetInstance();
    std::string zones;
    for (const auto& [zid, zone] : info.GetServerZoneDict())
      zones += zid + ":" + info.GetExistedRoleIDOfZone(zid) + " ";
    EXPECT_EQ(zones, each.zones);
    ASSERT_TRUE(info.GetLastVisitZone());
    EXPECT_EQ(info.GetLastVisitZone()->name, each.last);
    EXPECT_EQ(NetMsgRouter::Instance().domainConfObj->Game, info.GetLastVisitZone()->ip);
  }
}

TEST(JasonUtilTest, WithoutALastZoneTheGameServerStays) {
  TestSession session;
  const std::string& server = NetMsgRouter::Instance().domainConfObj->Game;
  const std::string before = server;
  for (const char* last : {"", "3"}) {
    Json zones = Zones();
    zones["Last"] = last;
    JasonUtil::ParseRoleZoneJson(zones);
    EXPECT_EQ(ZoneRoleInfo::GetInstance().GetLastVisitZone(), nullptr);
    EXPECT_EQ(server, before);
  }
  Json roles = Zones();
  roles.erase("ExistRoles");
  JasonUtil::ParseRoleZoneJson(roles);
  EXPECT_EQ(server, before);

  using Playmode::ModeType;
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(0, 0, ModeType::debugExpedition);
  roles = Zones();
  roles.erase("Last");
  JasonUtil::ParseRoleZoneJson(roles);
  EXPECT_EQ(server, "four") << "developers play where they have a role";
}

TEST(JasonUtilTest, BattleTemplatesNameValues) {
  TestContent content;
  content.Write("files/BattleJasonTemplate.txt", "mob id hp\nspell id\nmob other\n");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  EXPECT_EQ(JasonUtil::TransJason("mob", "[[1, 20], [2]]"), Json::parse(R"([{"id": 1, "hp": 20}, {"id": 2}])"));
  EXPECT_ANY_THROW(JasonUtil::TransJason("unknown", "[]"));
}

TEST(JasonUtilTest, EquipmentComesAsBits) {
  engine::World world;
  EXPECT_THAT(JasonUtil::parseEquip(0), Each(0));
  EXPECT_THAT(JasonUtil::parseEquip(37), ElementsAre(1, 0, 1, 0, 0, 1));
  EXPECT_EQ(JasonUtil::CombineEquip(std::array{true, false, true, false, false, true}), 37);
  EXPECT_EQ(JasonUtil::CombineEquip(std::array{true, false}), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
