#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(ServantInfoHelperEquipmentTest, ComposesFromWhatIsInTheBag) {
  engine::World world;
  UseTables({{"ServantEquip",
              "ID,compound_equip1,compound_equip2,compound_item,compound_item_num\n"
              "7001,7002,7002,0,0\n7002,0,0,3001,3\n7003,0,0,0,0\n7004,7003,0,0,0\n7005,7006,0,0,0\n7006,7005,0,0,0\n"
              "7007,0,0,3001,1"}});
  Package& bag = UserInfo::GetInstance().GetPackage();
  bag.UpdateItem(3001, 3, 99);
  bag.UpdateEquip(7002, 1, 99);
  bag.UpdateEquip(7007, 5, 5);
  struct Case {
    int64_t piece;
    bool parts;  // those that are missing may be made
    const char* answer;
  } cases[] = {
      {7001, false, "CE40540"},  // it takes two of the part
      {7001, true, "0"},        {7002, false, "0"},       {7003, false, "CE40542"},
      {7004, true, "CE40542"},  {7005, true, "CE40542"},  // they are parts of each other
      {7007, false, "CE40541"}, {9999, false, "CE40542"},
  };
  for (const Case& each : cases) {
    OrderedMap<int64_t, int> used;
    EXPECT_EQ(ServantInfoHelper::CheckCanCompose(each.piece, used, each.parts), each.answer) << each.piece;
  }

  OrderedMap<int64_t, int> used;
  EXPECT_EQ(ServantInfoHelper::CheckCanCompose(7001, used, true), "0");
  EXPECT_TRUE(used == (OrderedMap<int64_t, int>{{7002, 2}, {3001, 3}}));
  EXPECT_EQ(ServantInfoHelper::CheckCanCompose(7002, used, true), "CE40540") << "the items are gone";
}

TEST(ServantInfoHelperEquipmentTest, EachRankHasItsEquipment) {
  engine::World world;
  UseTables({{"Servant", "ID,rank_info\n1001,1001"},
             {"ServantRankInfo", "ID,equipment1,equipment2,equipment6\n100102,7001,7002,7003"},
             {"ServantEquip", "ID,compound_item,compound_item_num\n7001,0,0\n7002,3001,1\n7003,0,0"}});
  UserInfo& info = UserInfo::GetInstance();
  info.GetServantInfo().AddObservableServant({.ServantCardID = 1001, .Rank = 2});
  info.GetServantInfo().GetObservableServantsByID(1001)->SetEquip(5, 1);
  info.GetPackage().UpdateEquip(7001, 4, 99);
  info.GetPackage().UpdateItem(7001, 5, 99);
  info.GetPackage().UpdateItem(3001, 6, 99);
  struct Case {
    int slot;
    int64_t piece;
    bool canCompose, isWorn, isInBag;
  } cases[] = {{1, 7001, false, false, true}, {2, 7002, true, false, false}, {6, 7003, false, true, false}};
  for (const Case& each : cases) {
    SCOPED_TRACE(each.slot);
    const auto slot = ServantInfoHelper::QuerySvEquipIndexInfo(1001, each.slot);
    ASSERT_TRUE(slot);
    EXPECT_EQ(slot->EquipID, each.piece);
    EXPECT_EQ(slot->CanCompose, each.canCompose);
    EXPECT_EQ(slot->IsEquiped, each.isWorn);
    EXPECT_EQ(slot->CanEquip, each.isInBag);
  }
  for (int none : {0, 7}) {
    EXPECT_EQ(ServantInfoHelper::GetEquipID(1001, none), 0);
    EXPECT_FALSE(ServantInfoHelper::QuerySvEquipIndexInfo(1001, none));
  }
  EXPECT_FALSE(ServantInfoHelper::QuerySvEquipIndexInfo(1009, 1));
  EXPECT_EQ(ServantInfoHelper::GetServantEquipOrItemCurrentNum(7001), 4) << "equipment comes first";
  EXPECT_EQ(ServantInfoHelper::GetServantEquipOrItemCurrentNum(3001), 6);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
