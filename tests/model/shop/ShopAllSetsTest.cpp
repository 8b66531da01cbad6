#include "model/shop/ShopAllSets.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "proto/shop.pb.h"
#include "rules/ShopInfoHelper.h"
#include "support/TestScripts.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

// Sets 101 and 102 are the secret shop, 103 that of weekends. In shop 12 goods cost money.
class ShopAllSetsTest : public testing::Test {
 protected:
  ShopAllSetsTest() {
    UseTables({{"Constant", "ID,value1\nSECRET_SHOP_BIG_SET,5|seven|7\nWEEKEND_SHOP_BIG_SET,6"},
               {"ShopBigSet", "ID,shop_set1,shop_set2\n5,0,102\n6,103,0\n7,101,0"},
               {"Shop", "ID,price_type,max_total_num\n11,1,20\n12,99,-1"}});
    GUtilTime::SetServerTime(63'636'000'000);
    sets();  // from now on it counts
  }
  static ShopAllSets& sets() { return UserInfo::GetInstance().GetShopAllSets(); }

  struct Set {
    int64_t id = 101, timeLeft = 0;
    bool autoRefresh = true;
    int64_t start = 0, stop = 0;
    bool open = true;
  };
  static ShopSetInfo& Arrive(const Set& set, const std::vector<shopmod::Shop>& shops = {}) {
    const ShopSetInfo::ShopInfos infos(shops.begin(), shops.end());
    sets().UpdateShopSets(set.id, set.timeLeft, set.autoRefresh, true, 3, set.start, set.stop, set.open, infos, 2);
    return *sets().GetShopSetByID(set.id);
  }
  void Seconds(int count) {
    for (int i = 0; i < count; ++i) world_.Steps(30);
  }

  engine::World world_;
};

TEST_F(ShopAllSetsTest, TakesOverWhatTheServerOffers) {
  shopmod::Shop gold, money;
  gold.set_shopid(11), gold.set_number(5);
  shopmod::Goods& good = *gold.add_items();
  good.set_id(1), good.set_price(10), good.set_number(-1), good.set_discount(2500), good.set_isdiscount(true);
  money.set_shopid(12), money.set_number(-1);
  for (int price : {648, 99}) {
    shopmod::Goods& each = *money.add_items();
    each.set_id(price), each.set_price(price);
  }

  ShopSetInfo& set = Arrive({.id = 104}, {gold, money});
  for (int i = 0; i < 2; ++i) {  // the same again changes nothing
    const Shop& shop = *set.GetShopByID(11);
    EXPECT_EQ(shop.RemainShopItemNum, 5);
    EXPECT_EQ(shop.MaxShopItemNum, 20);
    EXPECT_EQ(shop.GetGoodByID(1)->Discount, 2500);
    EXPECT_EQ(shop.GetGoodByID(2), nullptr);
    EXPECT_EQ(set.GetShopByID(13), nullptr);
    EXPECT_EQ(set.Shops.size(), 2);
    EXPECT_EQ(&Arrive({.id = 104}, {gold, money}), &set);
    EXPECT_EQ(sets().AllShopSetInfos().size(), 1);
  }
  const std::unordered_map<int64_t, int> prices{{648, 6}, {99, 0}};
  EXPECT_EQ(ShopInfoHelper::GetInstance().GoodRMBPrice, prices);

  StartScripts(world_);
  EXPECT_EQ(RunScript(R"(
    local set = Tolvane.Mirel.Data.Entity.UserInfo.GetInstance():GetShopAllSets():GetShopSetByID(104)
    local shop = set:GetShopByID(11)
    assert(not set:GetShopByID(13) and not shop:GetGoodByID(2))
    return shop.RemainShopItemNum .. " " .. shop:GetGoodByID(1).Discount .. " " .. set.Shops[2].Goods[1].Price)"),
            "5 2500 648");
}

TEST_F(ShopAllSetsTest, BecomesOutOfDateOnceWhenItsTimeIsOver) {
  ShopSetInfo& set = Arrive({.timeLeft = 3});
  ShopSetInfo& byHand = Arrive({.id = 102, .timeLeft = 3, .autoRefresh = false});
  int told = 0;
  const auto watch = set.Subscribe([&](PropertyChangeedObservable&) { ++told; });
  for (int left : {2, 1, 0}) {
    Seconds(1);
    EXPECT_EQ(set.TimeLeft, left);
    EXPECT_FALSE(set.OutOfDate());
  }
  EXPECT_EQ(told, 0);
  Seconds(5);
  EXPECT_TRUE(set.OutOfDate());
  EXPECT_EQ(told, 1);
  EXPECT_EQ(byHand.TimeLeft, 3);
  EXPECT_FALSE(byHand.OutOfDate());

  Arrive({.timeLeft = 60});
  EXPECT_FALSE(set.OutOfDate());
  sets().RefreshAllSetRefreshCount();
  EXPECT_EQ(set.RefreshCount(), 0);
  EXPECT_EQ(told, 3);
}

TEST_F(ShopAllSetsTest, CountsOnWhileTheProgramSleeps) {
  ShopSetInfo& set = Arrive({.timeLeft = 1000});
  ShopSetInfo& soon = Arrive({.id = 102, .timeLeft = 30});
  Seconds(1);
  world_.Step(600);
  EXPECT_EQ(set.TimeLeft, 399);
  EXPECT_EQ(soon.TimeLeft, 0);

  // A set that comes after the sleep, before the first tick, is as new as it says.
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 600);
  ShopSetInfo& late = Arrive({.id = 103, .timeLeft = 50});
  Seconds(1);
  EXPECT_GE(late.TimeLeft, 49);

  GUtilTime::SetServerTime(GUtilTime::serverTime() - 5000);  // set right
  const int64_t left = late.TimeLeft;
  Seconds(2);
  EXPECT_GE(late.TimeLeft, left - 2);
}

TEST_F(ShopAllSetsTest, AWindowCountsBeforeTheServersFlag) {
  const int64_t now = GUtilTime::toUtcTimestamp();
  struct Case {
    int64_t start, stop;
    bool open, shown;
  } cases[] = {{0, now - 5, true, true},
               {now - 5, 0, false, false},
               {now, now + 5, false, true},
               {now + 1, now + 5, true, false},
               {now - 5, now, true, false}};
  for (const Case& each : cases)
    EXPECT_EQ(Arrive({.start = each.start, .stop = each.stop, .open = each.open}).CanShow(), each.shown);
}

TEST_F(ShopAllSetsTest, TellsWhenASpecialShopOpensOrCloses) {
  EXPECT_THAT(sets().Special1IDs, ElementsAre(102, 101));
  std::vector<std::string> told;
  auto secret = sets().ObservarSecretShop1State.Subscribe([&](bool open) { told.push_back(open ? "secret" : "none"); });
  auto weekend =
      sets().ObservarSecretShop2State.Subscribe([&](bool open) { told.push_back(open ? "weekend" : "none"); });
  Arrive({.id = 101, .open = false});
  Arrive({.id = 102});
  Arrive({.id = 104});
  Seconds(3);
  EXPECT_THAT(told, ElementsAre("secret"));
  Arrive({.id = 102, .open = false});
  Arrive({.id = 103});
  Seconds(3);
  EXPECT_THAT(told, ElementsAre("secret", "none", "weekend"));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
