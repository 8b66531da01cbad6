// The field of stars in which the player picks what he draws.
// Incomplete: shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LotteryUniverse : public UIPanelSingle {
 public:
  void DrawFinishExecuted() {}  // a draw has ended, see DrawResult
};

}  // namespace Tolvane::Mirel::View::Panel
