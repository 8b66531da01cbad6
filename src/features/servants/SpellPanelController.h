// The growth screen's part "Skill": the spells of the shown servant.
// Incomplete: has no template and draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class SpellPanelController : public Mirel::View::Panel::UIPanelSingle {
 public:
  static inline Ref<SpellPanelController> current;
};

}  // namespace Tolvane
