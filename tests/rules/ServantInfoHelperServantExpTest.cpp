#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(ServantInfoHelperServantExpTest, AServantStopsAtThePlayersLevel) {
  engine::World world;
  UseTables({{"ServantLevelInfo", "ID,levelup_exp\n1,100\n2,200\n3,300\n4,400"}});
  struct Case {
    int level;
    int64_t exp, limit;
    int itemExp, num;
    int nextLevel;
    int64_t nextExp;
    int used;
  } cases[] = {
      {1, 0, 100, 30, 2, 1, 60, 2},     {1, 40, 100, 60, 1, 2, 0, 1},  // fills the bar
      {1, 50, 100, 100, 4, 3, 150, 4},                                 // over two levels
      {1, 50, 100, 100, 9, 3, 300, 6},                                 // the rest would be lost
      {3, 200, 300, 300, 1, 3, 300, 1}, {3, 250, 300, 100, 3, 3, 300, 1}, {3, 0, 300, 0, 3, 3, 0, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << each.level << " " << each.exp << " + " << each.num << " x " << each.itemExp);
    ExpDevelopInfo info;
    info.LevelFake = each.level, info.ExpFake = each.exp, info.ExpLimitFake = each.limit, info.LevelLimit = 3;
    SvExpItemInfo item{31, each.num, each.itemExp};
    EXPECT_EQ(ServantInfoHelper::ChageServantExpFake(info, item, each.num + 2), "0");
    EXPECT_EQ(info.LevelFake, each.nextLevel);
    EXPECT_EQ(info.ExpFake, each.nextExp);
    EXPECT_EQ(info.ExpLimitFake, each.nextLevel * 100);
    EXPECT_EQ(info.useItemArgus.Arugs.empty() ? 0 : info.useItemArgus.Arugs[0].Num, each.used);
    EXPECT_EQ(item.Num, each.num - each.used);
    EXPECT_EQ(ServantInfoHelper::ChageServantExpFake(info, item, 1), each.nextExp == 300 ? "CE40101" : "0");
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
