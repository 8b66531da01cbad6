#include "features/growth/retired/ForgeItemsPanel.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/UiTween.h"
#include "features/growth/equipment/EquipmentUtils.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/Article.h"
#include "ui/widgets/UIImageChooser.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

void Open(const Ref<UIPanelSingle>& part) {
  if (part) part->OpenPanel(nullptr);
}

std::shared_ptr<CommonEquipmentData> Needed(int64_t id, int kind, int count) {
  auto data = std::make_shared<CommonEquipmentData>(EquipmentUtils::GetCommonEquipmentData(id, kind));
  data->needCount = count;
  data->count = 0;
  return data;
}

}  // namespace

void ForgeItemsPanel::OpenPanel(Ref<CommonEquipment> equipment) {
  UIPanelSingle::OpenPanel(nullptr);
  if (!equipment || !equipment->eData) return;
  selectEquipment = equipment;
  eDataList = {equipment->eData};
  eDataCurrent = equipment->eData;
  GotoDetailPanel();
  SetButton();
}

void ForgeItemsPanel::SetEquipment() {
  enum { kEquipment, kItem };
  if (!eDataCurrent) return;
  EquipmentUtils::GetEquipCompoundElements(*eDataCurrent);
  UpdateCount(eDataList.front());
  if (currentEquipmentContainer) currentEquipmentContainer->SetData(eDataCurrent);
  composeEquipmentDataList.clear();
  if (eDataCurrent->wayList.empty()) {
    if (eDataCurrent->debris.size() == 2)
      composeEquipmentDataList.push_back(Needed(eDataCurrent->debris[0], kItem, eDataCurrent->debris[1]));
    else
      for (int64_t part : eDataCurrent->needEquipmentList)
        composeEquipmentDataList.push_back(Needed(part, kEquipment, 1));
  }
  SetText(effectLabel, EquipmentUtils::GetPropText(eDataCurrent->id));
}

void ForgeItemsPanel::UpdateCount(const std::shared_ptr<CommonEquipmentData>& data) { data->count = 0; }
void ForgeItemsPanel::SetButton() { Open(sureButton); }

void ForgeItemsPanel::GotoDetailPanel() {
  SetEquipment();
  Open(detailPanel);
  if (currentEquipmentContainer) {
    currentEquipmentContainer->OpenPanel(eDataCurrent);
    currentEquipmentContainer->Play("MoveToLeft", 0);
  }
  SetButton();
}

void ForgeItemsPanel::GotoComposePanel() {
  Open(composePanel);
  SetEquipment();
  if (equipmentsStaticContainer) equipmentsStaticContainer->OpenPanel(composeEquipmentDataList);
}

void ForgeItemsPanel::GotoWayPanel() { Open(wayPanel); }

void ForgeItemsPanel::UpdateInfoMain() {
  if (!isOpen) return;
  SetEquipment();
  UpdateComposePanel();
  SetButton();
}

void ForgeItemsPanel::UpdateComposePanel() {
  if (composePanel && composePanel->IsOpen()) GotoComposePanel();
}

void ForgeItemsPanel::Compose() {
  constexpr float kForging = 3;  // seconds
  if (composeEquipmentDataList.empty()) return;
  const CommonEquipmentData& first = *composeEquipmentDataList.front();
  UtilLog::Log("碎片信息:{}-----{}", first.id, first.count);
  if (!eDataCurrent->debris.empty() && first.count < first.needCount)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::FORGE_EQUIP_NEED_DEBRIS);
  CallLater("GotoDetailPanel", kForging);
}

void ForgeItemsPanel::FlyToEquip() {
  ClosePanel({});
  if (!useEquipIcon || !selectEquipment || eDataList.empty()) return;
  if (const auto way = useEquipIcon->Get<engine::TweenPosition>()) {
    const Vec3 target = selectEquipment->Owner()->Position();
    way->to = useEquipIcon->Parent() ? useEquipIcon->Parent()->ToLocal(target) : target;
    way->ResetToBeginning();
    way->PlayForward();
  }
  if (const auto size = useEquipIcon->Get<engine::TweenScale>()) {
    size->ResetToBeginning();
    size->PlayForward();
  }
  if (const auto image = useEquipIcon->Get<UIImageChooser>()) image->SetImage(eDataList.front()->icon);
  Show(useEquipIcon);
}

void ForgeItemsPanel::Describe(engine::TypeInfo<ForgeItemsPanel>& type) {
  OPTIONALS(currentEquipmentContainer, effectLabel, equipmentsStaticContainer, detailPanel, composePanel, stepPanel,
            wayPanel, useButton, synthesisFormulaButton, wayButton, sureButton, useEquipIcon);
  METHODS(GotoDetailPanel, GotoComposePanel, GotoWayPanel, Compose, FlyToEquip, EquipmentOn);
}

}  // namespace Tolvane::Mirel::View::Panel
