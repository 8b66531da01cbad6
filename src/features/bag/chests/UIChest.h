// The view that opens chests.
// Incomplete: it has no window, so that no chest can be opened.
#pragma once

#include "core/UtilLog.h"

namespace Tolvane::Mirel::View::Panel {

class UIChest : public engine::Component {
 public:
  static Ref<UIChest> GetInstance() { return nullptr; }  // the open one
  static void Open(int subType, int64_t itemId) {
    UtilLog::Log("the chest {} of the sub-type {} was opened", itemId, subType);
  }

  void CallBackGetAward() {}  // shows what was in the chest, and closes
};

}  // namespace Tolvane::Mirel::View::Panel
