#include "features/growth/servant/EquipSlotInfo.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

TEST(EquipSlotInfoTest, FollowsTheBag) {
  engine::World world;
  UseTables({{"ServantEquip",
              "ID,compound_equip1,compound_equip2,compound_item,compound_item_num\n"
              "7001,7002,7003,0,0\n7002,7004,0,0,0\n7003,0,0,3003,1\n7004,0,0,3004,2"}});
  Package& bag = UserInfo::GetInstance().GetPackage();
  EquipSlotInfo slot(7001, false);
  EXPECT_THAT(slot.ComposeNeedEquipList, ElementsAre(7002, 7004, 7003));
  EXPECT_THAT(slot.ComposeNeedItemList, ElementsAre(3004, 3003));
  EXPECT_TRUE(slot.IsComposeNeedEquip(7004));
  EXPECT_FALSE(slot.IsComposeNeedItem(7004));

  auto state = [&](bool worn) {
    slot.UpdateEquipIndexInfo(7001, worn);
    return std::string(slot.IsEquip() ? "worn " : "") + (slot.IsHave() ? "held " : "") +
           (slot.IsCanCompose() ? "makeable" : "");
  };
  EXPECT_EQ(state(false), "");
  bag.UpdateItem(3003, 1, 99);
  bag.UpdateItem(3004, 2, 99);
  EXPECT_EQ(state(false), "makeable");
  bag.UpdateEquip(7001, 1, 99);
  EXPECT_EQ(state(false), "held makeable");
  EXPECT_EQ(state(true), "worn ");
  EXPECT_EQ(slot.EquipID(), 7001);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
