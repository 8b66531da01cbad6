// Shows the main screen's mail button while there is new mail.
// Incomplete: waits for the mail system's view base, through which it will watch HaveNew.
#pragma once

#include "features/lobby/MainScenePanel.h"

namespace Tolvane {

class HaveNewView : public engine::Component {
 public:
  void HaveNewChanged(bool value) {
    if (const auto& screen = Mirel::View::Panel::MainScenePanel::current) screen->SetMailBtn(value);
  }
};

}  // namespace Tolvane
