#include "ui/framework/screens/ShopData.h"

#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShopStructure.h"
#include "core/GlobalConstant.h"
#include "engine/app/World.h"
#include "engine/ui/ProgressBar.h"
#include "features/shop/goods/UIShopItemData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/ShopAllSets.h"
#include "net/requests/ShopRequests.h"
#include "rules/ShopInfoHelper.h"
#include "support/SampleSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace Data::Entity;

TEST(ShopData, ADiscountIsRoundedDown) {
  const struct {
    int price;
    bool isDiscount;
    int discount, result;
  } cases[] = {{101, true, 2500, 75}, {100, false, 2500, 100}, {100, true, 10000, 0}, {1'000'000, true, 1, 999'900}};
  const engine::World world;
  for (const auto& each : cases) {
    EXPECT_EQ(ShopData::SetDiscount(each.price, each.isDiscount, each.discount), each.result);
  }
}

TEST(ShopData, AListScrollsToTheLineOfItsCell) {
  const engine::World world;
  const Ref<engine::ScrollBar> bar = SceneObject::Create("bar")->Add<engine::ScrollBar>();
  const struct {
    int limit, index, perLine;
    float value;
  } cases[] = {{10, 5, 4, 0.5f}, {10, 9, 4, 1}, {10, 11, 4, 1}, {3, 2, 4, 0}, {3, 2, 0, 0}};
  for (const auto& each : cases) {
    ShopData::SetScrollView(bar, each.limit, each.index, each.perLine);
    EXPECT_EQ(bar->Value(), each.value) << each.limit << " " << each.index;
  }
}

TEST(ShopData, ItsTabsAreNamedOrFoundByTheBigSet) {
  const engine::World world;
  UseTables({{"ShopStructure", "ID,structure\nharbour,5|301|302\npedlar,6|401"}});
  ShopData data(true, 302);
  EXPECT_EQ(data.IDShopStructure(), "harbour");
  data.TargetIDShopStructure = "pedlar";
  EXPECT_EQ(data.CsvShopStructure()->structure[0][1], "401");
  EXPECT_EQ(ShopData(true, 999).IDShopStructure(), "");
}

TEST(ShopData, GoodsCostWhatTheirCellsShow) {
  SampleSession session;
  constexpr int64_t kGoldShop = 10101, kMoneyShop = 10102;
  const struct {
    int64_t shop;
    ShopGood good;
    int cost;
  } cases[] = {
      {kGoldShop, {1010101, 101, 1, 2500, true}, 76},
      {kGoldShop, {1010101, 100, 1, 10000, true}, 1},
      {kGoldShop, {1010101, 0, 1, 0, false}, 1},
      {kMoneyShop, {1010111, 0, 1, 500, true}, 10},  // has a price of its own, in gems
  };
  const auto purse = [] { return CurrentPlayer().Gold() + CurrentPlayer().TotalDiamond(); };
  CurrentPlayer().SetGold(1000);
  for (const auto& [shop, good, cost] : cases) {
    const GoodInfo shown{good.ShopGoodID, good.Price, good.Num, good.Discount, good.IsDiscount};
    EXPECT_EQ(UIShopItemData(shown, shop, 101, ShopData::ResouceID, 0).price1Val, cost);
    const int64_t before = purse();
    ShopInfoHelper::ChargePurchase(shop, good, 1);
    EXPECT_EQ(before - purse(), cost);
  }
}

TEST(ShopData, APriceInMoneyIsShownInWholeUnitsInEachShop) {
  SampleSession session;
  constexpr int64_t kGood = 1010111;
  auto& row = const_cast<TypeCsvGoods&>(*GameTables().GetGoods(kGood));
  row.price_type1 = GlobalConstant::SHOP_PRICE_TYPE_RMB;
  row.price1 = 600;
  for (const int64_t shop : {10101, 10102})
    EXPECT_EQ(UIShopItemData({kGood, 0, 1, 0, false}, shop, 101, ShopData::ResouceID, 0).FirstPriceText(), "6");
}

// Whichever link opens the shop, something is for sale there that a cell can show.
TEST(ShopData, EveryLinkFindsGoods) {
  SampleSession session;
  session.Fetch({std::make_shared<Data::NetIO::AllShopSet>()});
  EXPECT_TRUE(Data::NetIO::ProtocolConstant::Instance().CanPay);
  std::string complaints;
  engine::Log::Lines() += [&](const engine::LogLine& line) {
    if (line.level == engine::LogLevel::Error) complaints += line.text + "\n";
  };
  for (const int64_t tab :
       {ShopData::DiamondID, ShopData::BagID, ShopData::ResouceID, ShopData::ItemID, ShopData::LotteryID,
        ShopData::Special1IDItem, ShopData::RunAcitivtyID, ShopData::FestivalID, ShopData::Star1ID}) {
    EXPECT_TRUE(ShopData(false, tab).CsvShopStructure()) << tab;
    EXPECT_NE(ShopData::GetTitleName(tab), "") << tab;
    int inStock = 0;
    for (const int64_t id : ShopInfoHelper::GetShopSetListInBigSet(tab)) {
      const ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(id);
      ASSERT_TRUE(set) << id;
      for (const Shop& shop : set->Shops) {
        for (const ShopGood& good : shop.Goods) {
          const UIShopItemData cell({good.ShopGoodID, good.Price, good.Num, good.Discount, good.IsDiscount},
                                    shop.ShopID, id, tab, 0);
          EXPECT_NE(cell.rawName, "") << good.ShopGoodID;
          inStock += good.Num != 0;
        }
      }
    }
    EXPECT_GT(inStock, 0) << tab;
  }
  EXPECT_EQ(complaints, "");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
