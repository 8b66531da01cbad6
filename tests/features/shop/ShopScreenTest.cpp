#include <gmock/gmock.h>

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvShop.h"
#include "config/TypeCsvShopStructure.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "features/login/OtherEditions.h"
#include "features/shop/ShopSystemManager.h"
#include "features/shop/goods/UIShopItemSpriteEx.h"
#include "features/shop/retired/ShopItem.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopStock.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetworkAlertUI.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestNative.h"
#include "support/TestRefusal.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;
using Texts = std::vector<std::string>;
using ScreenTools::UISceneID;

constexpr int64_t kDaily = 101, kTickets = 44000102;  // on one shelf

class ShopScreenTest : public testing::Test {
 protected:
  ShopScreenTest() {
    player.EnterLobby();
    model = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
    model->AddBinding(model->RefreshOutofDateShopSet.OnPublish([this] { ++fetches; }));
  }
  ~ShopScreenTest() override { model = nullptr; }

  static NewShopPanelControl& Shop() { return *NewShopPanelControl::current; }
  static Data::Entity::ShopSetInfo& Record(int64_t set) { return *CurrentUser().GetShopAllSets().GetShopSetByID(set); }
  static UISceneID Screen() { return UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneID; }

  // In the order in which they stand.
  static Texts Goods() {
    Texts names;
    for (const auto& cell : Shop().currentGrid->Owner()->GetAllInChildren<UIShopItemSpriteEx>())
      names.push_back(cell->itemData->rawName);
    return names;
  }
  static Texts Shelves() {
    Texts names;
    for (const auto& tab : ScreenTools::Child(Shop().Owner(), "tabs/shelves")->GetAllInChildren<engine::Label>())
      names.push_back(tab->Text());
    return names;
  }
  void Open(int64_t bigSet, std::shared_ptr<ShopArug> goods = nullptr) {
    UIFrame::UISceneManager::getInstance().Show(UISceneID::SHOP_SCENE,
                                                std::make_shared<ShopData>(false, bigSet, std::move(goods)));
    player.Wait(0.5f);
  }
  void SellOut(int64_t set) {
    for (ShopInfo& shop : model->FindSet(set)->Shops) {
      for (GoodInfo& goods : shop.AllGoods) goods.SetNum(0);
    }
  }

  Player player;
  std::shared_ptr<ShopSystemManagerViewModel> model;
  int fetches = 0;  // of new goods, because the time was over
};

TEST_F(ShopScreenTest, GoodsStandByTheirSortAndSoldOutOnesLast) {
  player.Tap("Shop");
  player.Tap("Harbour");
  EXPECT_THAT(Goods(), ElementsAre("Gold x10,000", "Training Manual", "Star Ticket", "Advanced Manual",
                                   "The Captain's Chest", "Lamplighter's Bread", "Lantern Yard Pass", "Ember Shard",
                                   "Whetstone", "Ember's portrait", "Hot Tea"));
  player.Tap("Gems");
  EXPECT_EQ(Goods().size(), 3);
}

TEST_F(ShopScreenTest, PricesInMoneyAreWrittenInWholeUnits) {
  player.Tap("Shop");
  Texts prices;
  for (const auto& cell : Shop().currentGrid->Owner()->GetAllInChildren<UIShopItemSpriteEx>())
    prices.push_back(cell->itemData->FirstPriceText());
  EXPECT_THAT(prices, ElementsAre("30", "120", "208", "60")) << "the first one in money, the others in gems";
}

TEST_F(ShopScreenTest, ShelvesFollowTheStock) {
  player.Tap("Shop");
  for (int64_t set : {kDaily, kTickets}) SellOut(set);
  player.Tap("Harbour");
  EXPECT_THAT(Shelves(), ElementsAre("Servants", "Workshop", "Daily"));
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ResouceID) << "the chosen shelf is the one that is shown";
  EXPECT_TRUE(ShopStock::IsSellOut(ShopData::ResouceID));

  for (int64_t set : {kDaily, kTickets}) model->FindSet(set)->SetStopTime(GUtilTime::toUtcTimestamp());
  player.Tap("Packs");
  player.Tap("Harbour");
  EXPECT_FALSE(Shop().emptyNote->ActiveSelf());
  EXPECT_THAT(Shelves(), ElementsAre("Servants", "Workshop"));
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ItemID);
  EXPECT_TRUE(ShopStock::IsOutTime(ShopData::ResouceID));

  player.Tap("cells/Gold/plus");  // to the shelf that is gone
  player.Tap("Servants");
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ItemID);
}

