#include "features/bag/chests/RecoveryPanelController.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvSourceTips.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/bag/BagCells.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/ItemInfoView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/shop/RecycleShop.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane {

using namespace Mirel::View::Panel;
using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

void RecycleView::Bind(PackageManagerViewModel& vm) {
  const auto fresh = [](bool isNew) {
    return [isNew] {
      if (RecoveryPanelController::current) RecoveryPanelController::current->FreshItems(isNew);
    };
  };
  Executed(vm.FinishGetRecycleShop, fresh(true));
  Executed(vm.FinishSellRecycleItems, fresh(false));
  Executed(vm.FinishSellAllRecycle, fresh(false));
}

void RecoveryPanelController::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  if (!current) Prepare();
  Hide(infoPanel);
  Hide(grid);
  Hide(emptyNote);
  GetShopData();
}

void RecoveryPanelController::Prepare() {
  using Self = RecoveryPanelController;
  current = this;
  OnClick(sellBtn, {this, &Self::OpenSellPanel});
  OnClick(sellAllBtn, {this, &Self::SellAll});
  OnClick(goShopBtn, {this, &Self::GoToShop});
  item_ = AssetsManager::LoadResources("UI/Prefab/Common/UIRecoverySpriteExObj", AssetsType::UIPrefab);
  changePanel->sell += {this, &Self::Sell};
}

void RecoveryPanelController::GoToShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::Star1ID));
}

void RecoveryPanelController::GetShopData() {
  if (!IsBusy()) view->ExecuteGetRecycleShop();
}

// The list

void RecoveryPanelController::FreshItems(bool _fresh) {
  const auto& items = CurrentUser().GetRecycleShop().RecycleItems;
  const int64_t before = _fresh ? 0 : itemId;
  Show(grid);
  Show(emptyNote, items.empty());
  CreatePrefab(grid, static_cast<int>(items.size()), grid->ChildCount(), item_);
  Ref<UIRecoveryItemSpriteEx> chosen;
  for (int i = 0; i < std::ssize(items); ++i) {
    const Ref<UIRecoveryItemSpriteEx> cell = grid->Child(i)->GetOrAdd<UIRecoveryItemSpriteEx>();
    cell->SetData(std::make_shared<UIRecoveryItemData>(items[i].ItemID, items[i].Num, items[i].Price));
    if (i == 0 || items[i].ItemID == before) chosen = cell;
  }
  grid->Get<engine::Grid>()->Reposition();
  if (_fresh) scroll->ResetPosition();
  scroll->RestrictWithinBounds(true);  // what was sold has left the list shorter
  Hide(infoPanel);
  if (chosen) chosen->ClickAction();
  Hide(changePanel);
}

void RecoveryPanelController::ShowItemInfo(std::shared_ptr<UIRecoveryItemData> data) {
  selectData = std::move(data);
  itemId = selectData->rawID;
  Show(infoPanel);
  const TypeCsvItem* row = NeededRow(&ManagerCsv::GetItem, itemId);
  const TypeCsvItemClient* client = row ? GameTables().GetItemClient(row->item_client_id) : nullptr;
  const auto text = [&](int64_t TypeCsvItemClient::* id) { return client ? GameTables().GetName(client->*id) : ""; };
  SetText(itemName, text(&TypeCsvItemClient::item_name));
  SetText(descItemText, text(&TypeCsvItemClient::item_func_desc));
  const bool hasOwnText = client && client->item_desc != client->item_func_desc;
  SetText(item_descText, hasOwnText ? text(&TypeCsvItemClient::item_desc) : "");
  SetText(itemNumber, Grouped(selectData->count));
  SetText(itemType, GetResouceTips(itemId));
  SetText(sellGold, Grouped(selectData->price));
  if (const auto* tips = NeededRow(&ManagerCsv::GetSourceTips, static_cast<int64_t>(ResType::RecycleCurrency)))
    SetSpriteName(goldIcon, tips->resource_icon_s);

  if (const Ref<UIResSpriteEx> cell = UIspriteObj->GetInChildren<UIResSpriteEx>(true)) {
    cell->SetData(std::make_shared<UIRawResData>(itemId, ResType::Item));
    Hide(cell->numLabel);
    Hide(cell->iconFrameSprite);
    Hide(cell->superScriptSprite);
  }
  const int quality = std::clamp(static_cast<int>(selectData->rawQuality), 1, 5);
  SetSpriteName(ground, fmt::format("goods_{}", quality));
  SetSpriteName(rim, fmt::format("rim_{}", quality));
  changePanel->InitInfo(selectData->price, selectData->count, itemId, ResType::RecycleCurrency);
  changePanel->ItemType = 0;
}

std::string RecoveryPanelController::GetResouceTips(int64_t itemID) { return ItemInfoView::GetResouceTips(itemID); }

// Selling

void RecoveryPanelController::OpenSellPanel() {
  Show(changePanel);
  changePanel->Init();
}

void RecoveryPanelController::Sell() {
  if (IsBusy()) return;
  view->ExecuteSellRecycleItems(fmt::format("{},{}", itemId, changePanel->NowNumber));
}

void RecoveryPanelController::SellAll() {
  if (IsBusy()) return;
  if (CurrentUser().GetRecycleShop().RecycleItems.empty()) return Warn(GlobalErrorCode::RECYCLE_NO_ITEM);
  Ask(StaticText("RecoveryShopSell2"), StaticText("RecoveryShopSell3"), {this, &RecoveryPanelController::SellAllEvent});
}

void RecoveryPanelController::SellAllEvent() {
  if (!IsBusy()) view->ExecuteSellAllRecycle();
}

void RecoveryPanelController::Describe(engine::TypeInfo<RecoveryPanelController>& type) {
  FIELDS(view, sellAllBtn, goShopBtn, sellBtn, scroll, grid, emptyNote, changePanel, infoPanel, itemName, itemNumber,
         sellGold, itemType, item_descText, descItemText, goldIcon, UIspriteObj);
  OPTIONALS(ground, rim);
}

}  // namespace Tolvane
