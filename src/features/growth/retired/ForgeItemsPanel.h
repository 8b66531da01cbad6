// The older forge of the equipment screens. No screen opens it, and it sends nothing.
#pragma once

#include <memory>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class CommonEquipment;
struct CommonEquipmentData;

class FIEquipmentContainer : public UIPanelSingle {
 public:
  using Records = std::vector<std::shared_ptr<CommonEquipmentData>>;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const Records& needed) { needEquipmentList = needed; }
  void Check() {}

  Records needEquipmentList;
  Ref<UIPanelSingle> currentPanel;
};

class ForgeItemsPanel : public UIPanelSingle {
 public:
  using Records = FIEquipmentContainer::Records;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(Ref<CommonEquipment> equipment);
  void SetEquipment();  // reads the recipe of the shown piece
  void GotoDetailPanel();
  void GotoComposePanel();
  void GotoWayPanel();
  void UpdateInfoMain();
  void UpdateComposePanel();
  void UpdateCurrentEquip() { SetEquipment(); }
  void UpdateCount(const std::shared_ptr<CommonEquipmentData>& data);
  void SetButton();
  void Compose();
  void FlyToEquip();
  void UpdateStepPanel() {}
  void EquipmentOn() {}

  Ref<CommonEquipment> currentEquipmentContainer, selectEquipment;
  std::shared_ptr<CommonEquipmentData> eDataCurrent;
  Records eDataList, composeEquipmentDataList;  // the pieces on the way, and what the shown one needs
  Ref<engine::Label> effectLabel;
  Ref<FIEquipmentContainer> equipmentsStaticContainer;
  Ref<UIPanelSingle> detailPanel, composePanel, stepPanel, wayPanel;
  Ref<UIPanelSingle> useButton, synthesisFormulaButton, wayButton, sureButton;
  Ref<SceneObject> useEquipIcon;  // flies to the chosen piece

  static void Describe(engine::TypeInfo<ForgeItemsPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
