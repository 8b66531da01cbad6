// What MngrAntMethod can show.
// Incomplete: the entries show nothing.
#pragma once

#include "model/player/UnlockNotificationPanelData.h"
#include "ui/framework/MngrAntMethod.h"

namespace Tolvane {

struct MngrAntMethodData {
  struct IMngrAntMethod_ShowUnlockNotificationPanel : MngrAntMethod::IMngrAntMethod {
    explicit IMngrAntMethod_ShowUnlockNotificationPanel(UnlockNotificationPanelData data) : m_Data(std::move(data)) {}
    UnlockNotificationPanelData m_Data;
  };
};

}  // namespace Tolvane
