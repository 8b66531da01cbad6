// Celebrates the end of the walk, once its last chest is open.
#pragma once

#include "features/growth/development/SuccessPanel.h"

namespace Tolvane::Mirel::View::Panel {

class ExpeditionEnd : public SuccessPanel {
 public:
  void Open();

  Ref<engine::Label> scoreLabel, placeLabel;  // the player's, in the ranking

  static void Describe(engine::TypeInfo<ExpeditionEnd>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
