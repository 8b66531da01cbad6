// The screen on which the player chooses his title.
// Incomplete: has no window; it only notes the chosen entry.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ChangeTitleControl : public UIPanelSingle {
 public:
  static inline Ref<ChangeTitleControl> current;

  void SetCurrentSelectTitle(int64_t titleID, bool isUnlocked) {
    selectedTitle = titleID;
    isSelectedUnlocked = isUnlocked;
  }

  int64_t selectedTitle = 0;
  bool isSelectedUnlocked = false;
};

}  // namespace Tolvane::Mirel::View::Panel
