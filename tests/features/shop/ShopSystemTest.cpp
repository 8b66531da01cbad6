#include <gmock/gmock.h>

#include "features/lobby/MainSceneManager.h"
#include "features/shop/ShopSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/ShopAllSets.h"
#include "net/ProtocolManager.h"
#include "net/requests/ShopRequests.h"
#include "proto/error.pb.h"
#include "proto/shop.pb.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using enum ShopSetStateEnum;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

constexpr int64_t kItem = 31;
constexpr const char* kRefused = "CheckString: 'no reply' Error: 'us#E5'";

ShopAllSets& Records() { return CurrentUser().GetShopAllSets(); }
ShopSetInfo& Record(int64_t set) { return *Records().GetShopSetByID(set); }

// Sets 101 and 102 have the shops 11, which asks for gold, and 12, which asks for an item. Goods 23 have prices of
// their own: gold and gems.
class ShopSystemTest : public testing::Test {
 protected:
  ShopSystemTest() {
    UseTables({{"ShopSet", "ID,refresh_currency_type,refresh_price\n101,50,20\n102,1,5\n103,1,5"},
               {"Shop", "ID,price_type,currency_id\n11,1,0\n12,90,31"},
               {"Goods",
                "ID,type,goods_id,price_type1,price1,price_type2,price2\n21,3,31,0,0,0,0\n22,3,31,0,0,0,0\n"
                "23,3,31,1,100,50,20"},
               {"Item", "ID,max_stack\n31,999"},
               {"Constant", "ID,value3\nACTIVE_CURRENCY_MAX,9999"},
               {"DictionaryStatic", "tag,content_chinese\nCE40606,gone\nCE40609,sold out\nE5,refused"}});
    for (const int set : {101, 102}) Offer(set);
    CurrentPlayer().SetGold(1000);
    CurrentPlayer().SetDiamond(100);
    CurrentUser().GetPackage().AddItem(kItem, 50);
    MainSceneManager::Setup();
    shop = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
    shop->AddBinding(shop->FinishBuyGood.OnPublish([this] { purchases.push_back(shop->BuyResult); }));
    shop->AddBinding(shop->FinishRefresh.OnPublish([this] { refreshes.push_back(State(101)); }));
  }
  ~ShopSystemTest() override { shop = nullptr; }

  static std::string Set(int id, int price = 10, bool canRefresh = true) {
    return fmt::format(
        "SetID: {} ManualRefresh: {} Open: true Shops {{ ShopID: 11 Number: 9 Items {{ ID: 21 Price: {} Number: 5 "
        "Discount: 2500 IsDiscount: true }} Items {{ ID: 22 Price: 10 Number: -1 Discount: 10000 IsDiscount: true }} "
        "Items {{ ID: 23 Price: 7 Number: -1 }} }} Shops {{ ShopID: 12 Number: -1 Items {{ ID: 22 Price: 4 Number: -1 "
        "}} }}",
        id, canRefresh, price);
  }
  static void Offer(int id) {
    const auto set = MessageOf<shopmod::SetInfo>(Set(id));
    Records().UpdateShopSets(id, 0, false, true, 0, 0, 0, true, set.shops(), 0);
  }

  template <class M>
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }
  void Deliver(int count) {
    Answer<shopmod::BuyResult>("ShopBuy",
                               fmt::format("Result: 'Buy Success' Loots {{ Type: 3 id: 31 Num: {} }}", count));
  }
  Texts Sent(const std::string& field) const {
    Texts sent;
    for (const auto& request : session.server.Requests()) sent.push_back(request.path + " " + request.Field(field));
    return sent;
  }
  ShopSetStateEnum State(int64_t set) const { return shop->FindSet(set)->State(); }
  int ShownPrice(int64_t set) const { return shop->FindSet(set)->Shops[0].AllGoods[0].Price(); }

  TestSession session;
  std::shared_ptr<ShopSystemManagerViewModel> shop;
  Texts purchases;                          // the results, as FinishBuyGood came
  std::vector<ShopSetStateEnum> refreshes;  // the state of set 101, as FinishRefresh came
};

