// Whatever the sample sells, packs and draws arrives as its window lists it.
#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "core/GlobalConstant.h"
#include "features/bag/PackageManager.h"
#include "features/bag/chests/UIChest.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/shop/ShopSystemManager.h"
#include "features/shop/goods/GoodsPage.h"
#include "features/shop/goods/UIShopItemData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"
#include "rules/Possessions.h"
#include "rules/UserInfoHelper.h"
#include "support/Player.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Mirel::GlobalConstant;
using ResType = GlobalEnum::ResType;

// One thing that a window lists.
struct Thing {
  ResType type;
  int64_t id, value, num;

  std::optional<bool> IsOwned() const {
    if (type == ResType::ServantFashion)
      return CurrentUser().GetServantInfo().GetObservableServantsByID(id)->ChechServantImage(static_cast<int>(value));
    const bool isOfServant = type == ResType::ServantStandPaint || type == ResType::Servant || type == ResType::Weapon;
    return Possessions::Owns(type, isOfServant ? id : value, value);
  }
  int64_t Held() const { return IsOwned().value_or(false) ? 1 : Possessions::AmountOf(type, id); }
  int64_t Amount() const {
    if (IsOwned()) return 1;
    return type == ResType::Item || type == ResType::Equip ? num : value;
  }
};

class ArrivalsTest : public testing::Test {
 protected:
  ArrivalsTest() {
    player.EnterLobby();
    CurrentPlayer().SetLevel(30);
    CurrentPlayer().SetVip(5);
    CurrentPlayer().SetDrawCurrency(100);
    CurrentPlayer().SetRecycleCurrency(100);
    CurrentPlayer().SetCscCurrency(100);
  }

  template <class Element>
  static Element& Find() {
    return *engine::ViewModelContainer::Current().Find<Element>();
  }

  // Runs it, and expects all that is listed. What is listed twice arrives twice. `price` may be among it.
  void ExpectArrival(const std::vector<Thing>& listed, const std::function<void()>& run, int64_t price = 0) {
    std::map<std::pair<ResType, int64_t>, int64_t> missing;
    for (const Thing& thing : listed) missing[{thing.type, thing.id}] = thing.Held();
    for (const Thing& thing : listed) missing[{thing.type, thing.id}] += thing.Amount();
    run();
    player.Wait(0.2f);
    EXPECT_FALSE(listed.empty());
    for (const Thing& thing : listed)
      EXPECT_NEAR(missing.at({thing.type, thing.id}), thing.Held(), price)
          << "kind " << static_cast<int>(thing.type) << ", id " << thing.id;
  }

  Player player;
};

std::vector<Thing> ListedOnPage(const GoodInfo& goods, int64_t shop, int64_t set) {
  const UIShopItemData data(goods, shop, set, 47000003, 0);
  std::vector<Thing> listed;
  int headings = 0;  // below a second one stands what comes later by mail
  for (const GoodsPage::Line& line : GoodsPage(data).lines) {
    headings += line.isHeading;
    if (line.loot && headings < 2)
      listed.push_back({line.loot->rawType, line.loot->rawID, line.loot->rawValue, line.loot->rawNum});
  }
  if (listed.empty()) listed.push_back({data.rawType, data.rawID, data.rawValue, 1});
  if (!data.ohterNumber.empty()) listed.push_back({data.rawType, data.rawID, std::stoi(data.ohterNumber), 0});
  return listed;
}

TEST_F(ArrivalsTest, GoodsBringWhatTheirPageLists) {
  auto& shops = Find<ShopSystemManagerViewModel>();
  int bought = 0;
  for (const auto& set : CurrentUser().GetShopAllSets().AllShopSetInfos()) {
    set->IsOpen = true;
    set->StartTime = set->StopTime = 0;
    for (auto& shop : set->Shops) {
      shop.RemainShopItemNum = -1;
      for (auto& goods : shop.Goods) {
        SCOPED_TRACE(fmt::format("goods {} of shop {}", goods.ShopGoodID, shop.ShopID));
        goods = {.ShopGoodID = goods.ShopGoodID, .Price = 1, .Num = 1};
        const GoodInfo shown(goods.ShopGoodID, 1, 1);
        const UIShopItemData data(shown, shop.ShopID, set->SetID, 47000003, 0);
        if (data.IsOwned()) continue;
        const std::vector<Thing> listed = ListedOnPage(shown, shop.ShopID, set->SetID);
        const auto buy = [&] {
          if (data.IsSoldForMoney())
            Mirel::Data::Entity::UserInfoHelper::ShipGoods(goods.ShopGoodID, "1");
          else
            shops.BuyGood({set->SetID, shop.ShopID, goods.ShopGoodID, 1, 0});
        };
        ExpectArrival(listed, buy, 1);
        ++bought;
      }
    }
  }
  EXPECT_GT(bought, 50);
}

