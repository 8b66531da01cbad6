#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/math/Shapes.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/timer.pb.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/items/Article.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LootPanels.h"
#include "ui/items/LotteryLoot.h"
#include "ui/items/PlayerIcons.h"
#include "ui/items/retired/FakeCube.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::StartsWith;
using testing::UnorderedElementsAreArray;
using Texts = std::vector<std::string>;

constexpr int64_t kDiamondTab = 47000001, kItemTab = 47000003;
const GoodInfo kTimedGoods{1010104, 1500, 3};

class ItemPanelsTest : public ItemStageTest {
 protected:
  static Texts TextsOn(Ref<engine::Component> cell) {
    Texts texts;
    for (Ref<engine::Label> label : cell->Owner()->GetAllInChildren<engine::Label>()) {
      if (!label->Text().empty()) texts.push_back(label->Text());
    }
    return texts;
  }

  // In seconds from now; an end of 0 is none.
  static void SetSaleWindow(int64_t start, int64_t end) {
    timermod::TimeDatas times;
    timermod::TimeData& window = (*times.mutable_data())[1];
    window.set_starttime(GUtilTime::toUtcTimestamp() + start);
    window.set_endtime(end == 0 ? 0 : GUtilTime::toUtcTimestamp() + end);
    CurrentUser().SetTimeDatas(times);
  }
};

TEST_F(ItemPanelsTest, AnOutfitsTipNamesItsOwnerWithoutMarkup) {
  CurrentPlayer().SetRolename("[b]Ann");
  AddCell<LotteryLoot>(stage, LotteryLootData(70000002, ResType::Fashion, 1));
  player.Wait(0.2f);
  player.FingerDown({667, 375});
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("Belongs to " + engine::TextLayout::Escape("[b]Ann")));
}

TEST_F(ItemPanelsTest, GoodsShowPriceStockDiscountAndCover) {
  const struct {
    GoodInfo goods;
    int64_t shop;
    Texts texts;
  } cases[] = {
      {{1010101, 500, 5}, 10101, {"Training Manual", "Stock x5", "500"}},
      {{1010102, 2000, -1, 2500, true}, 10101, {"The Captain's Chest", "-25%", "1,500"}},
      {{1010103, 0, 5}, 10103, {"Advanced Manual", "Stock x5", "800", "1"}},
      {{1010105, 200, 0}, 10103, {"Hot Tea", "200", "Sold out"}},
      {{1010106, 5000, 1}, 10103, {"Ember's portrait", "Stock x1", "5,000", "Owned"}},
  };
  Ref<UIShopItemSpriteEx> cell = AddGoods(stage, cases[0].goods, kItemTab);
  for (const auto& each : cases) {
    cell->Bind(std::make_shared<UIShopItemData>(each.goods, each.shop, 101, kItemTab, 0));
    EXPECT_THAT(TextsOn(cell), UnorderedElementsAreArray(each.texts));
  }
  const auto dear = std::make_shared<UIShopItemData>(cases[2].goods, 10103, 101, kItemTab, 0);
  dear->price1Val = dear->price2Val = 1'234'567;
  cell->Bind(dear);
  player.Wait(0.1f);
  const auto spanOf = [&](const char* price) { return engine::Widget::Around(cell->Owner()->FindChild(price), stage); };
  EXPECT_LT(spanOf("first").max.x, spanOf("second").min.x);

  Ref<UIShopItemSpriteEx> pack = AddGoods(stage, {1010201, 600, -1}, kDiamondTab, 10102, {400, 0});
  EXPECT_THAT(TextsOn(pack), UnorderedElementsAreArray(Texts{"Bag of Gems x60", "60 extra gems", "6", "Points 60"}));
  pack->Bind(std::make_shared<UIShopItemData>(GoodInfo{1010201, 499, -1}, 10102, 101, kDiamondTab, 0));
  EXPECT_THAT(TextsOn(pack), Contains("4.99"));
  pack->Bind(std::make_shared<UIShopItemData>(GoodInfo{1010303, 60, 5}, 10302, 103, kDiamondTab, 0));
  EXPECT_THAT(TextsOn(pack), UnorderedElementsAreArray(Texts{"Traveller's Gift", "Stock x5", "60"}))
      << "only what is paid for with money brings points";
}

TEST_F(ItemPanelsTest, TimedGoodsAreAnnouncedCountDownAndGo) {
  SetSaleWindow(86'400, 200'000);
  EXPECT_THAT(TextsOn(AddGoods(stage, kTimedGoods, kItemTab)),
              testing::IsSupersetOf({testing::Matcher<std::string>("Coming soon"),
                                     testing::Matcher<std::string>(testing::EndsWith(" on sale"))}));
  SetSaleWindow(0, 0);
  Ref<UIShopItemSpriteEx> endless = AddGoods(stage, kTimedGoods, kItemTab);
  EXPECT_THAT(TextsOn(endless), UnorderedElementsAreArray(Texts{"Star Ticket", "Stock x3", "1,500", "Deal"}));

  SetSaleWindow(0, 600);
  Ref<UIShopItemSpriteEx> timed = AddGoods(stage, kTimedGoods, kItemTab);
  EXPECT_THAT(TextsOn(timed), Contains("Ends in 10m 0s"));
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 550);
  player.Wait(1.1f);
  EXPECT_THAT(TextsOn(timed), Contains(StartsWith("Ends in 4")));
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 50);
  player.Wait(1.1f);
  EXPECT_FALSE(timed->Owner()->ActiveSelf());
  EXPECT_TRUE(endless->Owner()->ActiveSelf());
}

