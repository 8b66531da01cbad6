// The growth screen's part "Summary": the equipment that the servant's rank asks for, and the way to the next rank.
#pragma once

#include <vector>

#include "features/growth/development/HubPanel.h"

namespace Tolvane {
class SingleServantEquipView;
}

namespace Tolvane::Mirel::View::Panel {

struct EquipSlotsItemData;
class LoadUIPanelSingle;
class UIPanelSingleContainer;
class VGUS_UseEquipEffect;

class VGUSummary : public HubPanel<SingleServantEvent> {
 public:
  static inline Ref<VGUSummary> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function callback) override;
  void UpdatePanel() override;
  void OnButtonClick(Ref<SceneObject> button);  // by its name

  void OpenEquipDetailPanel(int64_t equipId, std::optional<int> serviceDuct = {});  // for a slot from 1 to 6
  void RefreshEquipOnAllButton();
  void UseEquipFinish();  // the shown servant has put on one piece
  void UseAllEquipFinish();
  void EquipOnAll();
  void RankUp();
  void RankUpAnim();                 // a second later
  void SetRankUpEquip(bool isOpen);  // goes to the equipment of all ranks
  void SwitchRankUpEquip() { SetRankUpEquip(true); }

  Ref<UIPanelSingleContainer> equipmentContainer;  // the slots
  Ref<engine::Label> rankUpLevelLimitLabel, rankLevelLabel;
  Ref<engine::Sprite> rankIcon, rankNameIcon;
  Ref<SceneObject> rankUpBtnEff, rakUpEquipEff;  // shine when the servant rises
  Ref<VGUS_UseEquipEffect> useEquipEffect;
  Ref<LoadUIPanelSingle> rankUpPanelLoader;                  // the result
  Ref<ButtonEx> rankUpButton, equipOnAllButton, showButton;  // Button_RankUp, Button_EquipOnAll and Button_Show
  Ref<SceneObject> slotsArea;                                // the forge takes its place
  Ref<SceneObject> EquipDetailPos;                           // where the chosen piece is shown
  Ref<SingleServantEquipView> singleServantEquipView;

  int64_t servantCardID = 0;
  int rank = 0;
  bool canUse = false;  // the bag holds something for an empty slot
  bool isRankUpEquipOpen = false;
  std::vector<std::shared_ptr<EquipSlotsItemData>> equipSlotsItemDataList;  // slot 1 first
  int selcetIndex = 0;  // the selected slot, from 1; 0 until the first redraw

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<VGUSummary>& type);

 private:
  void CloseDetail();
  void BindView();
  void UpdateEquips();
  void ShowChosenPiece();
  void ShowNextRank();
  void ShowMainButton();
  void UpdateRankInfo();
  Vec3 DetailPlace() const;
};

}  // namespace Tolvane::Mirel::View::Panel
