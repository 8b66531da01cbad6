#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/login/OtherEditions.h"
#include "features/shop/goods/BuyItem.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "features/shop/goods/UIShopItemData.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "support/Player.h"
#include "support/SampleSession.h"
#include "support/TestRefusal.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Texts = std::vector<std::string>;

// "name: value" for each fact, then each line as "text", "text = value" or "[heading]".
Texts PageOf(const GoodInfo& goods, int64_t shop) {
  const GoodsPage page{UIShopItemData(goods, shop, 101, ShopData::ResouceID, 0)};
  Texts texts;
  for (const GoodsPage::Fact& fact : page.facts) texts.push_back(fact.name + ": " + fact.value);
  for (const GoodsPage::Line& line : page.lines) {
    const std::string text = line.isHeading ? "[" + line.text + "]" : line.text;
    texts.push_back(line.value.empty() ? text : text + " = " + line.value);
  }
  return texts;
}

TEST(GoodsPage, TellsOfEachKindWhatMattersThere) {
  SampleSession session;
  ManagerCsv::SetLanguage(ManagerCsv::Language::en);
  const struct {
    int64_t goods, shop;
    Texts page;
  } cases[] = {
      {1010101,
       10101,
       {"Kind: Consumable", "You have: 0", "Sells for: 50", "In stock: 3/5", "An old book full of notes.",
        "Gives a servant 500 experience."}},
      {1010102, 10101, {"Kind: Chest", "In stock: 3", "[Inside]", "Gold = x1,000", "Training Manual = x2"}},
      {1010201, 10102, {"Kind: Currency", "You have: 900", "In stock: 3"}},
      {1010301,
       10301,
       {"Kind: Goods", "Lasts: 30 days", "You have: 0 days", "In stock: 3", "[At once]", "Gems = x300",
        "Star Ticket = x1", "[Each day by mail]", "Gems = x100"}},
      {1010604, 10601, {"Kind: Currency", "In stock: 3/5"}},  // has no page of its own
      {1010701,
       10701,
       {"Kind: Keepsake", "You have: Not yet", "In stock: 3/1", "Another outfit for a servant.",
        "Night of a Thousand Lanterns"}},
      {1010703, 10701, {"Kind: Keepsake", "You have: Yes", "In stock: 3/1", "A gesture of your character."}},
      {1010706,
       10701,
       {"Kind: Equipment", "You have: 0", "Sells for: 20", "In stock: 3/5", "A little tight.", "Attack = 5"}},
  };
  for (const auto& each : cases) EXPECT_EQ(PageOf({each.goods, 100, 3}, each.shop), each.page) << each.goods;
}

TEST(BuyItem, EachEditionHasItsQuestionBeforeAPurchase) {
  using enum BuyItem::Question;
  constexpr int kGold = 1, kGems = 50, kMoney = 99;
  const struct {
    const char* channel;
    int price;
    BuyItem::Question question;
  } cases[] = {{"62", kMoney, None}, {"62", kGems, None}, {"22", kMoney, RealName}, {"22", kGems, None},
               {"80", kMoney, None}, {"80", kGems, Gems}, {"80", kGold, None},      {"70", kGems, None}};
  for (const auto& each : cases) {
    const engine::World world;
    engine::Options::Set("channelId", each.channel);
    EXPECT_EQ(BuyItem::QuestionFor(each.price), each.question) << each.channel << " " << each.price;
    Data::NetIO::ProtocolConstant::Instance().IsRealNameUser = true;
    Data::NetIO::ProtocolConstant::Instance().IsSkinConfirmDiamond = true;
    EXPECT_EQ(BuyItem::QuestionFor(each.price), None);
  }
}

TEST(BuyItem, KoreansAreAskedForTheGemsOfTwoPrices) {
  Player player({.options = {{"channelId", "80"}}});
  OtherEditions::EnterLobbyInKorea(player);
  ScreenTools::GoTo(ScreenTools::UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::ResouceID));
  for (const char* step : {"1010103", "details/buy"}) player.Tap(step);
  EXPECT_TRUE(player.WaitFor("Spend 1 gems on this?"));
}

class GoodsDetailTest : public testing::Test {
 protected:
  static constexpr int64_t kManual = 3002;

  explicit GoodsDetailTest() {
    player.EnterLobby();
    player.Tap("Shop");
    player.Tap("Harbour");
  }
  static ShopItemInfo& Details() { return *NewShopPanelControl::current->ShopItemInfoView; }

  Player player;
};

