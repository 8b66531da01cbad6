#include "rules/ShopInfoHelper.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"
#include "proto/shop.pb.h"
#include "proto/timer.pb.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Set 101 with shop 11, whose goods cost gold: 21 is a chest with outfits of servants 1001 and 1002; 22 is an outfit of
// 1002; 23 has prices of its own; 24 and 25 cannot be: their item or row is missing.
class ShopInfoHelperTest : public testing::Test {
 protected:
  using Rules = ShopInfoHelper;

  ShopInfoHelperTest() {
    UseTables({
        {"Constant", "ID,value3\nVIP_MAX_LEVEL,8\nACTIVE_CURRENCY_MAX,9999"},
        {"ShopBigSet", "ID,shop_set1,shop_set2,shop_set3\n5,102,0,101"},
        {"ShopSet",
         "ID,need_vip,vip_increase,refresh_currency_type,refresh_price,refresh_item\n101,5,1,90,3,31\n102,0,1,2,9,0\n"
         "103,5,0,1,7,0"},
        {"Shop",
         "ID,price_type,currency_id,level_min,level_max,goods1,num1,goods2,num2,goods60,num60\n"
         "11,90,31,5,10,21,3,22,4,22,5\n12,1,0,5,10,0,0,0,0,0,0"},
        {"Goods",
         "ID,type,goods_id,need_vip,time_id,price_type1,price1,price_type3,price3\n21,3,41,0,7,0,0,0,0\n"
         "22,85,1002,3,0,0,0,0,0\n23,13,0,0,0,1,10,10,20\n24,3,99,0,0,0,0,0,0"},
        {"Item",
         "ID,item_sub_type,item_set_type1,item_set_id1,item_set_type15,item_set_id15\n31,0,0,0,0,0\n"
         "41,5,85,1001,85,1002"},
        {"ActivityGames", "ID,time_id,currency_clear_delay\n3,7,2\n4,8,2"},
    });
    GUtilTime::SetServerTime(GUtilTime::UTC_START.ticks / 1e7 + 1000);
    for (int64_t id : {1001, 1002}) roster().AddObservableServant({.ServantCardID = id, .IsExist = true});
    player().SetVip(8);
    SetWindow(1000, 2000);
    bag().AddItem(31, 24);
    Offer({.good = 21});
  }
  static ServantCore& roster() { return UserInfo::GetInstance().GetServantInfo(); }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static Package& bag() { return UserInfo::GetInstance().GetPackage(); }

  static void SetWindow(int64_t start, int64_t end) {
    timermod::TimeDatas datas;
    timermod::TimeData& time = (*datas.mutable_data())[7];
    time.set_starttime(start), time.set_endtime(end);
    UserInfo::GetInstance().SetTimeDatas(datas);
  }

  struct Offered {
    int64_t set = 101, shop = 11, good = 21;
    int price = 10, left = 3, leftInShop = 3;
    bool open = true;
    int vipExtra = 4;
  };
  static void Offer(const Offered& offer) {
    ShopSetInfo::ShopInfos shops;
    shopmod::Shop& shop = *shops.Add();
    shop.set_shopid(offer.shop), shop.set_number(offer.leftInShop);
    shopmod::Goods& good = *shop.add_items();
    good.set_id(offer.good), good.set_price(offer.price), good.set_number(offer.left);
    good.set_discount(2500), good.set_isdiscount(true);
    UserInfo::GetInstance().GetShopAllSets().UpdateShopSets(offer.set, 0, false, true, 0, 0, 0, offer.open, shops,
                                                            offer.vipExtra);
  }

  engine::World world_;
};

TEST_F(ShopInfoHelperTest, BuyingNamesTheFirstConditionThatFails) {
  const Conditions conditions = {
      {[] { bag().ChangeItemCount(31, -17); }, "CE40625"},
      {[] { roster().GetObservableServantsByID(1002)->SetIsExist(false); }, "CE40622"},
      {[] { Offer({.leftInShop = 0}); }, "CE40631"},
      {[] { Offer({.left = 0, .leftInShop = 0}); }, "CE40603"},
      {[] { SetWindow(1001, 2000); }, "CE40629"},
      {[] { UserInfo::GetInstance().SetTimeDatas({}); }, "CE40629"},
      {[] { player().SetVip(7); }, "CE40627"},
      {[] { Offer({.good = 22}); }, "CE40601"},
      {[] { Offer({.good = 22, .open = false}); }, "CE40628"},
      {[] { Offer({.shop = 12, .open = false}); }, "CE40602"},
  };
  ExpectReasons([] { return Rules::CanBuyGood(101, 11, 21, 1, 0); }, conditions);

  EXPECT_EQ(Rules::CanBuyGood(102, 11, 21, 3, 0), "CE40602");
  for (auto [set, shop, good, num] : {std::array{0, 11, 21, 3}, {101, 0, 21, 3}, {101, 11, 0, 3}, {101, 11, 21, 0}})
    EXPECT_EQ(Rules::CanBuyGood(set, shop, good, num, 0), "CE40600");
}

