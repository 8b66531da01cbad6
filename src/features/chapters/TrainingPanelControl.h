// The training screen.
// Incomplete: has no window; only the id of the training that it is to open.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {

class TrainingPanelControl {
 public:
  static int64_t& ID() { return engine::Services::Get<Choice>().id; }

 private:
  struct Choice {
    int64_t id = 0;
  };
};

}  // namespace Tolvane::Mirel::View::Panel
