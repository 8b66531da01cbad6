// The shop's argument records.
// Incomplete: they know no tabs, titles or tags of the shop's own screen.
#pragma once

#include <optional>

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

// An entry of a shop.
struct ShopArug {
  int64_t setID, shopID, goodsID;
};

struct ShopData : UIDataBase {
  static constexpr int kWholePrice = 10'000;  // discounts are in ten-thousandths

  // Values of targetShop
  static constexpr int64_t BagID = 47000002;
  static constexpr int64_t ItemID = 47000004;
  static constexpr int64_t Special1IDItem = 47000011;
  static constexpr int64_t Special2IDItem = 47000012;

  explicit ShopData(bool needRecord, int64_t targetShop = 0, std::optional<ShopArug> arug = {})
      : needRecord(needRecord), targetShop(targetShop), arug(arug) {}

  static int SetDiscount(int price, bool isDiscount, int discount) {
    return isDiscount ? static_cast<int>((int64_t{kWholePrice} - discount) * price / kWholePrice) : price;
  }
  // Where an icon meets the text beside it, when both together are centred.
  static float GetPositionXvalues(float image, float label) { return (image - label) / 2; }

  bool needRecord;               // the screen that opens the shop stays on the back stack
  int64_t targetShop;            // the tab to open
  std::optional<ShopArug> arug;  // what to select there
};

}  // namespace Tolvane::Mirel::View::Panel
