#include "rules/WeaponDevelopInfo.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "model/servants/SingleServant.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(WeaponDevelopInfoTest, KnowsHowFarServantAndPlayerLetAWeaponRise) {
  engine::World world;
  UseTables({{"Constant", "ID,value3\nCHARACTER_MAX_WEAPON_LEVEL,5"},
             {"Servant", "ID,weapon_info\n1001,1001"},
             {"ServantWeaponAttr",
              "ID,min_level,levelup_exp,levelup_gold\n1001001,1,100,10\n1001002,10,200,20\n1001003,20,300,30\n"
              "1001004,30,400,40\n1001005,40,0,0"}});
  UserInfo& info = UserInfo::GetInstance();
  struct Case {
    int servant, player;
    int byServant, byPlayer;
    int exp, gold;  // that can be kept
  } cases[] = {{15, 25, 2, 3, 700, 70},
               {15, 15, 2, 2, 300, 30},
               {30, 10, 4, 2, 0, 0},
               {0, 1, 0, 1, 300, 30},
               {50, 50, 4, 4, 0, 0}};
  for (const Case& each : cases) {
    SCOPED_TRACE(each.servant);
    info.GetPlayer().SetLevel(each.player);
    info.GetServantInfo().AddObservableServant(
        {.ServantCardID = 1001, .Level = each.servant, .WeaponLv = 2, .WeaponExp = 50});
    WeaponDevelopInfo preview(1001);
    EXPECT_EQ(preview.WeaponLevelMaxLimitByServantLevel, each.byServant);
    EXPECT_EQ(preview.WeaponLevelCacheMaxLimitByUserLevel, each.byPlayer);
    EXPECT_EQ(preview.OverFlowExpMax, each.exp);
    EXPECT_EQ(preview.OverFlowCostGoldExpMax, each.gold);
    EXPECT_EQ(preview.WeaponLevelFake, 2);
    EXPECT_EQ(preview.WeaponExpFake, 50);
    EXPECT_EQ(preview.WeaponExpLimitFake, 200);
  }
  EXPECT_EQ(WeaponDevelopInfo(1002).WeaponLevelMax, 0) << "there is no such servant";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