TEST_F(ShopSystemTest, APurchaseIsChargedByItsKindOfPrice) {
  const struct {
    int shop, goods, count;
    int gold, gems, items;  // taken
  } cases[] = {{11, 21, 3, 24, 0, 0}, {11, 22, 3, 3, 0, 0}, {11, 23, 2, 200, 40, 0}, {12, 22, 2, 0, 0, 8}};
  Deliver(1);
  for (const auto& each : cases) {
    SCOPED_TRACE(fmt::format("shop {}, goods {}", each.shop, each.goods));
    CurrentPlayer().SetGold(1000);
    CurrentPlayer().SetDiamond(100);
    const int items = CurrentUser().GetPackage().GetItemNum(kItem);
    shop->BuyGood({101, each.shop, each.goods, each.count, 0});
    EXPECT_EQ(shop->BuyResult, "-1");
    session.Arrive();
    EXPECT_EQ(CurrentPlayer().Gold(), 1000 - each.gold);
    EXPECT_EQ(CurrentPlayer().TotalDiamond(), 100 - each.gems);
    EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kItem), items - each.items + 1);
    ASSERT_EQ(shop->BuyLoots.Count(), 1);
    EXPECT_EQ(shop->BuyLoots[0].LootID, kItem);
  }
  EXPECT_THAT(purchases, ElementsAre("0", "0", "0", "0"));
}

TEST_F(ShopSystemTest, StockFallsToNothingAtMostAndIsShown) {
  Deliver(5);
  shop->BuyGood({101, 11, 21, 5, 0});
  Record(101).GetShopByID(11)->GetGoodByID(21)->Num = 3;  // somebody else was there
  session.Arrive();
  EXPECT_EQ(Record(101).GetShopByID(11)->GetGoodByID(21)->Num, 0);
  EXPECT_EQ(Record(101).GetShopByID(11)->RemainShopItemNum, 4);
  EXPECT_EQ(shop->FindSet(101)->Shops[0].AllGoods[0].Num(), 0);
  EXPECT_EQ(shop->FindSet(101)->Shops[0].RemainNum, 9);
  EXPECT_EQ(shop->FindSet(102)->Shops[0].AllGoods[0].Num(), 5);
}

TEST_F(ShopSystemTest, PurchasesUnderWayKeepTheirOwnTerms) {
  Deliver(1);
  shop->BuyGood({101, 11, 23, 1, 0});
  shop->BuyGood({102, 11, 21, 2, 0});
  Records().UpdateShopSets(101, 0, false, true, 0, 0, 0, true, {}, 0);  // new goods came in between
  session.Arrive();
  EXPECT_EQ(CurrentPlayer().Gold(), 1000 - 100 - 16);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 80);
  EXPECT_EQ(Record(102).GetShopByID(11)->GetGoodByID(21)->Num, 3);
  EXPECT_EQ(purchases.size(), 2);
}

TEST_F(ShopSystemTest, ARefusedPurchaseEndsOnceAndBooksNothing) {
  const auto answer = [this](const std::string& result) {
    Answer<shopmod::BuyResult>("ShopBuy", "Result: '" + result + "' Loots { Type: 3 id: 31 Num: 1 }");
  };
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { answer("No This Goods"); }, "CE40606"},
      {[&] { answer("Sold Out"); }, "CE40609"},
      {[&] { answer("something new"); }, "-1"},
      {[&] { Answer<actionmod::ErrorProto>("ShopBuy", kRefused); }, "-1"},
      {[&] { session.server.Answer("/ShopBuy", {.body = "\xff\xff"}); }, "-1"},
  };
  for (const auto& [prepare, result] : cases) {
    prepare();
    purchases.clear();
    shop->BuyGood({101, 11, 21, 1, 0});
    session.Arrive();
    EXPECT_THAT(purchases, ElementsAre(result));
  }
  const size_t sent = session.server.Requests().size();
  purchases.clear();
  shop->BuyGood({101, 11, 21, 6, 0});  // more than there are
  EXPECT_THAT(purchases, ElementsAre("-1"));
  EXPECT_EQ(session.server.Requests().size(), sent);
  EXPECT_EQ(CurrentPlayer().Gold(), 1000);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kItem), 50);
}

TEST_F(ShopSystemTest, AnOutdatedSetIsFetchedOnce) {
  Answer<shopmod::AllSets>("GetSetData", fmt::format("Data {{ {} }} Data {{ {} }}", Set(101, 11), Set(102, 12)));
  Record(101).SetShopSetOutOfDate();
  EXPECT_EQ(State(101), OutOfDate);
  shop->RefreshOutofDateShopSet("101|102");
  Record(102).SetShopSetOutOfDate();  // its time runs out while the answer is on its way
  shop->RefreshOutofDateShopSet("102");
  shop->RefreshOutofDateShopSet("x|");
  EXPECT_EQ(State(102), Refreshing);
  session.Arrive();
  EXPECT_THAT(Sent("setids"), ElementsAre("/GetSetData 101|102"));
  EXPECT_THAT(refreshes, ElementsAre(Normal));
  EXPECT_EQ(ShownPrice(101), 11);
  EXPECT_EQ(ShownPrice(102), 12);
}

