// Shows the result of sweeping a level.
// Incomplete: has no window; it logs and closes at once.
#pragma once

#include "core/Function.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {

class SweepPanel {
 public:
  enum class SweepTypes { General, Activity };

  static SweepPanel* GetInstance() { return &engine::Services::Get<SweepPanel>(); }
  static bool IsClose() { return true; }

  void OpenPanel(int64_t instanceID, SweepTypes sweepType, Function onCloseEvent) {
    engine::Log::Info("SweepPanel: level {}", instanceID);
    onCloseEvent();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
