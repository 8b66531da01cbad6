#include "features/bag/BagCells.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackageItem.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/RecoveryPanelController.h"
#include "model/GameState.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

bool IsSelectedInBag(const UIDataPtr& data) {
  return data && PackagePanelController::current && PackagePanelController::current->selectedID == data->id;
}

}  // namespace

UIPkgItemData::UIPkgItemData(std::shared_ptr<PackageItemViewModel> item)
    : UIRawResData(item->ID.Get()), packageItem(item), count(static_cast<int>(item->Num.Get())) {}

void UIPkgItemSpriteEx::InitConfig() {
  isAllowDragScrillView = true;
  hasClickAction = true;
  SetNumLabelStyle(NumTextStyle::SimpleCount, NumPosStyle::InternalBottomRight);
}

// Lessons find the cell of an item by this key.
void UIPkgItemSpriteEx::ConfigBtnEx() {
  UIResSpriteEx::ConfigBtnEx();
  mainItemBtnEx->btnType = UIBtnType::bag_item;
  mainItemBtnEx->btnTypeKey = std::to_string(resData->rawID);
  mainItemBtnEx->OnInit();  // a pooled cell registers again with each record
}

void UIPkgItemSpriteEx::UpdatePanel() {
  UIResSpriteEx::UpdatePanel();
  itemData = RequiredData<UIPkgItemData>();
  if (!itemData) return;
  SetNumLabelTxt(itemData->count);
  if (!itemData->isShard) ScreenTools::Hide(superScriptSprite);  // the frame tells the quality
  Owner()->SetName(std::to_string(itemData->sortID));
}

void UIPkgItemSpriteEx::Bind(UIDataPtr data) {
  UIResSpriteEx::Bind(data);
  if (IsSelectedInBag(data)) PackagePanelController::current->OnSelected(Owner());
}

void UIPkgItemSpriteEx::Unbind(UIDataPtr data) {
  if (IsSelectedInBag(data)) PackagePanelController::current->DeSelected();
}

void UIPkgItemSpriteEx::OnClickAction() {
  Ref<PackagePanelController> bag = PackagePanelController::current;
  if (!bag || !itemData) return;
  if (bag->infoView) bag->infoView->SetItemView(*itemData->packageItem);
  bag->selectedID = itemData->id;
  bag->OnSelected(Owner());
}

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

UIRecoveryItemData::UIRecoveryItemData(int64_t resID, int count, int price) : count(count), price(price) {
  Init(resID, ResType::Undefine);
}

void UIRecoveryItemSpriteEx::InitConfig() {
  isAllowDragScrillView = true;
  isAllowSelected = true;
  hasClickAction = true;
  SetNumLabelStyle(NumTextStyle::SimpleCount, NumPosStyle::InternalBottomRight);
}

void UIRecoveryItemSpriteEx::BindChildrenNode() {
  UIResSpriteEx::BindChildrenNode();
  RestrictSprite = ScreenTools::ChildAt<engine::Sprite>(topBlock, 1);
}

void UIRecoveryItemSpriteEx::UpdatePanel() {
  UIResSpriteEx::UpdatePanel();
  itemData = RequiredData<UIRecoveryItemData>();
  if (!itemData) return;
  SetNumLabelTxt(itemData->count);
  const TypeCsvItem* item = GameTables().GetItem(itemData->rawID);
  ScreenTools::Show(RestrictSprite, item && item->item_limit == 1);
  ScreenTools::Show(selectedSprite, ListChoice::Is(*this));
}

void UIRecoveryItemSpriteEx::ClickAction() {
  OnSelected();
  if (itemData && RecoveryPanelController::current) RecoveryPanelController::current->ShowItemInfo(itemData);
}

}  // namespace Tolvane
