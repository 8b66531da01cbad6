#include "features/bag/PackagePanelController.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "features/bag/BagCells.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackageManagerView.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using Type = GlobalEnum::ResItemType;
using SubType = GlobalEnum::ResConsumableItemType;

constexpr int kShelfHeight = 60;

enum Tab { kAll, kGear, kServantShards, kWeaponShards, kSupplies, kEquipment, kEquipShards };

// What no tab lists is shown elsewhere, such as money on the bar above the screens.
bool Lists(int tab, const UIPkgItemData& item) {
  const bool isEquip = item.rawType == GlobalEnum::ResType::Equip;
  if (tab == kGear || tab == kEquipment) return isEquip;
  if (isEquip) return tab == kAll;
  const Type type = item.rawItemType;
  const SubType subType = item.rawConsumableItemType;
  switch (tab) {
    case kAll:
      return type >= Type::ServantShard && type <= Type::WeaponShard;
    case kServantShards:
      return type == Type::ServantShard;
    case kWeaponShards:
      return type == Type::WeaponShard;
    case kSupplies:
      if (type == Type::EquipShard) return subType == SubType::WeaponExp || subType == SubType::SPWeaponExp;
      if (type == Type::Display) return subType >= SubType::FashionChest && subType <= SubType::ChooseItemChest;
      return type == Type::Consumable;
    case kEquipShards:
      return type == Type::EquipShard && subType != SubType::WeaponExp;
  }
  return false;
}

void Choose(Ref<ButtonEx> tab) {
  if (Ref<engine::Toggle> toggle = tab ? tab->Owner()->Get<engine::Toggle>() : nullptr) toggle->SetValue(true);
}

}  // namespace

Ref<PackagePanelController> PackagePanelController::current;

void PackagePanelController::Awake() {
  UIPanelSingle::Awake();
  for (const Ref<SceneObject>& each : grids) {
    const Ref<engine::Grid> grid = each->Get<engine::Grid>();
    grid->sorting = engine::Grid::Custom;
    grid->compare = &PackagePanelController::Comparison;
  }
}

int PackagePanelController::Comparison(Ref<SceneObject> a, Ref<SceneObject> b) {
  return a->Get<PackageItemView>()->serialNum - b->Get<PackageItemView>()->serialNum;
}

void PackagePanelController::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  if (returnViewButton) btnList.push_back(returnViewButton);
  btnList.insert(btnList.end(), TabBtns.begin(), TabBtns.end());
}

void PackagePanelController::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  if (!current) Prepare();
  Show(left);
  Hide(infoView);
  OpenTab(kAll);
}

void PackagePanelController::Prepare() {
  current = this;
  const Ref<SceneObject> mark = AssetsManager::LoadResources("UI/Prefab/Package/Pitch_On", AssetsType::UIPrefab);
  if (mark) go_pitchon = engine::AddChild(Owner(), mark);
  Hide(go_pitchon);

  OnClick(returnViewButton, {this, &PackagePanelController::Return});
  int index = 0;
  for (const auto& buttons : {TabBtns, EquipBtns}) {
    for (const Ref<ButtonEx>& button : buttons) OnClick(button, {this, [this, tab = index++] { OpenTab(tab); }});
  }
  if (const Ref<ChangePanel> dialog = SellingPanel->Get<ChangePanel>())
    dialog->sell += {this, &PackagePanelController::Sell};
  View()->Model();  // binds the view, which adds all that is in the bag
}

void PackagePanelController::ClosePanel(Function) { UIPanelSingle::ClosePanel({}); }

void PackagePanelController::Return() {
  Hide(left);
  CloseInfoView();
  UIFrame::UISceneManager::getInstance().BackPreScene();
}

Ref<PackageManagerView> PackagePanelController::View() const { return Owner()->Get<PackageManagerView>(); }

// Tabs

void PackagePanelController::OpenTab(int index) {
  DeSelected();
  selectedID = 0;
  uiresprite->SetData(GetCurrentList(index));
  Show(m_NullStr, uiresprite->Data().empty());

  const int tabs = static_cast<int>(TabBtns.size());
  const int shelf = std::max(0, index - tabs);
  const int tab = index < tabs ? index : kGear;
  Choose(TabBtns.at(tab));
  if (tab == kGear) Choose(EquipBtns.at(shelf));
  Show(equipTab, tab == kGear);
  SetUI(tab);
  if (!uiresprite->Data().empty()) ChooseFirst();
}

// So that the page beside the list is not empty.
void PackagePanelController::ChooseFirst() {
  const auto first = std::static_pointer_cast<UIPkgItemData>(uiresprite->Data().front());
  infoView->SetItemView(*first->packageItem);
  selectedID = first->id;
  for (const Ref<UIPanelBase>& cell : uiresprite->GetChildren()) {
    if (cell->Data() == first) OnSelected(cell->Owner());
  }
}