TEST_F(ShopInfoHelperTest, VipLevelsOfGoodsCountBeforeThoseOfSets) {
  struct Case {
    Offered offer;
    int vip;
  } cases[] = {{{.good = 22}, 3},
               {{.good = 23, .vipExtra = 2}, 7},
               {{.good = 23, .vipExtra = 4}, 8},
               {{.set = 102, .good = 23}, 0},
               {{.set = 103, .good = 23}, 5}};
  player().SetGold(999), player().SetRecycleCurrency(999);
  for (const Case& each : cases) {
    Offer(each.offer);
    auto buy = [&] { return Rules::CanBuyGood(each.offer.set, 11, each.offer.good, 1, 0); };
    player().SetVip(each.vip);
    EXPECT_EQ(buy(), "0") << each.vip;
    if (each.vip == 0) continue;
    player().SetVip(each.vip - 1);
    EXPECT_EQ(buy(), "CE40627") << each.vip;
  }
}

TEST_F(ShopInfoHelperTest, AGoodWithPricesOfItsOwnCostsAllOfThem) {
  Offer({.good = 23, .left = -1, .leftInShop = -1});
  player().SetGold(8 * 5), player().SetRecycleCurrency(15 * 5);
  const Conditions conditions = {
      {[] { player().SetRecycleCurrency(15 * 5 - 1); }, "CE40630"},
      {[] { player().SetGold(8 * 5 - 1); }, "CE40605"},
  };
  ExpectReasons([] { return Rules::CanBuyGood(101, 11, 23, 5, 0); }, conditions);
}

TEST_F(ShopInfoHelperTest, GoodsWithoutTheirRowsAreUnknown) {
  for (int64_t good : {24, 25}) {
    Offer({.good = good});
    EXPECT_EQ(Rules::CanBuyGood(101, 11, good, 1, 0), "CE40601");
  }
}

TEST_F(ShopInfoHelperTest, RefreshingASet) {
  for (int64_t set : {102, 103}) Offer({.set = set});
  const Conditions conditions = {
      {[] { bag().ChangeItemCount(31, -22); }, "CE40625"},
      {[] { UserInfo::GetInstance().GetShopAllSets().GetShopSetByID(101)->ManualRefresh = false; }, "CE40600"},
  };
  ExpectReasons([] { return Rules::CanRefreshShopSet(101); }, conditions);
  EXPECT_EQ(Rules::CanRefreshShopSet(102), "0");  // a currency that is not asked for
  EXPECT_EQ(Rules::CanRefreshShopSet(103), "CE40605");
  EXPECT_EQ(Rules::CanRefreshShopSet(104), "CE40600");
}

TEST_F(ShopInfoHelperTest, TheShopOfAnActivityOutlivesIt) {
  constexpr int64_t kTwoDays = 2 * 86400;
  struct Case {
    int serial;
    bool open;
    int64_t start, end;
    const char* reason;
  } cases[] = {{0, true, 0, 0, "0"},
               {0, false, 0, 2000, "CE40628"},
               {3, false, 1000, 1000, "0"},
               {3, false, 1001, 2000, "CE40628"},
               {3, false, 0, 1000 - kTwoDays, "0"},
               {3, false, 0, 999 - kTwoDays, "CE40628"},
               {4, false, 0, 2000, "CE40628"},   // no window
               {5, false, 0, 2000, "CE40628"}};  // no row
  ActivityPlay& activity = UserInfo::GetInstance().getActivityPlay();
  for (const Case& each : cases) {
    activity.SetSerial(each.serial), activity.SetActOpen(each.open);
    SetWindow(each.start, each.end);
    EXPECT_EQ(Rules::IsVipShopOpen(), each.reason) << each.serial << " " << each.start << " " << each.end;
  }
}

TEST_F(ShopInfoHelperTest, LooksUpShopsAndGoods) {
  for (auto [level, shown] : {std::pair(4, false), {5, true}, {10, true}, {11, false}}) {
    player().SetLevel(level);
    EXPECT_EQ(Rules::CanShowShop(11), shown) << level;
  }
  EXPECT_FALSE(Rules::CanShowShop(13));
  EXPECT_TRUE(Rules::CanShowShopSet(101));
  EXPECT_FALSE(Rules::CanShowShopSet(102));

  EXPECT_EQ(Rules::GetShopGoodByID(101, 11, 21)->Price, 10);
  for (auto [set, shop, good] : {std::array{0, 11, 21}, {102, 11, 21}, {101, 12, 21}, {101, 11, 22}})
    EXPECT_EQ(Rules::GetShopGoodByID(set, shop, good), nullptr);
  EXPECT_EQ(Rules::GetGoodNumInShop(11, 21), 3);
  EXPECT_EQ(Rules::GetGoodNumInShop(11, 22), 4);  // the first place
  EXPECT_EQ(Rules::GetGoodNumInShop(11, 23), 0);
  EXPECT_EQ(Rules::GetGoodNumInShop(13, 21), 0);
  EXPECT_THAT(Rules::GetShopSetListInBigSet(5), ElementsAre(102, 101));
  EXPECT_THAT(Rules::GetShopSetListInBigSet(6), IsEmpty());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
