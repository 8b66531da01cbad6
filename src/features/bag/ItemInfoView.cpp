#include "features/bag/ItemInfoView.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvSourceTips.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/PackageItem.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/UIChest.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

constexpr int kEquipProperties = 5;
constexpr int64_t kEquipmentText = 14700000501;
constexpr const char* kFixedTypeLines[] = {"-魔导器-", "-原质裂片-", "-消耗品-", "-刻印碎片"};

// Text ids by an item's sub-type and by its type, both from 1. Those with 0 take the text of items in general.
constexpr int64_t kSubTypeTexts[] = {10319, 10319, 10319, 10319, 10320, 10318, 10306, 0, 10319, 10319, 0, 10319};
constexpr int64_t kTypeTexts[] = {10314, 10315, 10319, 10316, 10306, 10317, 0, 0, 10318};

int64_t TextIdAt(std::span<const int64_t> ids, int number) {
  return number >= 1 && number <= std::ssize(ids) ? ids[number - 1] : 0;
}

const std::string& Name(int64_t id) { return GameTables().GetName(id); }

// Prepares the bag's quantity dialog, in which one item gives `unitValue` of the resource.
Ref<ChangePanel> PrepareDialog(const PackageItemViewModel& info, int unitValue, ResType resource) {
  Ref<PackagePanelController> bag = PackagePanelController::current;
  Ref<ChangePanel> dialog = bag && bag->SellingPanel ? bag->SellingPanel->Get<ChangePanel>() : nullptr;
  if (dialog) dialog->InitInfo(unitValue, info.Num, info.ID, resource);
  return dialog;
}

}  // namespace

void ItemInfoView::Awake() {
  sellBtn->onClick.Add({this, &ItemInfoView::OnSellOrUse});
  useBtn->onClick.Add({this, &ItemInfoView::OnSellOrUse});
  openBtn->onClick.Add({this, &ItemInfoView::OnOpen});
  goBtn->onClick.Add({this, &ItemInfoView::OnGo});
}

void ItemInfoView::SetItemView(const PackageItemViewModel& info) {
  const PackageItemDetail& detail = info.Detail.Get();
  itemId = info.ID.Get();
  Show(Owner());
  for (const Ref<ButtonEx>& button : {sellBtn, useBtn, openBtn, goBtn}) Hide(button);
  if (detail.Cost() >= 1)
    OfferSale(info);
  else if (const TypeCsvItem* item = GameTables().GetItem(itemId))
    OfferUse(info, *item);

  ShowPrice(detail.Cost());
  SetText(itemName, GetColor(info));
  SetText(itemNumber, Grouped(info.Num.Get()));
  Show(equipPoint, detail.IsEquip());
  Show(equip_descText, detail.IsEquip());
  Show(itemPoint, !detail.IsEquip());
  Show(item_descText, !detail.IsEquip());
  if (detail.IsEquip())
    DescribeEquip();
  else
    DescribeItem();
  ShowIcon(detail.IsEquip());
}

void ItemInfoView::OfferSale(const PackageItemViewModel& info) {
  Show(sellBtn);
  const PackageItemDetail& detail = info.Detail.Get();
  if (Ref<ChangePanel> dialog = PrepareDialog(info, detail.Cost(), ResType::Gold)) dialog->ItemType = detail.IsEquip();
}

void ItemInfoView::OfferUse(const PackageItemViewModel& info, const TypeCsvItem& item) {
  if (item.item_sub_type != 0) itemSubType = item.item_sub_type;
  switch (item.item_sub_type) {
    case GlobalConstant::ITEM_SUB_TYPE_STAMINA:
      PrepareDialog(info, item.stamina, ResType::Stamina);
      return Show(useBtn);
    case GlobalConstant::ITEM_SUB_TYPE_SP_STAMINA:
      PrepareDialog(info, item.act_stamina, ResType::ActivityStamina);
      return Show(useBtn);
    case GlobalConstant::ITEM_SUB_TYPE_SV_FASHION_CHEST:
    case GlobalConstant::ITEM_SUB_TYPE_ITEM_CHEST:
    case GlobalConstant::ITEM_SUB_TYPE_CHOOSE_ITEM_CHEST:
      return Show(openBtn);
    case GlobalConstant::ITEM_SUB_TYPE_TICKET:
      return Show(goBtn);
  }
}

void ItemInfoView::ShowPrice(int cost) {
  const std::string text =
      cost >= 1 ? Grouped(cost) : GameTables().GetNameStatic(GlobalErrorCode::PACKAGE_CAN_NOT_SELL_LABEL);
  SetText(sellGold, text);
  Show(goldIcon, cost >= 1);
}

