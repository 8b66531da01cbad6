#include "features/growth/equipment/EquipInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Grid.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipmentUtils.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/UseEquipEffect.h"
#include "features/growth/servant/SingleServantViews.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

// The list's first row lies at the list's own place. The text has the room between the rows and the buttons.
void PlaceBelow(Ref<engine::Label> text, Ref<UIPanelSingleContainer> list, int64_t rows) {
  constexpr float kGap = 10, kButtons = -212;
  const float height = (static_cast<float>(rows) - 0.5f) * list->Owner()->Get<engine::Grid>()->cellHeight;
  const float top = PositionOf(list).y - height - kGap;
  Place(text, {PositionOf(text).x, top});
  text->SetHeight(static_cast<int>(top - kButtons));
}

SingleServantEquipComposeView& Commands() { return *EquipDetailPanel::current->singleServantEquipComposeView; }

}  // namespace

void EquipInfo::Awake() {
  UIPanelBase::Awake();
  current = this;
  OnClick(closeButton, {this, &EquipInfo::CloseForgStep});
  OnClick(wayButton, {this, &EquipInfo::OpenForgeStepPanel});
  OnClick(formulaButton, {this, &EquipInfo::OpenForgeStepPanel});
  OnClick(useButton, {this, &EquipInfo::Use});
}

void EquipInfo::OpenPanel(int64_t id, std::optional<int> slotNO) {
  UIPanelBase::OpenPanel(UIDataPtr());
  this->slotNO = slotNO;
  forgeInfo = std::make_shared<ForgeInfo>(id);
  const auto attributes = EquipmentUtils::PropsOf(id);
  propContainer->Create(attributes);
  ShowOnly(CanUse() ? useButton : forgeStepPanel->IsOpen() ? closeButton : SourceButton());
  forgeTarget->SetData(std::make_shared<ArticleData>(id));
  Hide(forgeTarget->count);
  SetText(equipName, forgeTarget->aData ? forgeTarget->aData->name : "");
  SetText(levelLimit, "1");
  ShowCount();
  const TypeCsvServantEquip* row = GameTables().GetServantEquip(id);
  const auto* look = row ? NeededRow(&ManagerCsv::GetServantEquipClient, row->client_id) : nullptr;
  SetText(desc, look ? GameTables().GetName(look->description) : "");
  PlaceBelow(desc, propContainer, std::ssize(attributes));
}

void EquipInfo::ClosePanel(Function action) {
  UIPanelBase::ClosePanel(std::move(action));
  forgeStepPanel->ClosePanel({});
}

void EquipInfo::RefreshPanel() {
  if (!forgeInfo) return;
  ForgeInfo::UpdateNum(*forgeInfo);
  ShowCount();
  ShowOnly(CanUse() ? useButton : closeButton);
}

void EquipInfo::ShowCount() { SetText(count, Grouped(forgeInfo->num)); }

// The buttons

void EquipInfo::HideAllButton() { ShowOnly(nullptr); }

void EquipInfo::ShowOnly(Ref<ButtonEx> button) {
  for (const Ref<ButtonEx>& each : {wayButton, formulaButton, useButton, closeButton}) Show(each, each == button);
}

Ref<ButtonEx> EquipInfo::SourceButton() const { return forgeInfo->infoList.empty() ? wayButton : formulaButton; }

bool EquipInfo::CanUse() const { return forgeInfo->num > 0 && slotNO && !hasEquip(); }

bool EquipInfo::hasEquip() const {
  const auto slots = Commands().Model().EquipSlots();
  return slotNO && *slotNO >= 1 && *slotNO <= std::ssize(slots) && slots[*slotNO - 1].equip != 0;
}

void EquipInfo::OpenForgeStepPanel() {
  forgeStepPanel->OpenPanel(forgeInfo->id);
  ShowOnly(CanUse() ? useButton : closeButton);
}

void EquipInfo::CloseForgStep() {
  forgeStepPanel->ClosePanel({});
  ShowOnly(CanUse() ? useButton : SourceButton());
}

void EquipInfo::Use() {
  constexpr int64_t kAllowed = 0, kIsFilled = 1000, kIsMissing = 2000;
  if (!slotNO || IsBusy()) return;
  const int slot = *slotNO;
  const int64_t answer = Data::Entity::GameDataHelper::CanEquipOn(Commands().Model().ServantCardID, slot);
  if (answer == kIsFilled) return Warn(GlobalErrorCode::SERVAN_ALREADT_EQUIP);
  if (answer == kIsMissing) return Warn(GlobalErrorCode::SERVAN_NO_EQUIP);
  if (answer != kAllowed) return;
  VGUS_UseEquipEffectItem::cacheEquip() = {forgeInfo->id};
  EquipDetailPanel::current->DirectClosePanel();
  Commands().ExecuteUseEuip(slot);
}

void EquipInfo::Describe(engine::TypeInfo<EquipInfo>& type) {
  FIELDS(forgeTarget, equipName, count, desc, propContainer, forgeStepPanel, wayButton, formulaButton, useButton,
         closeButton);
  OPTIONALS(levelLimit);
}

}  // namespace Tolvane::Mirel::View::Panel
