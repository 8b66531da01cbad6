// The shop screen. It shows one big set at a time, under two rows of tabs.
// Incomplete: has no window; only what the goods cells, the goods' details and the shop's view need of it.
#pragma once

#include "engine/ui/Grid.h"
#include "features/shop/ShopRecords.h"

namespace Tolvane {
class ShopSystemManagerView;
}

namespace Tolvane::Mirel::View::Panel {

class ShopItemInfo;

class NewShopPanelControl : public engine::Component {
 public:
  static inline Ref<NewShopPanelControl> current;  // the latest that was opened

  // Shows a big set. Without `_isReSet` the goods stay scrolled as they are, and what was refused is not asked again.
  void OpenShopSet(int64_t id, bool _isReSet) { currentBigSetID = id; }

  // The details of one goods entry
  void SetSelectGoods(const GoodInfo& goods, int64_t shopSetID, int64_t shopID, int64_t goodID) {
    selectedGoodID = goodID;
  }
  void CloseInfoVIew() {}

  // Covers that close the details: for new goods, and for a purchase
  void ShowWaitView() {}
  void CloseWaitView() {}
  void ShowBuyWaitView() {}
  void CloseBuyWaitView() {}

  // What the last purchase has brought
  void ShowBuyGoods() {}
  void ShowPayGoods(bool isFirstBuy) {}  // for money

  Ref<ShopSystemManagerView> view;
  Ref<ShopItemInfo> ShopItemInfoView;  // hidden until it is used
  Ref<engine::Grid> currentGrid;
  int64_t currentBigSetID = 0;
  int payType = 0;  // how the player pays with money: one of NetMsgField::paytype_...
  int64_t selectedGoodID = 0;

  void Awake() override { current = this; }
};

}  // namespace Tolvane::Mirel::View::Panel
