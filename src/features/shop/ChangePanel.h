// Asks how many of an item to use, sell or recycle.
// Incomplete: has no window, only its count.
#pragma once

namespace Tolvane {

class ChangePanel : public engine::Component {
 public:
  void ChangeLabel() {}  // redraws count, price and slider

  int ItemNumber = 0;  // the largest count allowed
  int NowNumber = 1;
  bool slider_switch = false;
};

}  // namespace Tolvane
