#include "ui/items/LootPanels.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"
#include "model/bag/Package.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/QueuedRewards.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using engine::Sprite;
using ResType = GlobalEnum::ResType;

constexpr int kGoldCards = GlobalConstant::ITEM_SUB_TYPE_GOLD;
constexpr float kCardSpacings[] = {0, 240, 200, 180, 160};  // for one to five cards

// The children of a drop panel's cell
enum FallPart { kBackground, kFrame, kRank, kIcon, kCount, kCurrency };

Ref<Sprite> SpriteOf(Ref<SceneObject> cell, FallPart part) { return ChildAt<Sprite>(cell, part); }

void DrawFallCell(Ref<SceneObject> cell, bool isCurrency, int64_t count) {
  SetSpriteName(SpriteOf(cell, kBackground), "Common_Qulity_Whole_Bottom");
  SetSpriteName(SpriteOf(cell, kFrame), UIUtil::WHOLE);
  Show(SpriteOf(cell, kRank), !isCurrency);
  Show(SpriteOf(cell, kIcon), !isCurrency);
  Show(SpriteOf(cell, kCurrency), isCurrency);
  SetText(ChildAt<engine::Label>(cell, kCount), CountText(count));
}

void DrawFallEquip(Ref<SceneObject> cell, int64_t id, int count) {
  const TypeCsvServantEquip* equip = NeededRow(&ManagerCsv::GetServantEquip, id);
  const auto* client = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
  if (!client) return;
  DrawFallCell(cell, false, count);
  SetSpriteName(SpriteOf(cell, kRank), UIUtil::GetEquipSprite(client->quality));
  FitIcon(SpriteOf(cell, kIcon), client->icon);
}

void DrawFallItem(Ref<SceneObject> cell, int64_t id, int count) {
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, id);
  const auto* client = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!client) return;
  DrawFallCell(cell, false, count);
  FallPanelControl::SetItemType(item->item_type, item->item_quality, SpriteOf(cell, kFrame), SpriteOf(cell, kRank));
  FitIcon(SpriteOf(cell, kIcon), client->item_icon);
}

}  // namespace

void LootPanel::Start() {
  UIPanelSingle::Start();
  if (closeButton) closeButton->onClick.Add({this, &LootPanel::CloseNow});
}

void LootPanel::OpenPanel(const std::vector<UIDataPtr>& dataList, CloseEvent onCloseEvent) {
  UIPanelSingle::OpenPanel(nullptr);
  if (lootContainer) lootContainer->Create(dataList, 1);
  OnCloseEvent = std::move(onCloseEvent);
}

void LootPanel::ClosePanel(Function) {
  OnCloseEvent(this);
  UIPanelSingle::ClosePanel({});
}

void LootPanel::Describe(engine::TypeInfo<LootPanel>& type) { FIELDS(closeButton, lootContainer); }

Ref<SellConfirmPanel> SellConfirmPanel::current_;

Ref<SellConfirmPanel> SellConfirmPanel::GetInstance() {
  if (current_) return current_;
  if (SharedPopup(current_, "UI/Prefab/Common/SellConfirmPanel", AssetsType::Temp_NewShopPanel)) current_->AddEvent();
  return current_;
}

void SellConfirmPanel::AddEvent() {
  cannelBtn->onClick.Add({this, &SellConfirmPanel::Dismiss});
  confirmBtn->onClick.Add({this, &SellConfirmPanel::Sell});
}

void SellConfirmPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  SetItems();
  SetText(titleText, GameTables().GetNameStatic("SellGoldCardTitle"));
  SetText(bodyText, GameTables().GetNameStatic("SellGoldCardNote"));
}

// The total covers every card that will be sold, also those for which there is no cell.
void SellConfirmPanel::SetItems() {
  const auto cards = CurrentUser().GetPackage().GetItemsBySubType(kGoldCards);
  int64_t gold = 0;
  for (const auto& card : cards) {
    if (const TypeCsvItem* row = NeededRow(&ManagerCsv::GetItem, card->ID()))
      gold = GMath::Sum(gold, int64_t{row->sell_price} * card->Num());
  }
  SetText(goldValue, CountText(gold));

  const int shown = std::min(static_cast<int>(cards.size()), items->ChildCount());
  for (int i = 0; i < items->ChildCount(); ++i) {
    Show(items->Child(i), i < shown);
    Ref<UIPanelBase> cell = i < shown ? ChildAt<UIPanelBase>(items, i) : nullptr;
    if (!cell) continue;
    cell->myAssetType = AssetsType::Temp_NewShopPanel;
    cell->Bind(std::make_shared<LotteryLootData>(cards[i]->ID(), ResType::Item, 0, cards[i]->Num(), false));
    if (shown <= std::ssize(kCardSpacings))
      Place(cell, {kCardSpacings[shown - 1] * static_cast<float>(2 * i + 1 - shown) / 2, 0});
  }
}

