#include "model/shop/RecycleShop.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/role_resource.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

// The bag has 10 of the items 7 and 9. The shop takes 5 of the one at 20 each, and 6 of the other at 5.
class RecycleShopTest : public testing::Test {
 protected:
  RecycleShopTest() {
    UseTables({{"Item", "ID,max_stack\n7,99\n9,99"}});
    for (int64_t id : {7, 9}) bag().ChangeItemCount(id, 10);
    resourcemod::RecycleInstance reply;
    for (const auto& [id, price, num] : {std::tuple(7, 20, 5), std::tuple(9, 5, 6)}) {
      resourcemod::RecycleItem& item = *reply.add_recycleitem();
      item.set_id(id), item.set_price(price), item.set_num(num);
    }
    reply.set_totalprice(130);
    for (int i = 0; i < 2; ++i) shop().UpdateRecycleShop(reply);
  }
  static Package& bag() { return UserInfo::GetInstance().GetPackage(); }
  static RecycleShop& shop() { return UserInfo::GetInstance().GetRecycleShop(); }

  // What the bag has of both, what the shop takes of both, and what the player has earned.
  static std::vector<int> State() {
    const auto taken = [](int64_t id) { return shop().GetItem(id) ? shop().GetItem(id)->Num : 0; };
    return {bag().GetItemNum(7), bag().GetItemNum(9), taken(7), taken(9),
            UserInfo::GetInstance().GetPlayer().RecycleCurrency()};
  }

  engine::World world_;
};

TEST_F(RecycleShopTest, SellsAll) {
  shop().SellAll();
  EXPECT_THAT(State(), ElementsAre(5, 4, 0, 0, 130));
  shop().SellAll();
  EXPECT_THAT(State(), ElementsAre(5, 4, 0, 0, 130));
}

TEST_F(RecycleShopTest, SellsSomeAndThenTheRest) {
  shop().SellItem("7|8|9", "3|1|6");
  EXPECT_THAT(State(), ElementsAre(7, 4, 2, 0, 90));
  shop().SellAll();
  EXPECT_THAT(State(), ElementsAre(5, 4, 0, 0, 130));
}

TEST_F(RecycleShopTest, ASaleEndsAtWhatCannotBeRead) {
  shop().SellItem("7|9", "2");
  EXPECT_THAT(State(), ElementsAre(8, 10, 3, 6, 40));
  shop().SellItem("x|9", "2|2");
  shop().SellItem("9|7", "two|2");
  EXPECT_THAT(State(), ElementsAre(8, 10, 3, 6, 40));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
