// The tower of the festival's rule 4.
// Incomplete: shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ActivityGameModeFourPanel : public UIPanelSingle {
 public:
  void GetRewardFinish() {}
  void ResetFinish() {}
};

}  // namespace Tolvane::Mirel::View::Panel