std::vector<UIDataPtr> PackagePanelController::GetCurrentList(int index) const {
  std::vector<UIDataPtr> list;
  std::ranges::copy_if(allList_, std::back_inserter(list),
                       [index](const ItemPtr& item) { return Lists(index, *item); });
  return list;
}

void PackagePanelController::SetUI(int tab) {
  currentGrid = tab < std::ssize(grids) ? grids[tab] : nullptr;
  if (isAction) CloseInfoView();
  isAction = true;
  for (const Ref<SceneObject>& grid : grids) Show(grid, grid == currentGrid);
  if (const Ref<engine::UiRect> list = center ? center->Get<engine::UiRect>() : nullptr) {
    list->topAnchor.absolute = tab == kGear ? -kShelfHeight : 0;
    list->UpdateAnchors();
  }
  FreshGrid();
}

void PackagePanelController::FreshGrid() {
  if (scroll_bar) scroll_bar->SetValue(0);
  if (const Ref<engine::Grid> layout = currentGrid ? currentGrid->Get<engine::Grid>() : nullptr) {
    layout->Reposition();
    layout->RepositionNextUpdate();
  }
  uiresprite->ResetPosition();
}

// The list

void PackagePanelController::Add(const ItemPtr& data) {
  if (!itemOf_.emplace(data->id, data).second) return;
  allList_.push_back(data);
  uiresprite->Data().push_back(data);
  Hide(m_NullStr);
}

void PackagePanelController::Remove(const ItemPtr& data) {
  const auto remove = [&](auto& list) {
    const auto found = std::ranges::find(list, data->id, [](const auto& each) { return each->id; });
    if (found == list.end()) return UtilLog::Log("id没查到:id={}", data->id);
    list.erase(found);
  };
  remove(allList_);
  remove(uiresprite->Data());
  itemOf_.erase(data->id);
  Show(m_NullStr, uiresprite->Data().empty());
  if (data->id == selectedID) CloseInfoView();
}

void PackagePanelController::Change(const ItemPtr& data) {
  const auto found = itemOf_.find(data->id);
  if (found == itemOf_.end()) return;
  found->second->count = data->count;
  uiresprite->ItemDataChange(found->second);
  // The dialog for quantities follows by itself, and closes the page.
  if (data->id == selectedID && !IsShown(SellingPanel)) infoView->SetItemView(*data->packageItem);
}

// The chosen item

void PackagePanelController::OnSelected(Ref<SceneObject> cell) {
  if (!go_pitchon) return;
  go_pitchon->SetParent(cell, false);
  go_pitchon->SetLocalPosition({0, 0, 0});
  Scale(go_pitchon, 1);
  Show(go_pitchon);
  const Ref<UIResSpriteEx> drawn = cell->Get<UIResSpriteEx>();
  if (drawn && drawn->resData)
    SetSpriteName(go_pitchon->Get<engine::Sprite>(), drawn->resData->rawSelectedIconSpriteName);
}

void PackagePanelController::DeSelected() { Hide(go_pitchon); }

void PackagePanelController::Selling() {
  Show(SellingPanel);
  if (const Ref<ChangePanel> dialog = SellingPanel ? SellingPanel->Get<ChangePanel>() : nullptr) dialog->Init();
}

void PackagePanelController::Sell() {
  const Ref<ChangePanel> dialog = SellingPanel->Get<ChangePanel>();
  isAction = dialog->NowNumber == dialog->ItemNumber;
  SellArgument sale;
  sale.SetId(engine::Text::ToInt64(dialog->Item_id).value_or(0));
  sale.SetNum(dialog->NowNumber);
  sale.SetAddgold(int64_t{dialog->NowNumber} * dialog->sigleValue);
  sale.SetItemType(dialog->ItemType);
  UtilLog::Log("id {}", sale.id());
  UtilLog::Log("num {}", sale.num());
  UtilLog::Log("addgold {}", sale.addgold());
  UtilLog::Log("ItemType {}", sale.ItemType());
  View()->ExecuteSellItem(sale);
}

void PackagePanelController::ReFresh() {
  Hide(SellingPanel);
  CloseInfoView();
}

void PackagePanelController::CloseInfoView() {
  Hide(infoView);
  DeSelected();
  selectedID = 0;
}

void PackagePanelController::Describe(engine::TypeInfo<PackagePanelController>& type) {
  FIELDS(uiresprite, infoView, SellingPanel, TabBtns, EquipBtns, equipTab, m_NullStr);
  OPTIONALS(scroll, scroll_bar, returnViewButton, left, top_item, center, bottom, grids);
}

}  // namespace Tolvane::Mirel::View::Panel
