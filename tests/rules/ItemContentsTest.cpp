#include "rules/ItemContents.h"

#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "core/GlobalEnum.h"
#include "engine/app/World.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

constexpr int kItem = 3, kGear = 2, kStamina = 12, kGold = 13, kRed = 15;
constexpr int kUnlimited = std::numeric_limits<int>::max();

// Of the item 41 there is room for 5 more, and of 42 there are too many already.
class RoomTest : public testing::Test {
 protected:
  RoomTest() {
    UseTables(
        {{"Constant", "ID,value3\nSTAMINA_CAP_INSIDE,100\nACTIVE_CURRENCY_MAX,500"},
         {"Item",
          "ID,max_stack,item_sub_type,item_set_type1,item_set_id1,item_set_num1,item_set_value1\n41,99,0,0,0,0,0\n"
          "42,9,0,0,0,0,0\n43,99,0,0,0,0,0\n51,99,5,3,41,2,0\n52,99,5,80,0,1,5\n53,0,5,3,51,1,0"},
         {"ServantEquip", "ID,max_stack\n71,20"},
         {"MonthCard", "ID,buy_item_id\n1,51\n2,52"},
         {"Head", "ID,channel_group\n5,0"},
         {"Goods",
          "ID,type,goods_id,goods_value\n21,3,41,0\n22,3,51,0\n23,82,1,0\n24,80,0,5\n25,13,0,100\n26,82,2,0\n27,3,53,"
          "0"}});
    CurrentUser().GetPackage().AddItem(41, 94);
    CurrentUser().GetPackage().AddItem(42, 12);
    CurrentUser().GetPackage().AddEquip(71, 8);
    CurrentPlayer().SetStamina(60);
    CurrentPlayer().SetActiveCurrencyRed(480);
  }

  engine::World world_;
};

TEST_F(RoomTest, ARewardFitsAsOftenAsAllOfItDoes) {
  const struct {
    std::vector<ItemContent> contents;
    int times;
  } cases[] = {{{{kItem, 41, 0, 2}}, 2},
               {{{kItem, 41, 0, 2}, {kItem, 41, 7, 1}}, 1},    // the same item twice; its value says nothing
               {{{kItem, 41, 0, 1}, {kItem, 43, 0, 150}}, 5},  // a new stack takes any number
               {{{kItem, 42, 0, 1}}, 0},
               {{{kGear, 71, 0, 5}}, 2},
               {{{kStamina, 0, 30, 0}}, 1},
               {{{kRed, 0, 10, 5}}, 2},
               {{{kGold, 0, 1000, 1}}, kUnlimited},
               {{}, kUnlimited}};
  for (const auto& each : cases) EXPECT_EQ(TimesThatFit(each.contents), each.times) << &each - cases;
}

TEST_F(RoomTest, GoodsFitAsWhatTheyBring) {
  const auto times = [](int64_t goods) { return TimesThatFit(*GameTables().GetGoods(goods)); };
  EXPECT_EQ(times(21), 5);
  EXPECT_EQ(times(22), 2) << "a chest";
  EXPECT_EQ(times(27), 2) << "a chest in another, neither of which reaches the bag";
  EXPECT_EQ(times(23), 2) << "a card with a chest";
  EXPECT_EQ(times(25), kUnlimited);
  EXPECT_EQ(times(24), 1) << "an avatar";
  CurrentPlayer().HeadList()[0].Unlock = true;
  EXPECT_EQ(times(24), 0);
  EXPECT_EQ(times(26), kUnlimited) << "a card that came with the avatar is renewed all the same";
}

}  // namespace
}  // namespace Tolvane