TEST_F(ShopScreenTest, SevenShelvesLeaveRoomForTheRefresh) {
  auto& harbour = const_cast<TypeCsvShopStructure&>(*GameTables().GetShopStructure("Harbour"));
  for (const char* bigSet : {"47000015", "47000017", "47000008", "47000019"}) harbour.structure[0].push_back(bigSet);
  player.Tap("Shop");
  player.Tap("Harbour");
  player.Tap("refresh/button");
  player.Tap("no");
  Open(47000019);
  EXPECT_TRUE(player.Sees("menuSub_47000019")) << "the chosen shelf is in view";
}

TEST_F(ShopScreenTest, EightKindsOfShopsScrollAboveTheirKeeper) {
  auto& harbour = const_cast<TypeCsvShopStructure&>(*GameTables().GetShopStructure("Harbour"));
  const std::vector<std::string> more[] = {
      {"470000071", "47000007"}, {"470000091", "47000009"}, {"470000101", "47000010"}, {"470000181", "47000018"}};
  harbour.structure.insert(harbour.structure.end(), std::begin(more), std::end(more));
  const auto shop = std::make_shared<ShopData>(false, ShopData::ActionID);
  shop->TargetIDShopStructure = "Harbour";
  UIFrame::UISceneManager::getInstance().Show(UISceneID::SHOP_SCENE, shop);
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("menu_470000181")) << "the chosen kind is in view";
  player.Drag("menu_470000101", {0, 400});
  player.Tap("Harbour");
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ResouceID);
}

TEST_F(ShopScreenTest, ALimitOfPurchasesIsShownAlsoOnceItIsReached) {
  player.Tap("Shop");
  Data::Entity::Shop& shop = *Record(kDaily).GetShopByID(10101);
  shop.MaxShopItemNum = 5;
  const std::pair<int, std::string> cases[] = {{-1, ""}, {2, "2/5"}, {0, "0/5"}};
  for (const auto& [left, shown] : cases) {
    shop.RemainShopItemNum = left;
    Shop().OpenShopSet(ShopData::ResouceID, false);
    EXPECT_EQ(Shop().buyWidget->ActiveSelf() ? Shop().buyCount->Text() : "", shown);
  }
}

TEST_F(ShopScreenTest, ThePlayerPaysForNewGoods) {
  player.Tap("Shop");
  player.Tap("Harbour");
  const int gems = CurrentPlayer().TotalDiamond();
  player.Tap("refresh/button");
  player.Tap("no");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems);
  player.Tap("refresh/button");
  CurrentPlayer().SetGold(48'350);
  EXPECT_TRUE(player.Sees("48,350")) << "the purse follows the record";
  player.Tap("yes");
  player.WaitFor("4/5");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems - 20);

  Record(kDaily).SetRefreshCount(5);
  Shop().OpenShopSet(ShopData::ResouceID, false);
  player.Tap("refresh/button");
  EXPECT_TRUE(player.WaitFor("You have no refreshes left today."));
}

TEST_F(ShopScreenTest, NewGoodsAreFetchedOnceWhenTheirTimeHasCome) {
  player.Tap("Shop");
  player.Tap("Harbour");
  Record(kDaily).TimeLeft = 2;
  player.Wait(5);
  EXPECT_EQ(fetches, 1);
  EXPECT_GT(Record(kDaily).TimeLeft, 100);

  Record(kDaily).SetShopSetOutOfDate();
  player.Tap("Packs");
  EXPECT_EQ(fetches, 1);
  player.Tap("Harbour");
  EXPECT_EQ(fetches, 2);
  EXPECT_FALSE(Shop().waitBg->ActiveSelf());
}

TEST_F(ShopScreenTest, TheGoodsOfANewDayTakeThePlaceOfOldOnes) {
  player.Tap("Shop");
  player.Tap("Harbour");
  player.Tap("1010101");
  Record(kDaily).GetShopByID(10101)->GetGoodByID(1010101)->Price = 777;
  CurrentUser().GetShopAllSets().OnNewGoods({kDaily});
  player.Wait(0.1f);
  EXPECT_TRUE(player.Sees("777"));
  EXPECT_FALSE(player.Sees("details/buy")) << "the old price stood there";
}

TEST_F(ShopScreenTest, ARefusedRefreshLeavesTheOldGoodsUntilTheNextTab) {
  player.Tap("Shop");
  player.Tap("Harbour");
  RefuseAll("E35010");
  Record(kDaily).TimeLeft = 2;
  player.Expect("E35010");
  player.Wait(8);
  EXPECT_EQ(fetches, 1);
  EXPECT_EQ(Goods().size(), 11);

  player.Tap("Packs");
  player.Tap("Harbour");
  EXPECT_EQ(fetches, 2);
  player.Wait(3);
  EXPECT_EQ(fetches, 2);
  EXPECT_EQ(Goods().size(), 11);
  EXPECT_FALSE(Shop().waitBg->ActiveSelf());
}

