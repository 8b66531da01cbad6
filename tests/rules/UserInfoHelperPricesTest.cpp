#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Player = ObservablePlayer;

// Each kind of price: what it is compared with, and taken from.
TEST(PricesTest, ArePaidWithTheirOwnCurrency) {
  engine::World world;
  UseTables({{"Constant", "ID,value3\nACTIVE_CURRENCY_MAX,9999"}});
  Player& player = UserInfo::GetInstance().GetPlayer();
  Package& bag = UserInfo::GetInstance().GetPackage();
  struct Case {
    int type;
    std::function<void(int)> set;
    std::function<int64_t()> get;
    const char* reason;
  };
#define VALUE(Name) [&](int value) { player.Set##Name(value); }, [&]() -> int64_t { return player.Name(); }
  const Case cases[] = {
      {1, VALUE(Gold), "CE40605"},
      {2, VALUE(CscCurrency), "CE40610"},
      {3, VALUE(ActiveCurrencyRed), "CE40611"},
      {4, VALUE(ActiveCurrencyYellow), "CE40612"},
      {5, VALUE(ActiveCurrencyBlue), "CE40613"},
      {6, VALUE(ActiveCurrencyGreen), "CE40614"},
      {7, VALUE(GuildCurrency), "CE40617"},
      {8, VALUE(VipPoint), "CE40618"},
      {9, VALUE(DrawCurrency), "CE40616"},
      {10, VALUE(RecycleCurrency), "CE40630"},
      {50, VALUE(Diamond), "CE40604"},
      {51, VALUE(RealRmb), "CE40604"},
      {90, [&](int value) { bag.ChangeItemCount(31, value - bag.GetItemNum(31)); }, [&] { return bag.GetItemNum(31); },
       "CE40625"},
  };
#undef VALUE
  for (const Case& each : cases) {
    each.set(149);
    EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(each.type, 31, 150), each.reason) << each.type;
    each.set(150);
    EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(each.type, 31, 150), "0") << each.type;

    each.set(200);
    UserInfoHelper::consumePriceCost(each.type, 100, 2, 0.75, 31);
    EXPECT_EQ(each.get(), 50) << each.type;
    for (const Case& other : cases) EXPECT_EQ(other.get(), &other == &each ? 50 : 0) << each.type;
    UserInfoHelper::consumePriceCost(each.type, 100, 2, 0.75, 31);
    EXPECT_EQ(each.get(), 0) << each.type;
  }

  // Diamonds that were paid for go last.
  player.SetDiamond(20), player.SetRealRmb(50);
  EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(50, 0, 70), "0");
  UserInfoHelper::consumePriceCost(50, 30, 1, 1, 0);
  EXPECT_EQ(player.Diamond(), 0);
  EXPECT_EQ(player.RealRmb(), 40);

  EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(99, 0, 1000000), "0");  // real money
  EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(42, 0, 0), "CE40615");
  EXPECT_EQ(ShopInfoHelper::CheckPriceNeed(90, 32, 0), "CE40625");
  UserInfoHelper::consumePriceCost(99, 10, 1, 1, 0);
  EXPECT_EQ(player.RealRmb(), 40);

  constexpr int kMost = std::numeric_limits<int>::max();
  UserInfoHelper::consumePriceCost(90, kMost, -kMost, 1, 31);
  EXPECT_EQ(bag.GetItemNum(31), kMost) << "a negative price stops at what can be held";
}

TEST(PricesTest, ADiscountedUnitIsRoundedUpAndNeverFree) {
  struct Case {
    double price, factor;
    int cost;
  } cases[] = {{100, 0.75, 75},
               {10, 0.75, 8},
               {3, 0.5, 2},
               {0, 1, 1},
               {5, -1, 1},
               {7, 1, 7},
               {100, 1 - 4200 / 10000.0, 58},
               {2e9, 1 - 1 / 10000.0, 1999800000},
               {1e12, 1, std::numeric_limits<int>::max()}};
  for (const Case& each : cases)
    EXPECT_EQ(ShopInfoHelper::getCostAfterDiscount(each.price, each.factor), each.cost) << each.price;
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
