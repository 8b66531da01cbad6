// One goods entry of a shop, as the shop screen lists it.
#pragma once

#include <cstdint>

namespace Tolvane {

struct GoodInfo {
  int64_t ID = 0;
  int Price = 0;
  int Num = 0;       // the remaining stock; below 0 for no limit
  int Discount = 0;  // ten-thousandths off the price
  bool IsDiscount = false;
};

}  // namespace Tolvane
