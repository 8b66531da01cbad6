// The recycle shop.
// Incomplete: has no window; only what its cells call.
#pragma once

#include <memory>

namespace Tolvane {

class UIRecoveryItemData;

class RecoveryPanelController : public engine::Component {
 public:
  static inline Ref<RecoveryPanelController> current;

  void ShowItemInfo(std::shared_ptr<UIRecoveryItemData> record) { selected = std::move(record); }

  std::shared_ptr<UIRecoveryItemData> selected;

  void Awake() override { current = this; }
};

}  // namespace Tolvane
