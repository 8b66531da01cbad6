// The list of what a draw has brought.
// Incomplete: shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LotteryResultPanel : public UIPanelSingle {
 public:
  void JPDrawFinishExecuted() {}  // a special ten draw has ended
};

}  // namespace Tolvane::Mirel::View::Panel