void SellConfirmPanel::Sell() {
  if (IsBusy()) return;
  CurrentUser().GetPackage().SellAllItemByType(kGoldCards);
  Dismiss();
}

void SellConfirmPanel::Dismiss() { engine::Destroy(Owner()); }

void SellConfirmPanel::Describe(engine::TypeInfo<SellConfirmPanel>& type) {
  FIELDS(cannelBtn, confirmBtn, items, goldValue, titleText, bodyText);
}

Ref<FallPanelControl> FallPanelControl::current;

void FallPanelControl::Init() {
  current = this;
  if (item) return;
  item = AssetsManager::LoadResources("UI/Prefab/Shop/fallItem", AssetsType::UIPrefab);
  close->onClick.Add({this, &FallPanelControl::Close});
}

void FallPanelControl::ShowShopFallItem(const std::vector<DrawResultData>& datas) {
  Init();
  Show(Owner());
  TakeBackKey();
  Hide(specialIcon);
  if (!item) return;
  for (const DrawResultData& data : datas) SetInfo(engine::AddChild(grid, item), data);
  if (Ref<engine::Grid> layout = grid->Get<engine::Grid>()) layout->Reposition();
  if (Ref<engine::ScrollView> view = grid->GetInParents<engine::ScrollView>()) view->ResetPosition();
}

void FallPanelControl::ShowQuastFallItem(int64_t, int bLV, int aLV, int bVIT, int aVIT) {
  isUp_ = true;
  beforeLv_ = bLV;
  afterLv_ = aLV;
  beforeStamina_ = bVIT;
  afterStamina_ = aVIT;
}

void FallPanelControl::Close() {
  LeaveBackKey();
  UITool::DestroyChildren(grid);
  Hide(Owner());
  if (std::exchange(isUp_, false)) QueuedRewards::showLevelUp(beforeLv_, afterLv_, beforeStamina_, afterStamina_);
}

void FallPanelControl::SetInfo(Ref<SceneObject> cell, const DrawResultData& data) {
  SetChest(cell, data.LootType, data.LootID, data.Num != 0 ? data.Num : data.Value, data.Num);
}

void FallPanelControl::SetChest(Ref<SceneObject> cell, int type, int64_t id, int64_t value, int num) {
  switch (const auto kind = static_cast<ResType>(type)) {
    case ResType::Equip:
      return DrawFallEquip(cell, id, num);
    case ResType::Item:
      return DrawFallItem(cell, id, num);
    case ResType::Gold:
    case ResType::RealDiamond:
    case ResType::Diamond:
      DrawFallCell(cell, true, value);
      return SetSpriteName(SpriteOf(cell, kCurrency), kind == ResType::Gold ? UIUtil::GOLD_BIG : UIUtil::DIAMOND_BIG);
    default:
      return UtilLog::LogError("类型不对{}", type);
  }
}

void FallPanelControl::SetItemType(int ItemType, int rank, Ref<Sprite> iconFrame, Ref<Sprite> iconRank) {
  using Type = GlobalEnum::ResItemType;
  const auto type = static_cast<Type>(ItemType);
  if (type < Type::ServantShard || type > Type::Consumable) return;
  SetSpriteName(iconFrame, type == Type::EquipShard ? UIUtil::SHARD : UIUtil::WHOLE);
  SetSpriteName(iconRank, UIUtil::GetSprite(rank, ItemType));
}

void FallPanelControl::Describe(engine::TypeInfo<FallPanelControl>& type) {
  using Self = FallPanelControl;
  FIELDS(grid, close);
  OPTIONALS(specialIcon);
  METHODS(Init, ShowPayLoot, ShowShopFallItem, Close);
  type.Method<void, Self, int64_t, int, int, int, int>("ShowQuastFallItem", &Self::ShowQuastFallItem);
}

}  // namespace Tolvane::Mirel::View::Panel
