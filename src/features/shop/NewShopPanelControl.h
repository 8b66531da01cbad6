// The shop screen.
// Incomplete: has no window; only what the goods cells call.
#pragma once

#include "engine/ui/Grid.h"
#include "features/shop/GoodInfo.h"

namespace Tolvane::Mirel::View::Panel {

class NewShopPanelControl : public engine::Component {
 public:
  static inline Ref<NewShopPanelControl> current;

  void SetSelectGoods(const GoodInfo& goods, int64_t shopSetID, int64_t shopID, int64_t goodID) {
    selectedGoodID = goodID;
  }

  Ref<engine::Grid> currentGrid;
  int64_t selectedGoodID = 0;

  void Awake() override { current = this; }
};

}  // namespace Tolvane::Mirel::View::Panel
