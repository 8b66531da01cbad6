#include "features/bag/PackageManager.h"

#include <gmock/gmock.h>

#include "features/servants/SentRequests.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/RecycleShop.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using testing::ElementsAre;

class PackageManagerTest : public testing::Test {
 protected:
  static constexpr int64_t kTea = 3003, kCake = 3043, kBook = 3002, kCoat = 7001, kGift = 3077, kChoice = 3075;

  PackageManagerTest() { Begin(); }
  ~PackageManagerTest() override { bag = nullptr; }

  void Begin() {
    auto& set = engine::ViewModelContainer::Begin();
    set.Add<PackageItemController>();
    set.Add<PackageManagerController>("PackageManager");
    set.Setup();
    bag = set.Find<PackageManagerViewModel>();
  }

  // Then the requests of login are answered, and none of them is taken for the bag's.
  void Hold(const std::map<int64_t, int>& items) {
    for (const auto& [id, num] : items) Held().UpdateItem(id, num, 999);
    SentRequests(session);
  }

  static Package& Held() { return CurrentUser().GetPackage(); }
  std::vector<int64_t> Listed() const {
    std::vector<int64_t> ids;
    for (const auto& item : bag->AllBag) ids.push_back(item->ID);
    return ids;
  }
  static SellArgument Argument(int64_t id, int num, int64_t gold = 0, int type = 0, int64_t target = 0) {
    SellArgument argument;
    argument.SetId(id);
    argument.SetNum(num);
    argument.SetAddgold(gold);
    argument.SetItemType(type);
    argument.TargetItem = target;
    return argument;
  }

  SampleSession session;
  std::shared_ptr<PackageManagerViewModel> bag;
};

TEST_F(PackageManagerTest, ListsItemsThenEquipmentThenWhatComesLater) {
  Held().ObservableItems().Clear();
  Held().ObservableEquips().Clear();
  std::string table = "ID,item_type,item_sub_type,max_stack\n";
  for (int subType = 0; subType <= 17; ++subType) table += fmt::format("{},3,{},99\n", 100 + subType, subType);
  UseTables({{"Item", table + "200,6,5,99"}, {"ServantEquip", "ID,max_stack\n300,99"}});
  engine::TestLog log;
  Held().AddEquip(300, 1);
  for (int id = 100; id <= 117; ++id) Held().AddItem(id, 1);
  Begin();
  Held().AddItem(200, 1);
  Held().AddItem(999, 1);
  EXPECT_THAT(Listed(), ElementsAre(100, 101, 102, 103, 104, 107, 110, 112, 113, 114, 115, 116, 300, 200));
  EXPECT_GT(log.Count("999"), 0);

  Held().ChangeItemCount(103, -1);
  Held().ChangeEquipCount(300, -1);
  EXPECT_THAT(Listed(), ElementsAre(100, 101, 102, 104, 107, 110, 112, 113, 114, 115, 116, 200));
}

TEST_F(PackageManagerTest, WhatTheTablesLackStaysEmpty) {
  UseTables({{"Item", "ID,item_client_id,sell_price\n1,1,50\n2,404,50"},
             {"ItemClient", "ID,item_icon,item_quality\n1,Cup,4"},
             {"ServantEquip", "ID,client_id,sell_price\n3,3,20"},
             {"ServantEquipClient", "ID,icon,quality\n3,Coat,2"}});
  engine::TestLog log;
  const struct {
    int64_t id;
    std::string icon;
    int quality, cost;
    bool isEquip;
  } cases[] = {{1, "Cup", 4, 50, false}, {2, "", 0, 0, false}, {3, "Coat", 2, 20, true}, {4, "", 0, 0, false}};
  for (const auto& each : cases) {
    const PackageItemDetail detail(each.id);
    EXPECT_EQ(detail.Icon(), each.icon);
    EXPECT_EQ(std::tuple(detail.BackGround(), detail.Cost(), detail.IsEquip()),
              std::tuple(each.quality, each.cost, each.isEquip));
  }
  EXPECT_EQ(log.Count("itemClient == null 2|404"), 1);
}

TEST_F(PackageManagerTest, EveryRealChangeOfANumberIsNoticed) {
  Hold({{kTea, 3}});
  std::vector<int64_t> seen;
  const auto watch = bag->ItemToRefresh.Subscribe(
      [&](const PackageManagerViewModel::ItemPtr& item) { seen.push_back(item ? item->Num.Get() : 0); });
  Held().UpdateItem(kTea, 3, 999);
  Held().UpdateItem(kTea, 5, 999);
  bag->ChangeItem("3003,-1");
  EXPECT_THAT(seen, ElementsAre(0, 5, 0, 4));

  engine::TestLog log;
  for (const char* broken : {"3003", "3003,x", "", "3003,1,1"}) bag->ChangeItem(broken);
  EXPECT_EQ(Held().GetItemNum(kTea), 4);
}

