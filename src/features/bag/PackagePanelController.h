// The bag screen, with its dialogs for quantities and chests.
// Incomplete: they have no windows; only what the bag's cell and item panel call.
#pragma once

#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "features/bag/ChangePanel.h"

namespace Tolvane::Mirel::View::Panel {

class ItemInfoView;

struct UIChest {
  static void Open(int subType, int64_t itemId) {
    UtilLog::Log("the chest {} of the sub-type {} was opened", itemId, subType);
  }
};

class PackagePanelController : public engine::Component {
 public:
  static inline Ref<PackagePanelController> current;

  void OnSelected(Ref<SceneObject> cell) { selectedCell = cell; }
  void DeSelected() { selectedCell = nullptr; }
  void Selling() {
    if (SellingPanel) SellingPanel->SetActive(true);
  }

  Ref<ItemInfoView> infoView;
  Ref<SceneObject> SellingPanel;  // carries a ChangePanel
  Ref<SceneObject> selectedCell;
  int64_t selectedID = 0;

  void Awake() override { current = this; }
};

}  // namespace Tolvane::Mirel::View::Panel