TEST_F(ArrivalsTest, ChestsHoldWhatTheirWindowLists) {
  auto& bag = Find<PackageManagerViewModel>();
  int opened = 0;
  const auto& stacks = CurrentUser().GetPackage().ObservableItems();
  for (const auto& stack : std::vector(stacks.begin(), stacks.end())) {
    const int64_t id = stack->ID();
    const int kind = GameTables().GetItem(id)->item_sub_type;
    const bool isChoice = kind == GlobalConstant::ITEM_SUB_TYPE_CHOOSE_ITEM_CHEST;
    if (kind < GlobalConstant::ITEM_SUB_TYPE_SV_FASHION_CHEST || kind > GlobalConstant::ITEM_SUB_TYPE_CHOOSE_ITEM_CHEST)
      continue;
    SCOPED_TRACE(fmt::format("chest {}", id));
    std::vector<Thing> listed;
    for (const LotteryLootData& each : UIChest::GetChestItemDatas(id))
      listed.push_back({each.rawType, each.rawID, each.rawValue, each.rawNum});
    if (isChoice) listed.resize(1);
    SellArgument chest;
    chest.SetId(id);
    chest.SetNum(1);
    chest.SetItemType(kind);
    chest.TargetItem = isChoice ? listed.front().id : 0;
    ExpectArrival(listed, [&] { bag.OpenChest(chest); });
    ++opened;
  }
  EXPECT_EQ(opened, 3);
}

TEST_F(ArrivalsTest, DrawsBringWhatTheirResultsShow) {
  auto& draws = Find<DrawSystemManagerViewModel>();
  const auto& bag = Find<PackageManagerViewModel>().AllBag;
  for (const int kind : {GlobalConstant::DRAW_TYPE_RMB_SINGLE, GlobalConstant::DRAW_TYPE_RMB_TEN}) {
    SCOPED_TRACE(fmt::format("draw {}", kind));
    std::map<int64_t, int> missing;
    const auto held = [](int64_t item) { return CurrentUser().GetPackage().GetItemNum(item); };
    for (const auto& item : bag) missing[item->ID] = held(item->ID);
    int64_t gold = CurrentPlayer().Gold();
    draws.Draw({kind, 0});
    player.Wait(0.5f);
    ASSERT_EQ(draws.DrawResult, DrawSystemManagerViewModel::kDrawn);
    for (const auto* list : {&draws.DrawLoot, &draws.ExtraWeapon}) {
      for (const DrawResultData& loot : *list) {
        if (loot.LootType == static_cast<int>(ResType::Gold)) gold += loot.Value;
        if (loot.LootType == static_cast<int>(ResType::Item)) missing[loot.LootID] += loot.Num;
        for (const Piece& piece : loot.Pieces) missing[piece.ID] += piece.Num;
        missing.erase(0);
      }
    }
    EXPECT_EQ(CurrentPlayer().Gold(), gold);
    missing.erase(3031);  // paid for it
    for (const auto& [item, count] : missing) {
      EXPECT_EQ(held(item), count) << item;
      EXPECT_TRUE(std::ranges::count(bag, item, [](const auto& each) { return each->ID.Get(); }))
          << item << " is hidden";
    }
  }
}

TEST_F(ArrivalsTest, ATicketBringsTheGoldThatWasRolledForIt) {
  std::vector<Thing> listed;
  for (const auto& cell : UITool::GetLootFromSpecialServiceCsv(1)) {
    if (cell.rawType == ResType::Gold) listed.push_back({cell.rawType, cell.rawID, cell.rawValue, cell.rawNum});
  }
  ExpectArrival(listed, [] { Find<DrawSystemManagerViewModel>().Draw({DrawArgu::kSpecialTen, 1}); });
}

}  // namespace
}  // namespace Tolvane