TEST_F(GoodsDetailTest, ThePlayerBuysThreeByTaps) {
  const int64_t gold = CurrentPlayer().Gold();
  const int held = CurrentUser().GetPackage().GetItemNum(kManual);
  player.Tap("1010101");
  player.Tap("amount/plus");
  player.Tap("amount/plus");
  player.Tap("amount/plus");
  player.Tap("amount/minus");
  EXPECT_TRUE(player.Sees("1,500"));
  player.Tap("details/buy");
  player.WaitFor("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 1500);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kManual), held + 3);
  player.Tap("Collect");
  EXPECT_TRUE(player.WaitFor("Stock x2"));
  EXPECT_FALSE(Details().Owner()->ActiveSelf());
}

TEST_F(GoodsDetailTest, WhatNoLongerFitsIntoTheBagIsNotSold) {
  CurrentUser().GetPackage().ChangeItemCount(kManual, 10'000);
  const int64_t gold = CurrentPlayer().Gold();
  player.Tap("1010101");
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("You have no room for this."));
  EXPECT_EQ(CurrentPlayer().Gold(), gold);
}

TEST_F(GoodsDetailTest, TheQuantityIsBoundedByMoneyStockAndRoom) {
  const struct {
    int64_t gold;
    int stock, most, held = 0;
  } cases[] = {{1000, -1, 20}, {1000, 5, 5}, {35, -1, 3},        {9, -1, 0},        {3'000'000'000, 7, 7},
               {1000, 1, 1},   {1000, 0, 0}, {1000, -1, 2, 997}, {1000, -1, 0, 999}};
  for (const auto& each : cases) {
    SCOPED_TRACE(fmt::format("{} gold, {} in stock, {} held", each.gold, each.stock, each.held));
    CurrentPlayer().SetGold(each.gold);
    CurrentUser().GetPackage().UpdateItem(kManual, each.held, 999);
    NewShopPanelControl::current->SetSelectGoods({1010101, 10, each.stock}, 101, 10101, 1010101);
    EXPECT_EQ(Details().MaxNumber(), each.most);
    EXPECT_EQ(Details().sliderWidget->ActiveSelf(), each.most > 1);
    EXPECT_EQ(Details().CurrentNumber(), 1);
    EXPECT_EQ(Details().sellGold->Tint() == Kit::kRose, each.gold < 10);
  }
  CurrentUser().GetPackage().UpdateItem(kManual, 0, 999);

  CurrentPlayer().SetGold(70);
  NewShopPanelControl::current->SetSelectGoods({1010101, 10, -1}, 101, 10101, 1010101);
  for (const auto& [value, number] : {std::pair(0.5f, 4), {0.95f, 7}, {1.0f, 7}, {0.0f, 1}}) {
    Details().slider->SetValue(value);
    EXPECT_EQ(Details().CurrentNumber(), number);
    EXPECT_EQ(Details().sellGold->Text(), std::to_string(number * 10));
  }
  for (int number = 2; number <= 7; ++number) {
    Details().plus->OnClick();
    EXPECT_EQ(Details().CurrentNumber(), number);
  }
}

TEST_F(GoodsDetailTest, AChestIsNotSoldWhenTheBagHasNoRoomForWhatIsInIt) {
  const int64_t gold = CurrentPlayer().Gold();
  CurrentUser().GetPackage().UpdateItem(kManual, 998, 999);
  player.Tap("1010102");  // gold and two of them
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("You have no room for this."));
  EXPECT_EQ(CurrentPlayer().Gold(), gold);
}

TEST_F(GoodsDetailTest, TwoPricesAreEachCheckedAndPaid) {
  CurrentPlayer().SetGold(2400);  // three
  CurrentPlayer().SetDiamond(0);
  CurrentPlayer().SetRealRmb(0);
  player.Tap("1010103");
  EXPECT_EQ(Details().MaxNumber(), 0);
  EXPECT_EQ(Details().goldValue1->Tint(), Kit::kCream);
  EXPECT_EQ(Details().goldValue2->Tint(), Kit::kRose);
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("You do not have enough gems."));
  player.Back();
  CurrentPlayer().SetDiamond(2);
  player.Tap("1010103");
  EXPECT_EQ(Details().MaxNumber(), 2);
}

TEST_F(GoodsDetailTest, AGuestIsWarnedBeforeHePays) {
  auto& session = Data::NetIO::ProtocolConstant::Instance();
  session.LoginPhone = session.LoginMail = session.LoginThirdParty = "";
  const int gems = CurrentPlayer().TotalDiamond();
  player.Tap("Gems");
  player.Tap("1010201");
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("What a guest buys can be lost with the device. Buy anyway?"));
  player.Tap("no");
  EXPECT_FALSE(NewShopPanelControl::current->buyWaitBg->ActiveSelf());
  player.Tap("details/buy");
  player.Tap("yes");
  player.WaitFor("Collect");
  player.Tap("Collect");
  EXPECT_GE(CurrentPlayer().TotalDiamond(), gems + 60);
  EXPECT_FALSE(NewShopPanelControl::current->buyWaitBg->ActiveSelf());

  session.CanPay = false;
  player.Expect("Can not Pay!!!!");
  player.Tap("1010202");
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("Nothing can be bought with money on this server."));
}

TEST_F(GoodsDetailTest, ALostPurchaseLeavesNoCover) {
  RefuseAll("E35010");
  player.Expect("E35010");
  player.Tap("1010101");
  player.Tap("details/buy");
  EXPECT_TRUE(player.WaitFor("This shop has closed."));
  EXPECT_FALSE(NewShopPanelControl::current->buyWaitBg->ActiveSelf());
}

TEST_F(GoodsDetailTest, TheBackKeyClosesOnlyTheDetails) {
  const int closeActions = UIWindowsManager::GetInstance().Count();
  for (int i = 0; i < 3; ++i) {
    player.Tap("1010101");
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions + 1);
    player.Back();
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
  }
  EXPECT_TRUE(NewShopPanelControl::current);
}

TEST_F(GoodsDetailTest, OwnedGoodsHaveNoBuyButton) {
  player.Tap("1010106");
  EXPECT_FALSE(Details().buyBtn->Owner()->ActiveSelf());
  player.Back();
  player.Tap("1010101");
  EXPECT_TRUE(Details().buyBtn->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
