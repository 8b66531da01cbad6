#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/Package.h"
#include "model/UserInfo.h"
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

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
