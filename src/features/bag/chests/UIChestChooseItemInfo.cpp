#include "features/bag/chests/UIChestChooseItemInfo.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackageItem.h"
#include "features/bag/chests/UIChest.h"
#include "model/GameState.h"
#include "rules/ItemContents.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/UIResSpriteEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void UIChestChooseItemInfo::Awake() {
  using Self = UIChestChooseItemInfo;
  const auto choose = [this](auto number) { return Function(this, [this, number] { Choose(number()); }); };
  OnClick(addBtn, choose([this] { return chestNum + 1; }));
  OnClick(reduceBtn, choose([this] { return chestNum - 1; }));
  OnClick(maxBtn, choose([this] { return most_; }));
  OnClick(minBtn, choose([] { return 1; }));
  OnClick(confirmBtn, {this, &Self::Confirm});
  OnClick(cannelBtn, [] {
    if (UIChest::instance) UIChest::instance->ShowChoice();
  });
}

int UIChestChooseItemInfo::Held() {
  return UIChest::instance ? Data::Entity::UserInfoHelper::GetItemNum(UIChest::instance->dataID) : 0;
}

void UIChestChooseItemInfo::SetInfo(int64_t id) {
  const PackageItemDetail detail(id);
  name_ = GetColor(id);
  perChest_ = UIChest::instance ? UIChest::instance->CountOf(id) : 0;
  const TypeCsvItem* chest = UIChest::instance ? GameTables().GetItem(UIChest::instance->dataID) : nullptr;
  most_ = chest ? std::max(1, std::min(Held(), TimesThatFit(ContentsOf(*chest, id)))) : 1;
  SetText(itemType, GetResouceTips(id));
  SetText(itemNumber, Grouped(Held()));
  const bool canBeSold = detail.Cost() >= 1;
  SetText(sellGold, canBeSold ? Grouped(detail.Cost()) : StaticText(GlobalErrorCode::PACKAGE_CAN_NOT_SELL_LABEL));
  Show(goldIcon, canBeSold);
  const TypeCsvItem* item = GameTables().GetItem(id);
  const TypeCsvItemClient* client = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
  SetText(descItemText, client ? GameTables().GetName(client->item_func_desc) : "");
  descItemText->Owner()->GetInParents<engine::ScrollView>()->ResetPosition();

  if (const Ref<UIResSpriteEx> cell = UIspriteObj->GetInChildren<UIResSpriteEx>(true)) {
    cell->SetData(std::make_shared<UIRawResData>(id, GlobalEnum::ResType::Item));
    Hide(cell->numLabel);
    Hide(cell->iconFrameSprite);
    Hide(cell->superScriptSprite);
  }
  const int quality = std::clamp(detail.BackGround(), 1, 5);
  SetSpriteName(ground, fmt::format("goods_{}", quality));
  SetSpriteName(rim, fmt::format("rim_{}", quality));
  Choose(1);
}

std::string UIChestChooseItemInfo::GetColor(int64_t id) {
  const PackageItemDetail detail(id);
  const bool hasQuality = detail.BackGround() >= 1 && detail.BackGround() <= 5;
  return hasQuality ? Tinted(detail.ItemName(), QualityTint(detail.BackGround())) : "";
}

std::string UIChestChooseItemInfo::GetResouceTips(int64_t itemID) { return ItemInfoView::GetResouceTips(itemID); }

// The number

void UIChestChooseItemInfo::Choose(int number) {
  chestNum = std::clamp(number, 1, most_);
  ShowNumber();
  Show(addBtn, most_ > 1);
  Show(reduceBtn, most_ > 1);
  if (!slider) return;
  Show(slider, most_ > 1);
  isFollowing_ = true;
  slider->SetValue(most_ > 1 ? static_cast<float>(chestNum - 1) / static_cast<float>(most_ - 1) : 1);
  isFollowing_ = false;
}

void UIChestChooseItemInfo::ShowNumber() {
  SetText(numText, Grouped(chestNum));
  SetText(itemName, name_ + " " + CountText(int64_t{perChest_} * chestNum));
}

void UIChestChooseItemInfo::TakeSlider() {
  if (isFollowing_) return;
  chestNum = static_cast<int>(std::lround(slider->Value() * static_cast<float>(most_ - 1))) + 1;
  ShowNumber();
}

void UIChestChooseItemInfo::Confirm() {
  const Ref<UIChest> chest = UIChest::instance;
  if (!chest) return;
  chest->SelectChooseChest(chestNum);
  chest->GetAward();
}

void UIChestChooseItemInfo::Describe(engine::TypeInfo<UIChestChooseItemInfo>& type) {
  FIELDS(itemName, itemType, descItemText, itemNumber, sellGold, goldIcon, UIspriteObj, confirmBtn, cannelBtn, addBtn,
         reduceBtn, numText);
  OPTIONALS(ground, rim, maxBtn, minBtn, slider);
  METHODS(TakeSlider);
}

}  // namespace Tolvane::Mirel::View::Panel
