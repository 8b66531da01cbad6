#include "features/bag/ItemInfoView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/Package.h"
#include "tour/Tour.h"
#include "ui/items/Article.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LootPanels.h"
#include "ui/items/LotteryLoot.h"
#include "ui/items/PlayerIcons.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

constexpr auto kPrefab = AssetsManager::AssetsType::UIPrefab;

void OpenLoot(Player&) {
  std::vector<UIDataPtr> loots = {std::make_shared<LotteryLootData>(1003, true, 2301, true, false)};
  for (const LotteryLootData& loot : std::vector<LotteryLootData>{{1002, ResType::Servant, 1},
                                                                  {2001, ResType::Weapon, 1},
                                                                  {2202, ResType::WeaponAwake, 1},
                                                                  {7005, 2},
                                                                  {3021, 30},
                                                                  {3003, 5},
                                                                  {3071, 8},
                                                                  {3073, 1},
                                                                  {ResType::Gold, 12000},
                                                                  {ResType::Diamond, 60},
                                                                  {ResType::Stamina, 20},
                                                                  {70000002, ResType::Fashion, 1},
                                                                  {3, ResType::Avatar, 1},
                                                                  {1, ResType::CharacterGesture, 1},
                                                                  {1001, ResType::ServantStandPaint, 2, 1, false},
                                                                  {2, ResType::Title, 1}})
    loots.push_back(std::make_shared<LotteryLootData>(loot));
  UITool::GetPanel<LootPanel>("UI/Prefab/Common/LootPanel", kPrefab)->OpenPanel(loots, {});
}

// The finger stays down, so that the tip is in the picture.
void HoldACell(Player& player) {
  Ref<SceneObject> stage = AddStage();
  AddCell<LotteryLoot>(stage, LotteryLootData(3002, 5));
  Ref<LotteryLoot> burning = AddCell<LotteryLoot>(stage, LotteryLootData(1001, true, 2001, true, false));
  burning->Owner()->SetLocalPosition({-200, 0, 0});
  burning->TrySetFireState();
  Ref<LotteryLoot> resolved = AddCell<LotteryLoot>(stage, LotteryLootData(1002, false, 2201, false, false));
  resolved->Owner()->SetLocalPosition({200, 0, 0});
  resolved->TrySetResolveState();
  player.Wait(0.2f);
  player.FingerDown({667, 375});
  player.Wait(0.5f);
}

// Each adds what it knows of its kind to the tip.
Step HoldCellOf(LotteryLootData (*loot)()) {
  return [loot](Player& player) {
    AddCell<LotteryLoot>(AddStage(), loot());
    player.Wait(0.2f);
    player.FingerDown({667, 375});
    player.Wait(0.5f);
  };
}

LotteryLootData Weapon() { return {2001, ResType::Weapon, 1}; }
LotteryLootData WeaponWithServant() { return {1002, true, 2201, true, false}; }
LotteryLootData MonthCard() { return {1, ResType::MonthCard, 1}; }
LotteryLootData VipExperience() { return {0, ResType::VipExp, 60}; }
LotteryLootData Outfit() { return {70000002, ResType::Fashion, 1}; }
LotteryLootData Favour() { return {1001, ResType::ServantFavor, 500, 1, false}; }

void OpenSale(Player&) {
  for (int64_t card : {3081, 3083, 3085}) CurrentUser().GetPackage().ChangeItemCount(card, 2);
  SellConfirmPanel::GetInstance()->OpenPanel(nullptr);
}

void ShowItemPanels(Player&) {
  Ref<SceneObject> stage = AddStage();
  auto panelAt = [&](float x) { return AddPart(stage, "UI/Prefab/Common/ItemInfoView", {x, 0})->Get<ItemInfoView>(); };
  panelAt(-420)->SetItemView(*BagEntry(3003, "Hot Tea", 4));
  panelAt(0)->SetItemView(*BagEntry(7005, "Night Watch Cloak", 2, 60, true));
  AddPart(stage, "UI/Prefab/Common/Article/Article", {400, 120})
      ->Get<Article>()
      ->SetData(std::make_shared<ArticleData>(3071, 4));
  Ref<UserIconPrefab> portrait = AddPart(stage, "ui/kit/portrait", {400, -100})->Get<UserIconPrefab>();
  portrait->SetInfoRid();
}

void OpenDrops(Player&) {
  std::vector<DrawResultData> drops = {{.LootType = 3, .LootID = 3002, .Num = 2},
                                       {.LootType = 3, .LootID = 3071, .Num = 5},
                                       {.LootType = 2, .LootID = 7002, .Num = 1},
                                       {.LootType = 13, .Num = 1000},
                                       {.LootType = 99, .Num = 60}};
  drops.resize(15, drops.front());  // as many as a chest may hold
  UITool::GetPanel<FallPanelControl>("UI/Prefab/Shop/FallPanel", kPrefab)->ShowShopFallItem(drops);
}

void OpenHelp(Player&) { HelpPanelControl::GetInstance()->OpenPanel("ShopHelp"); }

constexpr const char* kOlder = "an older cell, which no template carries";

// Opened directly, so that every kind of reward is seen.
const Tour kItems(
    {
        {"Loot",
         From::Lobby,
         {OpenLoot, Wait(0.5f)},
         {"LootPanel", "LotteryLoot", "WeaponAndServantIcon"},
         {Tap("box/close")}},
        {"ResourceTip", From::Lobby, {HoldACell}, {"ResTips"}, {}},
        {"WeaponTip", From::Lobby, {HoldCellOf(&Weapon)}, {"WeaponTips"}, {}},
        {"WeaponAndServantTip", From::Lobby, {HoldCellOf(&WeaponWithServant)}, {"WeaponAndSvTips"}, {}},
        {"OutfitTip", From::Lobby, {HoldCellOf(&Outfit)}, {"FashionTips"}, {}},
        {"MonthCardTip", From::Lobby, {HoldCellOf(&MonthCard)}, {"MonthCardTips"}, {}},
        {"VipExperienceTip", From::Lobby, {HoldCellOf(&VipExperience)}, {"VipExpTips"}, {}},
        {"FavourTip", From::Lobby, {HoldCellOf(&Favour)}, {"ServantFavorTips"}, {}},
        {"SellValuables", From::Lobby, {OpenSale, Wait(0.5f)}, {"SellConfirmPanel"}},
        {"ItemPanels", From::Lobby, {ShowItemPanels, Wait(0.5f)}, {"ItemInfoView", "Article"}, {}},
        {"Drops", From::Lobby, {OpenDrops, Wait(0.5f)}, {"FallPanelControl"}, {Tap("box/close")}},
        {"Help", From::Lobby, {OpenHelp, Wait(0.5f)}, {"HelpPanelControl"}},
    },
    {
        {"ArticlesBase", kOlder},
        {"ArticlesDetailPanelBase", kOlder},
        {"AttributeItem", kOlder},
        {"AwakenLootItem", kOlder},
        {"CommonEquipment", kOlder},
    });

}  // namespace
}  // namespace Tolvane::Touring
