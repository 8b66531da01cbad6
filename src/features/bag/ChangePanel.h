// Asks how many of an item to use, sell or recycle.
// Incomplete: has no window, only its figures.
#pragma once

#include "core/GlobalEnum.h"

namespace Tolvane::Mirel::View::Panel {

class ChangePanel : public engine::Component {
 public:
  // One item gives `unitValue` of the resource.
  void InitInfo(int unitValue, int count, int64_t itemId, GlobalEnum::ResType resource) {
    this->unitValue = unitValue;
    this->resource = resource;
    ItemNumber = count;
  }
  void ChangeLabel() {}  // redraws count, price and slider

  int unitValue = 0;
  GlobalEnum::ResType resource = GlobalEnum::ResType::Undefine;
  int ItemNumber = 0;  // the largest count allowed
  int NowNumber = 1;
  bool slider_switch = false;
  bool ItemType = false;  // true for a piece of equipment
};

}  // namespace Tolvane::Mirel::View::Panel
