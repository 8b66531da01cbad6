// One piece of equipment: to look at, to put on, and to forge step by step.
// Incomplete: has no template, so GetInstance returns null. The kept state lacks the selection in the screen of all
// ranks.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ForgeInfo;

// The panel's state while the player visits another screen.
struct EquipDetailPanelCacheData : UIDataBase {
  using ForgeInfoPtr = std::shared_ptr<ForgeInfo>;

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

class EquipDetailPanel : public UIPanelSingle {
 public:
  static inline Ref<EquipDetailPanel> current;
  static std::optional<int>& serviceDuct();  // the slot, from 1 to 6, that it was last opened for
  static int64_t& rootEquipId();             // and the equipment

  static Ref<EquipDetailPanel> GetInstance() { return current; }  // made on first use; null without its template
  using UIPanelSingle::OpenPanel;                                 // with an EquipDetailPanelCacheData
  void OpenPanel(int64_t equipId, std::optional<int> serviceDuct, std::optional<Vec3> trsPos) {}
  void DirectClosePanel() { ClosePanel({}); }
  void ComposeSucc() {}  // the shown servant has got the piece
  void UseEuipSucc() {}  // and put it on
};

}  // namespace Tolvane::Mirel::View::Panel