TEST(ShopEntranceTest, ThePedlarIsThereAgainAfterSigningInAnew) {
  Player player;
  player.EnterLobby();
  player.Wait(60);
  NetworkAlertUI::RestartGame();
  player.EnterLobby();
  player.Wait(3);
  EXPECT_TRUE(player.Sees("buttons/secretShop1")) << "although the clock begins anew, too";
}

TEST(ShopEntranceTest, OnlyTheMainlandsOwnClientOffersWaysToPay) {
  Player player({.options = {{"channelId", "25"}}});
  player.WaitFor("gameNotice");
  player.Tap("gameNotice/popup/done");
  player.Tap("guest");
  OtherEditions::Enter(player);
  for (const int client : {GlobalConstant::CLIENT_VERSION_NORMAL, GlobalConstant::CLIENT_VERSION_YIJIE}) {
    TestNative::SetClientVersion(client);
    UIFrame::UISceneManager::getInstance().Show(UISceneID::SHOP_SCENE,
                                                std::make_shared<ShopData>(false, ShopData::DiamondID));
    player.Wait(0.5f);
    EXPECT_EQ(player.Sees("ways/alipay"), client == GlobalConstant::CLIENT_VERSION_NORMAL) << client;
  }
}

TEST_F(ShopScreenTest, ASpecialShopThatClosesLeadsBack) {
  for (const auto& [entrance, set] : {std::pair("buttons/secretShop1", 111), {"buttons/secretShop2", 109}}) {
    player.Tap(entrance);
    EXPECT_EQ(Screen(), UISceneID::SHOP_SCENE);
    EXPECT_GE(Goods().size(), 4);
    const int64_t left = model->FindSet(set)->StopTime() - GUtilTime::toUtcTimestamp();
    GUtilTime::SetServerTime(GUtilTime::serverTime() + left - 2);
    player.Wait(1);
    EXPECT_EQ(Screen(), UISceneID::SHOP_SCENE);
    player.Wait(4);
    EXPECT_EQ(Screen(), UISceneID::MAIN_SCENE_NEW);
    EXPECT_FALSE(NewShopPanelControl::current);
    EXPECT_FALSE(player.Sees(entrance));
  }
}

TEST_F(ShopScreenTest, ASpecialShopThatClosesLeadsBackOnce) {
  AssetsManager::SetMemoryUnloadOnClose(true);  // so that the screen before opens behind a wipe
  player.Tap("Bag");
  ScreenTools::GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::Special1IDItem));
  player.Wait(1);
  const int64_t left = model->FindSet(111)->StopTime() - GUtilTime::toUtcTimestamp();
  GUtilTime::SetServerTime(GUtilTime::serverTime() + left);
  player.Wait(4);
  EXPECT_EQ(Screen(), UISceneID::PACKAGE_SCENE);
}

TEST_F(ShopScreenTest, AShopThatClosesLeavesTheOthersInView) {
  player.Tap("Shop");
  player.Tap("Harbour");
  player.Drag("1010103", {0, 300});
  Record(kDaily).IsOpen = false;
  player.Wait(3);
  EXPECT_TRUE(OnScreen::IsReachable(OnScreen::Find("1010104").front())) << "though the list was scrolled";
  Record(kTickets).IsOpen = false;
  player.Wait(3);
  EXPECT_TRUE(Shop().emptyNote->ActiveSelf());
}

TEST_F(ShopScreenTest, TheBackKeyLeadsOutFromUnderACover) {
  player.Tap("Shop");
  const Ref<SceneObject> goods = OnScreen::Find("1010107").front();
  EXPECT_TRUE(OnScreen::IsReachable(goods));
  Shop().ShowBuyWaitView();
  player.Wait(0.2f);
  EXPECT_FALSE(OnScreen::IsReachable(goods));
  player.Back();
  player.Wait(1);
  EXPECT_EQ(Screen(), UISceneID::MAIN_SCENE_NEW);
  model->FinishBuyGood();  // the answer comes later
  player.Tap("Shop");
  EXPECT_FALSE(Shop().buyWaitBg->ActiveSelf());
}

TEST_F(ShopScreenTest, TheBarAboveItLeadsToItsOtherShelves) {
  const int closeActions = UIWindowsManager::GetInstance().Count();
  player.Tap("Shop");
  player.Tap("cells/Gold/plus");
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ResouceID);
  EXPECT_EQ(Shelves().front(), "Daily");
  player.Tap("cells/diamond/plus");
  EXPECT_EQ(Shop().currentBigSetID, ShopData::DiamondID);
  player.Tap("1010201");
  player.Back();
  EXPECT_EQ(Screen(), UISceneID::SHOP_SCENE);
  player.Back();
  player.Wait(1);
  EXPECT_EQ(Screen(), UISceneID::MAIN_SCENE_NEW);
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
}

