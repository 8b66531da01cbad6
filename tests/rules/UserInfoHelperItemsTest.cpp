#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/UserInfoHelper.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Chests: 51 gives all, 52 one of its items, 53 outfits of the servants 1001, who is owned, and 1002, who is not.
class ItemRulesTest : public testing::Test {
 protected:
  using Rules = UserInfoHelper;

  ItemRulesTest() {
    UseTables({{"Constant", "ID,value2,value3\nSTAMINA_CAP_INSIDE,,100\nRENAME_ITEM,41,"},
               {"Item",
                "ID,max_stack,item_sub_type,stamina,item_set_type2,item_set_id2,item_set_value2,item_set_num2,"
                "item_set_type15,item_set_id15,item_set_value15,item_set_num15\n"
                "31,999,3,20,,,,,,,,\n32,999,10,60,,,,,,,,\n41,99,0,,,,,,,,,\n42,99,0,,,,,,,,,\n"
                "51,99,14,,3,41,,3,3,42,,1\n52,99,15,,3,41,,3,3,42,,1\n53,99,13,,85,1001,2,1,85,1002,2,1\n"
                "54,99,13,,85,1002,1,1,,,,\n55,99,14,,13,0,250,0,80,0,5,1\n40350013,99,0,,,,,,,,,"},
               {"Servant", "ID,can_see,image_info,image_num\n1001,1,1001,2\n1002,1,1002,2"},
               {"Fashion", "ID,channel_group,compose_piece_num\n81,0,10"},
               {"Head", "ID,channel_group\n5,0"},
               {"HeadBox", "ID,channel_group\n5,0"}});
    UserInfo::GetInstance().SetServantInfo({{.ServantCardID = 1001, .IsExist = true}});
    for (int64_t chest : {51, 52, 53, 54}) bag().AddItem(chest, 2);
  }
  static ObservableSingleServant& servant(int64_t id) {
    return *UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(id);
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static Package& bag() { return UserInfo::GetInstance().GetPackage(); }

  engine::World world_;
};

TEST_F(ItemRulesTest, StaminaItemsStopAtTheCap) {
  bag().AddItem(31, 2);
  player().SetStamina(60);
  ExpectReasons([] { return Rules::CanUseItem(31, 2); },
                {{[] { player().SetStamina(61); }, "CE45002"}, {[] { bag().ChangeItemCount(31, -1); }, "CE45001"}});
  EXPECT_EQ(Rules::CanUseItem(32, 1), "CE45001");
  EXPECT_EQ(Rules::CanUseItem(41, 1), "CE45003") << "whether there is one or not";
  EXPECT_EQ(Rules::CanUseItem(99, 1), "CE45003");
}

TEST_F(ItemRulesTest, CanOpenChest) {
  struct Case {
    int64_t chest;
    int num;
    int64_t target;
    const char* answer;
  } cases[] = {
      {51, 2, 0, "0"},       {51, 3, 0, "CE45001"}, {99, 1, 0, "CE45001"},  {31, 1, 0, "CE45003"},
      {52, 2, 41, "0"},      {52, 3, 0, "CE45005"}, {52, 3, 43, "CE45001"}, {52, 2, 43, "CE45004"},
      {54, 3, 0, "CE45001"}, {54, 1, 0, "CE40102"},  // nobody there to wear it
      {53, 1, 0, "0"},                               // the first outfit decides
  };
  for (const Case& each : cases)
    EXPECT_EQ(Rules::CanOpenChestItem(each.chest, each.num, 0, each.target), each.answer) << each.chest;
}

TEST_F(ItemRulesTest, ChestsWaitForRoomInTheBag) {
  bag().AddItem(41, 94);  // of 99, and each chest has 3
  EXPECT_EQ(Rules::CanOpenChestItem(51, 1, 0, 0), "0");
  EXPECT_EQ(Rules::CanOpenChestItem(51, 2, 0, 0), "CE40541");
  EXPECT_EQ(Rules::CanOpenChestItem(52, 2, 0, 41), "CE40541");
  EXPECT_EQ(Rules::CanOpenChestItem(52, 2, 0, 42), "0");
}

TEST_F(ItemRulesTest, ChestsGiveWhatIsInThem) {
  Rules::AddOpenChestLoot(0, 51, 2, 0);
  EXPECT_EQ(bag().GetItemNum(41), 6);
  EXPECT_EQ(bag().GetItemNum(42), 2);
  Rules::AddOpenChestLoot(0, 52, 2, 42);
  Rules::AddOpenChestLoot(0, 52, 2, 0);
  EXPECT_EQ(bag().GetItemNum(41), 6);
  EXPECT_EQ(bag().GetItemNum(42), 4);
  EXPECT_EQ(bag().GetItemNum(51), 2) << "the chests themselves are taken elsewhere";
  Rules::AddOpenChestLoot(0, 55, 2, 0);
  EXPECT_EQ(player().Gold(), 500);
  EXPECT_TRUE(player().GetHeadStateById(5));

  Rules::AddOpenChestLoot(0, 53, 1, 0);
  EXPECT_TRUE(servant(1001).ChechServantImage(2));
  EXPECT_FALSE(servant(1002).ChechServantImage(2));
  EXPECT_EQ(Rules::CanOpenChestItem(53, 1, 0, 0), "CE45006");
}

TEST_F(ItemRulesTest, AppearanceHasToBePaidOrOwned) {
  EXPECT_EQ(Rules::CanBuyFashion(81), "CE41804");
  bag().AddItem(40350013, 10);
  EXPECT_EQ(Rules::CanBuyFashion(81), "0");
  EXPECT_EQ(Rules::CanBuyFashion(99), "CE41804");
  EXPECT_FALSE(Rules::CanChangeName());
  bag().AddItem(41, 1);
  EXPECT_TRUE(Rules::CanChangeName());
  EXPECT_EQ(Rules::CanChangeHead(5) + Rules::CanChangeHeadBox(5) + Rules::CanChangeHead(6), -3);
  player().HeadList()[0].Unlock = player().HeadBoxList()[0].Unlock = true;
  EXPECT_EQ(Rules::CanChangeHead(5) + Rules::CanChangeHeadBox(5), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
