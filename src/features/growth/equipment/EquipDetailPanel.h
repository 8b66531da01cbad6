// One piece of equipment: to look at, to put on, and to forge step by step.
#pragma once

#include "features/growth/equipment/ForgeInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class SingleServantEquipComposeView;
}

namespace Tolvane::Mirel::View::Panel {

class EquipInfo;
class ForgeStep;

// The panel's state while the player visits another screen.
struct EquipDetailPanelCacheData : UIDataBase {
  EquipDetailPanelCacheData(ForgeInfoPtr rootForgeInfo, std::optional<int> serviceDuct, ForgeInfoPtr currentForgeInfo,
                            Vec3 pos);

  ForgeInfoPtr rootForgeInfo;  // null if nothing was being forged
  std::optional<int> serviceDuct;
  ForgeInfoPtr currentForgeInfo;
  Vec3 pos;  // of the panel, in the world
  int summarySelectIndex = 0;
  int64_t rootEquipId = 0;
  int rankUpEquipSelectIndex = 0;
};

// Lies over the screen that shows a servant's slots, at the place that this leaves for it. Without a slot the piece is
// only shown and forged.
//   EquipDetailPanel::GetInstance()->OpenPanel(equipID, slot, place->Position());
class EquipDetailPanel : public UIPanelSingle {
 public:
  static constexpr const char* PREFAB_PATH = "UI/Prefab/EquipDetailPanel";
  static inline Ref<EquipDetailPanel> current;
  static std::optional<int>& serviceDuct();  // the slot, from 1 to 6, that it was last opened for
  static int64_t& rootEquipId();             // and the equipment

  static Ref<EquipDetailPanel> GetInstance();  // made on first use; null without its template
  void OpenPanel(UIDataPtr data) override;     // with an EquipDetailPanelCacheData
  void OpenPanel(int64_t equipId, std::optional<int> serviceDuct, std::optional<Vec3> trsPos);
  void ClosePanel(Function action) override;
  void DirectClosePanel() { ClosePanel({}); }
  void ComposeSucc();  // the shown servant has got the piece
  void UseEuipSucc();  // and put it on

  Ref<EquipInfo> equipInfoPanel;
  Ref<ForgeStep> forgeStepPanel;
  Ref<SingleServantEquipComposeView> singleServantEquipComposeView;

  void Awake() override;
  static void Describe(engine::TypeInfo<EquipDetailPanel>& type);

 private:
  void PlaceAt(Vec3 position);
};

}  // namespace Tolvane::Mirel::View::Panel
