// The short banner which says that a feature or chapter has opened.
// Incomplete: has no window; it logs and closes at once.
#pragma once

#include "core/Function.h"
#include "engine/core/Services.h"
#include "model/player/UnlockNotificationPanelData.h"

namespace Tolvane::Mirel::View::Panel {

class UnlockNotificationPanel {
 public:
  static UnlockNotificationPanel* GetInstance() { return &engine::Services::Get<UnlockNotificationPanel>(); }

  void OpenPanel(const UnlockNotificationPanelData& data, Function onOpenEvent, Function onCloseEvent) {
    engine::Log::Info("UnlockNotificationPanel: {}", data.context);
    onOpenEvent();
    onCloseEvent();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
