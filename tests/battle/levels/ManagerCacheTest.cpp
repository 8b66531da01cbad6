#include "battle/levels/ManagerCache.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "model/player/ProtocolConstant.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::Files;
using testing::ElementsAre;

class ManagerCacheTest : public testing::Test {
 protected:
  ManagerCacheTest() { Restart(); }
  void Restart() {
    world_.reset();
    world_ = std::make_unique<engine::World>(engine::WorldOptions{.persistent = folder_.Data()});
  }
  static void SignIn(const char* role) { Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID = role; }
  static int64_t WeaponOf(int64_t servant, int type) {
    const auto* weapon = ManagerCache::getCacheWeapon(servant, type);
    return weapon ? weapon->value : 0;
  }

  engine::TestContent folder_;  // what the device keeps
  std::unique_ptr<engine::World> world_;
};

TEST_F(ManagerCacheTest, TeamAndWeaponsOfEachModeSurviveARestart) {
  SignIn("7001");
  EXPECT_TRUE(ManagerCache::saveData(8, 3, {1001, 1002, 0, 0}, {7, 9, 0, 0}, {{1001, 2001}}));
  EXPECT_TRUE(ManagerCache::saveData(3, 0, {1001}, {}, {{1001, 2005}}));
  EXPECT_TRUE(ManagerCache::saveData(3, 4, {1002}, {7}, {}));
  EXPECT_EQ(Files::Read(Files::PersistentPath() + "/cache_7001v2.txt"),
            "id,type,serial,value,rids\nlong,int,long[],long[]\nid,类型,活动序号,值,角色id\n"
            "-1,8,3,1001|1002|0|0,7|9|0|0\n-1,3,4,1002,7\n1001,3,0,2005\n1001,8,0,2001\n");

  Restart();
  SignIn("7001");
  ASSERT_TRUE(ManagerCache::getCacheTeam(8));
  EXPECT_EQ(ManagerCache::getCacheTeam(8)->serial, 3);
  EXPECT_THAT(ManagerCache::getCacheTeam(8)->value, ElementsAre(1001, 1002, 0, 0));
  EXPECT_THAT(ManagerCache::getCacheTeam(8)->rids, ElementsAre(7, 9, 0, 0));
  EXPECT_THAT(ManagerCache::getCacheTeam(3)->value, ElementsAre(1002));
  EXPECT_EQ(WeaponOf(1001, 8), 2001);
  EXPECT_EQ(WeaponOf(1001, 3), 2005);
  EXPECT_EQ(WeaponOf(1002, 8), 0);
}

TEST_F(ManagerCacheTest, ATeamNeverReachesAnotherRolesFile) {
  SignIn("1");
  ManagerCache::saveData(8, 0, {1001}, {1}, {{1001, 11}});
  SignIn("2");
  ManagerCache::saveData(3, 0, {1002}, {2}, {});
  EXPECT_FALSE(ManagerCache::getCacheTeam(8));
  EXPECT_EQ(WeaponOf(1001, 8), 0);
  SignIn("1");
  EXPECT_FALSE(ManagerCache::getCacheTeam(3));
  EXPECT_EQ(WeaponOf(1001, 8), 11);

  SignIn("../1");
  ManagerCache::saveData(8, 0, {5}, {5}, {});
  EXPECT_THAT(Files::List(Files::PersistentPath(), ".txt"),
              ElementsAre("cache_1v2.txt", "cache_2v2.txt", "cache_nullv2.txt"));
}

TEST_F(ManagerCacheTest, ARemovedTeamStaysInTheFileUntilTheNextSave) {
  SignIn("1");
  ManagerCache::saveData(8, 0, {1001}, {1}, {{1001, 11}});
  ManagerCache::RemoveCacheType(8);
  EXPECT_FALSE(ManagerCache::getCacheTeam(8));
  EXPECT_EQ(WeaponOf(1001, 8), 0);
  Restart();
  SignIn("1");
  EXPECT_EQ(WeaponOf(1001, 8), 11);
  ManagerCache::RemoveCacheType(8);
  ManagerCache::save();
  Restart();
  SignIn("1");
  EXPECT_FALSE(ManagerCache::getCacheTeam(8));
}

TEST_F(ManagerCacheTest, ATeamWithoutRolesGetsEmptyOnes) {
  Files::Write(Files::PersistentPath() + "/cache_1v2.txt",
               "id,type,serial,value,rids\n-\n-\n1,8,0,1001|1002\n2,8,0,9\n");
  SignIn("1");
  ASSERT_TRUE(ManagerCache::getCacheTeam(8));
  EXPECT_THAT(ManagerCache::getCacheTeam(8)->rids, ElementsAre());
  EXPECT_EQ(WeaponOf(2, 8), 9);
  ManagerCache::save();
  EXPECT_THAT(*Files::Read(Files::PersistentPath() + "/cache_1v2.txt"),
              testing::HasSubstr("\n1,8,0,1001|1002,0|0|0|0\n"));
}

}  // namespace
}  // namespace Tolvane
