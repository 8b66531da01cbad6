#include "battle/levels/SingleServantSimple.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ServantCore.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

class SingleServantSimpleTest : public testing::Test {
 protected:
  SingleServantSimpleTest() {
    UseTables({{"Servant", "ID,client_id,rank_info,star_info\n1001,101,1001,1001"},
               {"ServantClient", "ID,name,wide_icon\n101,200001,wide_1"},
               {"Dictionary", "ID,content_chinese\n200001,Mira"},
               {"ServantRankInfo", "ID,rank\n100102,2"},
               {"ServantStarInfo", "ID,star\n100103,3"},
               {"ServantLevelInfo", "ID,levelup_exp\n3,100\n4,100\n5,100\n6,0"}});
    UserInfo::GetInstance().GetServantInfo().AddObservableServant(
        {.ServantCardID = 1001, .Level = 3, .Exp = 20, .Rank = 2, .Star = 3, .IsExist = true});
  }
  engine::World world_;
};

TEST_F(SingleServantSimpleTest, TellsOfOwnAndHiredServants) {
  const SingleServantSimple own(1001);
  EXPECT_EQ(own.ServantID, 1001);
  EXPECT_EQ(own.ServantLevelBefore, 3);
  EXPECT_EQ(own.ServantExpBefore, 20);
  EXPECT_EQ(own.ServantName, "Mira");
  EXPECT_EQ(own.ServantWideIcon, "wide_1");
  EXPECT_EQ(own.ServantRank, 2);
  EXPECT_EQ(own.ServantStar, 3);
  EXPECT_FALSE(own.IsMercenary);
  EXPECT_EQ(SingleServantSimple(1002).ID, 0);

  MercenaryServant sv;
  sv.ServantCardID = 1001, sv.RID = 77, sv.Level = 9, sv.Rank = 2;
  const SingleServantSimple hired(sv);
  EXPECT_EQ(hired.ID, 1001);
  EXPECT_EQ(hired.Rid, 77);
  EXPECT_EQ(hired.ServantLevelBefore, 9);
  EXPECT_EQ(hired.ServantExpBefore, 0);
  EXPECT_EQ(hired.ServantRank, 2);
  EXPECT_TRUE(hired.IsMercenary);
}

TEST_F(SingleServantSimpleTest, ExperienceRaisesTheLevelUpToTheLimit) {
  struct Case {
    int64_t exp;
    int limit, level;
    int64_t left;
  } cases[] = {
      {0, 10, 3, 20},  {79, 10, 3, 99},   {80, 10, 4, 0}, {230, 10, 5, 50}, {230, 4, 4, 100},  // the rest is lost
      {90, 3, 3, 100}, {500, 10, 6, 220},                                                      // the last level
  };
  SingleServantSimple servant(1001);
  for (const Case& each : cases) {
    servant.Update(each.exp, each.limit);
    EXPECT_EQ(servant.ServantLevelCurrent, each.level) << each.exp;
    EXPECT_EQ(servant.ServantExpCurrent, each.left) << each.exp;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