void ItemInfoView::DescribeEquip() {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(itemId);
  const auto* client = equip ? GameTables().GetServantEquipClient(equip->client_id) : nullptr;
  SetText(itemType, Name(kEquipmentText));
  SetText(equip_descText, client ? Name(client->description) : "");
  SetEquipProperty(itemId);
}

void ItemInfoView::DescribeItem() {
  const TypeCsvItem* item = GameTables().GetItem(itemId);
  const auto* client = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
  SetText(itemType, GetResouceTips(itemId));
  SetText(descItemText, client ? Name(client->item_func_desc) : "");
  const bool hasOwnText = client && client->item_desc != client->item_func_desc;
  SetText(item_descText, hasOwnText ? Name(client->item_desc) : "");
}

// The record reports a missing row for the whole panel.
void ItemInfoView::ShowIcon(bool isEquip) {
  Ref<UIResSpriteEx> cell = UIspriteObj->GetInChildren<UIResSpriteEx>(true);
  if (!cell) return;
  const auto data = std::make_shared<UIRawResData>(itemId, isEquip ? ResType::Equip : ResType::Item);
  cell->SetData(data);
  Hide(cell->numLabel);
  Hide(cell->iconFrameSprite);
  Hide(cell->superScriptSprite);
  Hide(cell->botBlock);  // its button: here the cell is a picture
  const int quality = std::max(1, static_cast<int>(data->rawQuality));
  SetSpriteName(ground, fmt::format("goods_{}", quality));
  SetSpriteName(rim, fmt::format("rim_{}", quality));
}

void ItemInfoView::SetEquipProperty(int64_t id) {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id);
  for (int i = 0; i < equipPoint->ChildCount(); ++i) {
    Ref<SceneObject> row = equipPoint->Child(i);
    const int type = equip && i < kEquipProperties ? equip->attribute_type(i + 1) : 0;
    Show(row, type != 0);
    if (type == 0) continue;
    const std::string icon = UITool::GetAttributeIcon(type, "Attribute_Icon_", "_01");
    SetSpriteName(row->Get<engine::Sprite>(), icon.empty() ? "Attribute_Icon_Voice_01" : icon);
    SetText(ChildAt<engine::Label>(row, 0), UITool::GetAttributeIext(type) + StaticText("："));
    SetText(ChildAt<engine::Label>(row, 1), std::to_string(equip->attribute_value(i + 1)));
  }
}

void ItemInfoView::SetItemType(int type) {
  if (type >= 1 && type <= std::ssize(kFixedTypeLines)) SetText(itemType, kFixedTypeLines[type - 1]);
}

std::string ItemInfoView::GetColor(const PackageItemViewModel& info) {
  const PackageItemDetail& detail = info.Detail.Get();
  constexpr int kQualities = 5;
  if (detail.BackGround() < 1 || detail.BackGround() > kQualities) return "";
  return Tinted(detail.ItemName(), QualityTint(detail.BackGround()));
}

std::string ItemInfoView::GetResouceTips(int64_t itemId) {
  const TypeCsvItem* item = GameTables().GetItem(itemId);
  if (!item) return "";
  const int64_t text =
      item->item_sub_type != 0 ? TextIdAt(kSubTypeTexts, item->item_sub_type) : TextIdAt(kTypeTexts, item->item_type);
  if (text != 0) return Name(text);
  const TypeCsvSourceTips* general = NeededRow(&ManagerCsv::GetSourceTips, static_cast<int64_t>(ResType::Item));
  return general ? Name(general->kind) : "";
}

void ItemInfoView::OnSellOrUse() {
  if (PackagePanelController::current) PackagePanelController::current->Selling();
}

void ItemInfoView::OnOpen() {
  if (const Ref<UIChest> chest = UIChest::GetInstance()) chest->Open(itemSubType, itemId);
}

void ItemInfoView::OnGo() {
  if (const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, itemId))
    UIFrame::UISceneManager::getInstance().PackageGoto(static_cast<int>(item->goto_page));
}

void ItemInfoView::Describe(engine::TypeInfo<ItemInfoView>& type) {
  FIELDS(itemName, itemNumber, itemType, sellGold, goldIcon, UIspriteObj, sellBtn, useBtn, openBtn, goBtn, itemPoint,
         item_descText, descItemText, equipPoint, equip_descText);
  OPTIONALS(ground, rim);
}

}  // namespace Tolvane::Mirel::View::Panel
