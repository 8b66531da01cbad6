// The floors of the festival's rule 3.
// Incomplete: shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ActivityGamePanel : public UIPanelSingle {
 public:
  void GetRewardFinish() {}
  void OnResetFinish() { UpdatePanelDelay(); }
};

}  // namespace Tolvane::Mirel::View::Panel
