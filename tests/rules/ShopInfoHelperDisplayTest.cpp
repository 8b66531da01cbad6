#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/bag/UIRawResData.h"
#include "model/shop/ShopAllSets.h"
#include "proto/shop.pb.h"
#include "rules/ShopInfoHelper.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using View::Panel::UIRawResData;
using Kind = GlobalEnum::ResType;

TEST(ShopInfoHelperDisplayTest, PricesHaveTheirCurrencyBesideThem) {
  engine::World world;
  engine::TestLog log;
  const std::map<int, const char*> sprites = {
      {1, "Currency_Icon_Gold"},        {2, "Currency_Icon_Maze"},     {3, "Currency_Icon_Red"},
      {4, "Currency_Icon_Yellow"},      {5, "Currency_Icon_Blue"},     {6, "Currency_Icon_Green"},
      {7, "Currency_Icon_Association"}, {8, "Currency_Icon_VIP"},      {9, "Currency_Icon_Draw"},
      {10, "Currency_Icon_Recovery"},   {50, "Currency_Icon_Diamond"}, {51, ""},
  };
  for (const auto& [type, sprite] : sprites)
    EXPECT_EQ(ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(type), sprite) << type;
  EXPECT_EQ(log.Count("货币类型不对"), 0);
  EXPECT_EQ(ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(11), " ");
  EXPECT_EQ(log.Count("货币类型不对,_type=11"), 1);
}

TEST(ShopInfoHelperDisplayTest, MoneyIsThatOfTheEdition) {
  const std::map<const char*, const char*> sprites = {{"80", "Currency_Icon_KRW"},
                                                      {"83", "Currency_Icon_KRW"},
                                                      {"82", "Currency_Icon_USD"},
                                                      {"70", "Currency_Icon_RMB"},
                                                      {"25", "Currency_Icon_RMB"}};
  for (const auto& [channel, sprite] : sprites) {
    engine::World world;
    engine::Options::Set("channelId", channel);
    EXPECT_EQ(ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(99), sprite) << channel;
  }
}

// Shop 11 of set 101 takes the item 31; shop 13 one that cannot be shown.
class ShopGoodsDisplayTest : public testing::Test {
 protected:
  using Rules = ShopInfoHelper;

  ShopGoodsDisplayTest() {
    UseTables({
        {"Shop", "ID,price_type,currency_id\n11,90,31\n12,10,0\n13,90,32\n14,90,33"},
        {"Goods",
         "ID,type,goods_id,goods_value\n21,3,41,0\n22,3,42,0\n23,3,31,1\n24,80,0,3001\n25,85,1001,2\n26,13,0,500"},
        {"Item",
         "ID,item_client_id,item_sub_type,item_set_type1,item_set_id1,item_set_value1,item_set_num1,item_set_type2,"
         "item_set_value2,item_set_num2,item_set_type15,item_set_id15,item_set_num15\n"
         "31,61,0,,,,,,,,,,\n32,62,0,,,,,,,,,,\n33,63,0,,,,,,,,,,\n41,0,5,3,31,1,20,13,500,1,2,51,4\n42,0,5,,,,,,,,,,"},
        {"ItemClient", "ID,item_currency_icon\n61,Item40_31\n62,"},
        {"Servant", "ID,image_info\n1001,7001"},
    });
    ShopSetInfo::ShopInfos shops;
    shopmod::Shop& shop = *shops.Add();
    shop.set_shopid(11);
    for (int id = 21; id <= 27; ++id) {
      shopmod::Goods& good = *shop.add_items();
      good.set_id(id), good.set_number(id == 23 ? 5 : -1);
    }
    UserInfo::GetInstance().GetShopAllSets().UpdateShopSets(101, 0, false, true, 0, 0, 0, true, shops, 0);
  }
  engine::World world_;
};

TEST_F(ShopGoodsDisplayTest, AShopThatTakesItemsShowsTheirIcon) {
  UtilLog::clear();
  EXPECT_EQ(Rules::GetGoodPriceSpriteNameFromShop(11), "Item40_31");
  EXPECT_EQ(Rules::GetGoodPriceSpriteNameFromShop(12), "Currency_Icon_Recovery");
  EXPECT_TRUE(UtilLog::Logs().empty());
  for (int64_t broken : {13, 14, 15}) {  // without icon, client row and row
    EXPECT_EQ(Rules::GetGoodPriceSpriteNameFromShop(broken), "");
    EXPECT_EQ(UtilLog::Logs().size(), broken - 12);
  }
  EXPECT_EQ(UtilLog::Logs()[0].myValue, "data error in ItemClient.csv ：62");
}

TEST_F(ShopGoodsDisplayTest, GoodsShowWhatTheyBring) {
  const std::map<int, std::vector<UIRawResData>> goods = {
      {21, {{31, Kind::Item, 1, 20}, {0, Kind::Gold, 500, 1}, {51, Kind::Equip, 0, 4}}},
      {22, {}},
      {23, {{31, Kind::Item, 1, 5}}},
      {24, {{3001, Kind::Avatar, 3001, -1}}},
      {25, {{700102, Kind::ServantStandPaint, 2, -1}}},
      {26, {{0, Kind::Gold, 500, -1}}},
      {27, {}},  // it has no row
      {28, {}},  // the shop has none
  };
  for (const auto& [good, content] : goods) EXPECT_EQ(Rules::GetGoodsInfo(101, 11, good), content) << good;
  EXPECT_TRUE(Rules::GetGoodsInfo(101, 12, 21).empty());
  EXPECT_TRUE(Rules::GetGoodsInfo(102, 11, 21).empty());
  EXPECT_EQ(Rules::GetID(85, 1002, 2), 0);
  EXPECT_EQ(Rules::GetGoodsInfo(101, 11, 21)[1].rawNum, 500) << "of gold, though it has a 1 for its number";

  const char* script = "return Tolvane.Mirel.Data.Entity.ShopInfoHelper.GetGoodsInfo(101, 11, 21)[2].OriginValue";
  EXPECT_EQ(engine::Lua().DoText(script, "test").at(0), Value(500.0));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