TEST_F(ItemPanelsTest, TheSalesTotalIsTheGoldThatArrives) {
  for (int64_t card = 3081; card <= 3085; ++card) CurrentUser().GetPackage().ChangeItemCount(card, 2);
  const int64_t gold = CurrentPlayer().Gold();
  const int closeActions = UIWindowsManager::GetInstance().Count();
  SellConfirmPanel::GetInstance()->OpenPanel(nullptr);
  player.Tap("Keep");
  EXPECT_EQ(CurrentPlayer().Gold(), gold);

  SellConfirmPanel::GetInstance()->OpenPanel(nullptr);
  EXPECT_TRUE(player.WaitFor("x18,200"));
  EXPECT_EQ(SellConfirmPanel::GetInstance()->items->GetAllInChildren<LotteryLoot>().size(), 5) << "one for each kind";
  player.Tap("Sell");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 18'200);
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
}

TEST_F(ItemPanelsTest, AnArticleFindsItsFrameByTheId) {
  player.Expect("itemData is null : 77");
  const std::tuple<int64_t, std::string, std::string, std::string> cases[] = {
      {3071, "Common_Qulity_Shard", "Common_Qulity_003_04", "Item00_101"},
      {3003, "Common_Qulity_Whole", "Common_Qulity_002_04", "Item00_003"},
      {7005, "Common_Qulity_Whole", "Common_Qulity_002_02", "Equip00_005"},
      {1001, "", "", "Servant40_101"},
      {Article::DiamondResID, "Common_Qulity_Whole", "", "Currency_Icon_Diamond_Big"},
      {77, "", "", ""},
  };
  Ref<Article> article = AddPart(stage, "UI/Prefab/Common/Article/Article")->Get<Article>();
  for (const auto& [id, frame, quality, icon] : cases) {
    article->SetData(std::make_shared<ArticleData>(id, 1));
    EXPECT_THAT((Texts{article->aData->bg, article->quality->SpriteName(), article->icon->SpriteName()}),
                ElementsAre(frame, quality, icon));
    EXPECT_EQ(article->Owner()->LocalScale().x, id == Article::DiamondResID ? 0.75f : 1) << id;
  }
  EXPECT_FALSE(article->equipData) << "left from an earlier record";
  article->Use();
  article->Use();
  EXPECT_EQ(article->count->Text(), "x0");

  Ref<AwakenLootItem> needed = stage->Add<AwakenLootItem>();
  needed->countLabel = article->count;
  for (const auto& [held, text] : {std::pair{2, "[F2566EFF]2[-]/5"}, {5, "5/5"}}) {
    needed->SetData(std::make_shared<AwakenLootItemData>(3003, held, 5));
    EXPECT_EQ(needed->countLabel->Text(), text);
  }
}

TEST_F(ItemPanelsTest, APortraitForgetsItsClickWithEachNewFace) {
  Ref<UserIconPrefab> portrait = AddPart(stage, "ui/kit/portrait")->Get<UserIconPrefab>();
  int clicks = 0;
  portrait->SetInfo(3, 2);
  portrait->BtnClick = [&] {
    portrait->SetInfoRid();
    ++clicks;
  };
  EXPECT_EQ(portrait->Icon->SpriteName(), "Player_Head_003");
  portrait->Btn->InvokeOnClickEvent();
  portrait->Btn->InvokeOnClickEvent();
  EXPECT_EQ(clicks, 1);
  EXPECT_THAT(portrait->RidText->Text(), StartsWith("Rid："));
}

TEST_F(ItemPanelsTest, ThePartsThatNoScreenUsesWork) {
  BagItemData stack;
  stack.stackNum = 2;
  stack.ConsumeOne();
  EXPECT_EQ(stack.getItemLabel(), "1/2");
  stack.ExecConsume();
  stack.ConsumeOne();
  stack.ExecConsume();
  EXPECT_EQ(stack.stackNum, 1) << "never the whole stack";

  Ref<FakeCube> cube = stage->Add<FakeCube>();
  cube->front = engine::AddChild(stage)->Add<DHCUISprite>();
  cube->front->SetSheet(AssetsManager::mainAtlas());
  cube->front->SetSpriteName("white");
  cube->SetSize(100);
  cube->SetRotationY(180);
  engine::Geometry face;
  cube->front->Fill(face);
  ASSERT_EQ(face.vertices.size(), 4u);
  EXPECT_LT(glm::distance(face.vertices[0], Vec3(-115, -110, 0)), 0.01f) << "the back face, mirrored";
  EXPECT_EQ(face.colors[0], Color(1, 1, 1, 1)) << "as bright as its picture";
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
