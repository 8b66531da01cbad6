// The phone menu.
// Incomplete: only its state; it has no panel.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {

struct TelphoneUI {
  struct TelphoneState {
    explicit TelphoneState(bool showBlackBg = false) : showBlackBg(showBlackBg) {}
    bool showBlackBg;
  };
  static TelphoneState& currentState() { return engine::Services::Get<TelphoneState>(); }
};

}  // namespace Tolvane::Mirel::View::Panel
