// The real-name check of the mainland edition.
// Incomplete: has no window; its reminder logs and goes on at once.
#pragma once

#include "core/Function.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

class IdCardCheckControl {
 public:
  static IdCardCheckControl& GetInstance() { return engine::Services::Get<IdCardCheckControl>(); }

  void OpenIdCardRemindPanel(Function action) {
    UtilLog::Log("the real-name reminder was asked for");
    action();
  }
  void CheckSuccessful() { UtilLog::Log("the real-name check has succeeded"); }
  void ClosePanel() {}

  std::vector<DrawResultData> loot, weapon;  // the reward for the check
};

}  // namespace Tolvane
