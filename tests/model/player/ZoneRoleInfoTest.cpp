#include "model/player/ZoneRoleInfo.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class ZoneRoleInfoTest : public testing::Test {
 protected:
  void Fill(const std::vector<SvrZone>& zones) {
    info.Clear();
    for (const SvrZone& zone : zones) info.AddSvrZone(zone);
  }
  static std::string Id(const SvrZone* zone) { return zone ? zone->zid : ""; }

  engine::World world;
  ZoneRoleInfo& info = ZoneRoleInfo::GetInstance();
};

TEST_F(ZoneRoleInfoTest, ProposesTheNewestOpenZone) {
  const auto zone = [](std::string id, std::string status, int index) {
    return SvrZone{.zid = std::move(id), .status = std::move(status), .index = index};
  };
  const std::pair<std::vector<SvrZone>, std::string> cases[] = {
      {{}, ""},
      {{zone("a", "11", 5), zone("b", "10", 2)}, "b"},
      {{zone("a", "10", 2), zone("b", "10", 2)}, "a"},
      {{zone("a", "12", 9), zone("b", "11", 1), zone("c", "11", 3)}, "c"},
      {{zone("a", "12", 1), zone("b", "13", 2)}, "b"},
      {{zone("a", "10", -1)}, ""},
  };
  for (const auto& [zones, expected] : cases) {
    Fill(zones);
    EXPECT_EQ(Id(info.GetLatestZone()), expected);
    EXPECT_EQ(Id(info.GetCurrZone()), expected);
  }

  Fill({zone("a", "11", 1), zone("b", "10", 2)});
  info.SetSvrZone("a");
  info.SetSvrZone("unknown");
  EXPECT_EQ(Id(info.GetLatestZone()), "a") << "the player has chosen it";
}

TEST_F(ZoneRoleInfoTest, KnowsTheRoles) {
  Fill({{.zid = "a"}, {.zid = "b"}});
  info.AddZRPair("a", "1");
  info.AddZRPair("a", "2");  // the server's newer word
  info.AddZRPair("unknown", "3");
  EXPECT_EQ(info.GetExistedRoleIDOfZone("a"), "2");
  EXPECT_EQ(info.GetExistedRoleIDOfZone("b"), "");
  EXPECT_EQ(info.GetExistedRoleIDOfZone("unknown"), "");

  UtilLog::clear();
  info.AddLastLoginZone("0");
  EXPECT_TRUE(UtilLog::Logs().empty());
  info.AddLastLoginZone("b");  // without a role there
  EXPECT_EQ(info.GetLastVisitZone(), nullptr);
  info.AddLastLoginZone("a");
  EXPECT_EQ(Id(info.GetLastVisitZone()), "a");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