TEST_F(PackageManagerTest, ASaleTakesTheStackAndBringsMoreGoldThanAnIntHolds) {
  Hold({{kBook, 10}});
  CurrentPlayer().SetGold(3'000'000'000);
  bag->SellItem(Argument(kBook, 3, 4'000'000'000));
  EXPECT_EQ(Held().GetItemNum(kBook), 7);
  EXPECT_EQ(CurrentPlayer().Gold(), 7'000'000'000);
  EXPECT_EQ(SentRequests(session), "30124 equips= equipnums= items=3002 itemnums=3");

  Held().UpdateEquip(kCoat, 3, 99);
  bag->SellItem(Argument(kCoat, 2, 40, 1));
  EXPECT_EQ(Held().GetItemOrEquipNum(kCoat), 1);
  EXPECT_EQ(SentRequests(session), "30124 equips=7001 equipnums=2 items= itemnums=");
}

TEST_F(PackageManagerTest, SeveralItemsAreUsedTogetherOrNotAtAll) {
  Hold({{kTea, 3}, {kCake, 4}});
  CurrentPlayer().SetStamina(0);
  engine::TestLog log;
  bag->UseSpStamina({{{kTea, 1}, {kCake, 5}}});
  bag->UseSpStamina({{{kTea, 1}, {404, 1}}});
  bag->UseItem(Argument(kBook, 1));
  EXPECT_TRUE(log.Count(" UseItem error ") > 0 && log.Count(" No such Item 404") > 0);
  EXPECT_EQ(SentRequests(session), "");

  bag->UseSpStamina({{{kTea, 1}, {kCake, 2}}});
  EXPECT_EQ(std::pair(Held().GetItemNum(kTea), Held().GetItemNum(kCake)), std::pair(2, 2));
  EXPECT_EQ(SentRequests(session), "30046 itemids=3003|3043 itemnums=1|2, 30902");
  bag->UseSpStamina({});
  EXPECT_EQ(SentRequests(session), "30046 itemids= itemnums=, 30902");
}

TEST_F(PackageManagerTest, EachChestIsBookedByItsOwnReply) {
  Hold({{kGift, 2}, {kChoice, 1}, {3021, 0}, {3022, 0}});
  std::vector<int64_t> opened;
  const auto watch = bag->FinishOpenChest.OnPublish([&] {
    opened.push_back(bag->OpenChestArgument.id());
    EXPECT_EQ(Held().GetItemNum(3022), 0) << "the award still has to know what is new";
  });
  bag->OpenChest(Argument(kGift, 1, 0, 14));
  bag->OpenChest(Argument(kChoice, 1, 0, 15, 3022));
  EXPECT_EQ(Held().GetItemNum(kGift), 2) << "before the reply";
  EXPECT_EQ(SentRequests(session),
            "30046 itemids=3077 itemnums=1 targetItem=0, 30046 itemids=3075 itemnums=1 targetItem=3022");
  EXPECT_THAT(opened, ElementsAre(kGift, kChoice));
  EXPECT_EQ(Held().GetItemNum(kGift), 1);
  EXPECT_EQ(Held().GetItemNum(kChoice), 0);
  EXPECT_EQ(std::pair(Held().GetItemNum(3021), Held().GetItemNum(3022)), std::pair(5, 1));
}

TEST_F(PackageManagerTest, TheRecycleShopNeverTakesMoreThanWasAskedFor) {
  Hold({});
  CurrentUser().GetRecycleShop().RecycleItems.clear();
  int finished = 0;
  const auto sold = bag->FinishSellRecycleItems.OnPublish([&] { ++finished; });
  engine::TestLog log;
  bag->SellAllRecycle();
  for (const char* broken : {"3002", ",", "3002,", "3002,x"}) bag->SellRecycleItems(broken);
  EXPECT_GT(log.Count("SellRecycleItems Arg error"), 0);
  EXPECT_EQ(SentRequests(session), "");
  bag->SellRecycleItems("3002,2");
  EXPECT_EQ(SentRequests(session), "30126 items=3002 itemnums=2");
  EXPECT_EQ(finished, 1);
}

}  // namespace
}  // namespace Tolvane
