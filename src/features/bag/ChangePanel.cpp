#include "features/bag/ChangePanel.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvSourceTips.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/ui/ProgressBar.h"
#include "features/bag/PackageManagerView.h"
#include "features/bag/PackagePanelController.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/items/UIResSpriteEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

constexpr int kIconSize = 28;
constexpr const char* kMore = "Icon_NextNum_Normal";
constexpr const char* kEnd = "Icon_EndNum_Normal";

struct Purpose {
  GlobalEnum::ResType resource;
  const char *title, *body;
  const char* sell;  // the caption of the sell button; null: the items are used
};
constexpr Purpose kPurposes[] = {
    {GlobalEnum::ResType::Stamina, "PackageUseItem", "PackageGetVit", nullptr},
    {GlobalEnum::ResType::ActivityStamina, "PackageUseItem", "PackageGetActivityVit", nullptr},
    {GlobalEnum::ResType::Gold, "PackageSellItem", "PackageSellPrice", "PackageSell"},
    {GlobalEnum::ResType::RecycleCurrency, "RecoveryShopSellTitle", "RecoveryShopSellPrice", "RecoveryShopSell2"},
};

}  // namespace

void ChangePanel::Awake() {
  if (label) numberPlace_ = label->Owner()->LocalPosition();
  OnClick(sellBtn, {this, &ChangePanel::Sell});
  OnClick(cannelBtn, {this, &ChangePanel::ClosePanel});
  OnClick(useBtn, {this, &ChangePanel::Use});
}

void ChangePanel::OnEnable() { UIWindowsManager::GetInstance().Open(this, {this, &ChangePanel::ClosePanel}); }
void ChangePanel::OnDisable() { UIWindowsManager::GetInstance().Close(*this); }

void ChangePanel::InitInfo(int value, int64_t held, int64_t id, ResType resource) {
  sigleValue = value;
  ItemNumber = static_cast<int>(held);
  Item_id = std::to_string(id);
  ShowItem(id);
  if (const auto* row = NeededRow(&ManagerCsv::GetSourceTips, static_cast<int64_t>(resource))) {
    FitSprite(Icon, AtlasPool::getInstance().GetAtlasCurrencyIcon(), row->resource_icon_s);
    SetSize(Icon, kIconSize, kIconSize);
  }

  const auto purpose = std::ranges::find(kPurposes, resource, &Purpose::resource);
  if (purpose == std::end(kPurposes)) return;
  SetText(titleText, StaticText(purpose->title));
  SetText(bodyText, StaticText(purpose->body));
  Show(sellBtn, purpose->sell);
  Show(useBtn, !purpose->sell);
  if (purpose->sell && sellBtn) sellBtn->SetBtnName(StaticText(purpose->sell));
}

void ChangePanel::ShowItem(int64_t id) {
  SetText(PackageItemNumber, Grouped(ItemNumber));
  const auto item = std::make_shared<UIRawResData>(id);
  SetText(itemName, item->rawName);
  if (!itemCell) return;
  itemCell->SetData(item);
  Hide(itemCell->numLabel);
  Hide(itemCell->superScriptSprite);
}

void ChangePanel::Init() {
  NowNumber = StartNumber;
  ChangeLabel();
}

void ChangePanel::ChangeLabel() {
  const bool hasSlider = ItemNumber >= kSliderFrom;
  ShowNumber();
  Show(slider, hasSlider);
  if (hasSlider) ChangeSlider();
  // Without the slider the number stands between the buttons.
  if (label && slider) label->Owner()->SetLocalPosition(hasSlider ? numberPlace_ : slider->Owner()->LocalPosition());
  const Ref<engine::Collider> touch = slider ? slider->Owner()->Get<engine::Collider>() : nullptr;
  if (touch) touch->SetEnabled(slider->Value() != 1 || StartNumber != ItemNumber);
}

void ChangePanel::ShowNumber() {
  SetSpriteName(AddButton, NowNumber == ItemNumber ? kEnd : kMore);
  SetSpriteName(MinishButton, NowNumber == 1 ? kEnd : kMore);
  SetText(label, Grouped(NowNumber));
  SetText(gold, Grouped(int64_t{NowNumber} * sigleValue));
}

void ChangePanel::ChangeSlider() {
  if (!slider) return;
  slider_switch = true;
  slider->SetValue(ItemNumber == 1 ? 1 : static_cast<float>(NowNumber - 1) / static_cast<float>(ItemNumber - 1));
  slider_switch = false;
}

void ChangePanel::ChangeNowNumber() {
  if (slider_switch || !slider) return;
  // Single precision may round many millions up to more than the player has.
  const float steps = std::nearbyint(slider->Value() * static_cast<float>(ItemNumber - 1));
  NowNumber = static_cast<int>(std::min<int64_t>(static_cast<int64_t>(steps) + 1, ItemNumber));
  ShowNumber();
}

// While another request is under way nothing is used or sold, so that the number stays as well.
void ChangePanel::Use() {
  if (IsBusy()) return;
  const Ref<PackagePanelController> bag = PackagePanelController::current;
  if (bag) bag->isAction = NowNumber == ItemNumber;
  const int64_t id = engine::Text::ToInt64(Item_id).value_or(0);
  if (WarnIfRefused(Data::Entity::UserInfoHelper::CanUseItem(id, NowNumber))) return;
  SellArgument use;
  use.SetId(id);
  use.SetNum(NowNumber);
  if (bag) bag->View()->ExecuteUseItem(use);
  ReSetUI();
}

void ChangePanel::Sell() {
  if (sell.Count() == 0 || IsBusy()) return;
  sell.CallGuarded();
  ReSetUI();
}

void ChangePanel::ReSetUI() {
  if (NowNumber >= ItemNumber) return;
  ItemNumber -= NowNumber;
  Init();
  SetText(PackageItemNumber, Grouped(ItemNumber));
}

void ChangePanel::ClosePanel() { Hide(Owner()); }

void ChangePanel::Describe(engine::TypeInfo<ChangePanel>& type) {
  OPTIONALS(slider, label, gold, AddButton, MinishButton, PackageItemNumber, Icon, titleText, bodyText, sellBtn,
            cannelBtn, useBtn, itemCell, itemName);
  METHODS(ChangeNowNumber, ClosePanel);
}

}  // namespace Tolvane::Mirel::View::Panel
