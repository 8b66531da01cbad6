// The draw screen.
// Incomplete: has no window and knows no pools.
#pragma once

namespace Tolvane::Mirel::View::Panel {

struct LotteryNewPanel {
  static Value::List GetDrawInfo() { return {}; }
};

}  // namespace Tolvane::Mirel::View::Panel