// Whoever shows the sets on FinishRefresh must not find them out of date, or he would ask without end.
TEST_F(ShopSystemTest, ARefusedRefreshLeavesTheOldGoods) {
  Answer<actionmod::ErrorProto>("GetSetData", kRefused);
  Answer<actionmod::ErrorProto>("ShopRefresh", kRefused);
  Record(101).SetShopSetOutOfDate();
  shop->RefreshOutofDateShopSet("101");
  session.Arrive();
  EXPECT_THAT(refreshes, ElementsAre(Refreshing));
  EXPECT_EQ(State(101), OutOfDate);
  EXPECT_EQ(ShownPrice(101), 10);

  Answer<shopmod::AllSets>("GetSetData", "");  // leaves the set out
  shop->RefreshOutofDateShopSet("101");
  session.Arrive();
  EXPECT_THAT(refreshes, ElementsAre(Refreshing, Refreshing));
  EXPECT_EQ(State(101), OutOfDate);

  shop->ManulRefresh(101);
  session.Arrive();
  EXPECT_THAT(refreshes, ElementsAre(Refreshing, Refreshing, Refreshing));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 100);
}

TEST_F(ShopSystemTest, AManualRefreshIsPaidOnce) {
  Answer<shopmod::SetInfo>("ShopRefresh", Set(101, 11));
  shop->ManulRefresh(101);
  shop->ManulRefresh(101);
  session.Arrive();
  EXPECT_THAT(Sent("setid"), ElementsAre("/ShopRefresh 101"));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 80);
  EXPECT_EQ(ShownPrice(101), 11);

  CurrentPlayer().SetGold(4);
  shop->ManulRefresh(102);  // costs 5
  EXPECT_EQ(State(102), Normal);

  Answer<shopmod::SetInfo>("ShopRefresh", Set(101, 12, false));  // this was the last one, and free
  shop->ManulRefresh(101);
  session.Arrive();
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 80);
  EXPECT_EQ(ShownPrice(101), 12);
  EXPECT_THAT(refreshes, ElementsAre(Normal, Normal));
}

TEST_F(ShopSystemTest, GoodsWithoutARowAreLeftOut) {
  Record(101).GetShopByID(12)->Goods.insert(Record(101).GetShopByID(12)->Goods.begin(), {.ShopGoodID = 99});
  const engine::TestLog log;
  MainSceneManager::Setup();
  const auto renewed = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
  const std::vector<GoodInfo>& goods = renewed->FindSet(101)->Shops[1].AllGoods;
  ASSERT_EQ(goods.size(), 1);
  EXPECT_EQ(goods[0].ID(), 22);
  EXPECT_EQ(log.Count("99"), 1);
}

// Such as those of a new day, or of a secret shop that a quest has opened.
TEST_F(ShopSystemTest, GoodsThatOthersHaveFetchedAreShownAndFollowed) {
  using namespace Mirel::Data::NetIO;
  Answer<shopmod::AllSets>("AllShopSet", fmt::format("Data {{ {} }} Data {{ {} }}", Set(101, 11), Set(102, 12)));
  Answer<shopmod::AllSets>("GetSetData", fmt::format("Data {{ {} }}", Set(103)));
  ProtocolManager::GetInstance().SendNormalMessageSeq(
      {std::make_shared<AllShopSet>(), std::make_shared<GetSetData>("103")});
  session.Arrive();
  EXPECT_EQ(ShownPrice(101), 11);
  EXPECT_EQ(ShownPrice(102), 12);
  EXPECT_EQ(refreshes.size(), 1) << "the shop is drawn once for each reply";
  session.Arrive();
  ASSERT_TRUE(shop->FindSet(103));
  EXPECT_EQ(shop->AllShopSets.Count(), 3);
  Record(103).SetRefreshCount(2);
  EXPECT_EQ(shop->FindSet(103)->refreshCount(), 2);
}

TEST(ClosedShop, LeadsBackToTheMainScreen) {
  Player player;
  player.EnterLobby();
  player.Tap("Shop");
  player.Wait(1);
  const auto shop = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
  Record(101).IsOpen = false;
  player.Expect("BuyGood error:CE40628");
  shop->BuyGood({101, 10101, 1010101, 1, 0});
  EXPECT_TRUE(player.WaitFor("This shop is closed now."));
  player.Tap("yes");
  player.Wait(1);
  EXPECT_EQ(Mirel::View::UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneID,
            Mirel::View::UIFrame::UISceneID::MAIN_SCENE_NEW);
}

}  // namespace
}  // namespace Tolvane