TEST_F(ShopScreenTest, EveryLinkIntoTheShopFindsGoods) {
  for (const int64_t bigSet : {ShopData::DiamondID, ShopData::BagID, ShopData::ResouceID, ShopData::ItemID,
                               ShopData::LotteryID, ShopData::Star1ID, ShopData::Special1IDItem,
                               ShopData::Special2IDItem, ShopData::RunAcitivtyID, ShopData::Guild1ID, ShopData::TaskID,
                               ShopData::VipID, ShopData::ActivityID, ShopData::ActionID, ShopData::Expedition1ID}) {
    Open(bigSet);
    EXPECT_EQ(Shop().currentBigSetID, bigSet);
    EXPECT_GE(Goods().size(), 3) << bigSet;
  }
}

TEST_F(ShopScreenTest, TheFestivalsPlusLeadsToItsPasses) {
  player.Tap("Festival");
  player.Tap("cells/activitySpeedUp/plus");
  constexpr int64_t kPass = 3053;
  const int64_t gold = CurrentPlayer().Gold();
  const int passes = CurrentUser().GetPackage().GetItemNum(kPass);
  player.Tap("1010112");
  player.Tap("details/buy");
  player.Tap("Collect");
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kPass), passes + 1);
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 1500);
}

// Their words have to fit where otherwise a number stands beside an icon.
TEST_F(ShopScreenTest, PricesInPaidGemsAreWrittenOut) {
  for (const int64_t shop : {10101, 10301}) {
    const_cast<TypeCsvShop&>(*GameTables().GetShop(shop)).price_type = GlobalConstant::SHOP_PRICE_TYPE_REAL_DIAMOND;
  }
  player.Tap("Shop");
  player.Tap("Harbour");
  EXPECT_TRUE(player.Sees("Paid gems: 500"));
  EXPECT_TRUE(player.Sees("Paid gems: 300")) << "what the player has";
  player.Tap("Packs");
  EXPECT_TRUE(player.Sees("Paid gems: 3,000"));
}

TEST_F(ShopScreenTest, TheClockOfNewGoodsMayBeAskedWithoutAny) {
  Open(ShopData::DiamondID);
  Shop().CallLater("FreshTime", 0);  // as a script does
  player.Wait(0.1f);
  EXPECT_FALSE(player.Sees("freshTime"));
}

TEST_F(ShopScreenTest, OffersToSellWhatIsOnlyThereForThat) {
  CurrentUser().GetPackage().ChangeItemCount(3083, 2);
  Open(ShopData::ItemID, std::make_shared<ShopArug>(104, 10401, 1010401));
  EXPECT_FALSE(player.Sees("Keep"));
  player.Back();
  Open(ShopData::ItemID);
  player.Tap("Keep");
}

TEST_F(ShopScreenTest, ATapOnAnOlderCellShowsItsGoods) {
  Open(ShopData::ResouceID);
  const auto cell = engine::AddChild(Shop().currentGrid->Owner(), engine::ParseTemplate(R"({
    "name": "olderCell", "template": "ui/kit/plate", "width": 90, "height": 90, "resizeCollider": true,
    "components": [{"type": "BoxCollider"}, {"type": "ShopItem"}]})"))
                        ->Get<ShopItem>();
  Shop().currentGrid->Reposition();
  cell->SetIDS(101, 10101, 1010102);
  cell->SetInfo({1010102, 100, 3}, 10101);
  player.Wait(0.1f);
  player.Tap("olderCell");
  EXPECT_TRUE(player.Sees("Inside"));
}

TEST_F(ShopScreenTest, ControlsThatATemplateAddsReachIt) {
  player.Tap("Shop");
  Shop().Owner()->SendMessage("SelectShopSet", {std::string("47000008")});
  EXPECT_EQ(Shop().currentBigSetID, ShopData::LotteryID);
  Shop().Owner()->SendMessage("GoWeb", {std::string("https://example.com")});
  EXPECT_TRUE(player.WaitFor(ScreenTools::StaticText("NoBrowser")));
}

TEST_F(ShopScreenTest, OpensOnTheDefaultShopAndOnSingleGoods) {
  Open(0);
  EXPECT_EQ(Shop().currentBigSetID, ShopData::ResouceID);
  EXPECT_THAT(Shelves(), ElementsAre("Daily", "Servants", "Workshop"));
  Open(ShopData::LotteryID, std::make_shared<ShopArug>(108, 10801, 1010802));
  EXPECT_EQ(Shop().currentBigSetID, ShopData::LotteryID);
  EXPECT_TRUE(Shop().ShopItemInfoView.As<engine::Component>()->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
