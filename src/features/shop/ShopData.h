// The shop's argument record.
// Incomplete: has no argument for the target tab.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct ShopData : UIDataBase {
  static constexpr int kWholePrice = 10'000;  // discounts are in ten-thousandths

  // Values of targetShop
  static constexpr int64_t BagID = 47000002;
  static constexpr int64_t ItemID = 47000004;
  static constexpr int64_t Special1IDItem = 47000011;
  static constexpr int64_t Special2IDItem = 47000012;

  explicit ShopData(bool needRecord, int64_t targetShop = 0) : needRecord(needRecord), targetShop(targetShop) {}

  static int SetDiscount(int price, bool isDiscount, int discount) {
    return isDiscount ? static_cast<int>((int64_t{kWholePrice} - discount) * price / kWholePrice) : price;
  }
  // Where an icon meets the text beside it, when both together are centred.
  static float GetPositionXvalues(float image, float label) { return (image - label) / 2; }

  bool needRecord;     // the screen that opens the shop stays on the back stack
  int64_t targetShop;  // the tab to open
};

}  // namespace Tolvane::Mirel::View::Panel
