// The screen that describes the chosen level and leads to its battle.
// Incomplete: only what the progress views call; it shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class SelectLevelDetail : public UIPanelSingle {
 public:
  static inline Ref<SelectLevelDetail> current;

  void SweepSuccessful() {}
};

}  // namespace Tolvane::Mirel::View::Panel
