// Shows a servant's new star with its growth values before and after.
// Incomplete: has no window; it logs and is dismissed at once.
#pragma once

#include "core/UtilLog.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class StarUpSuccPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t servantId, int level, float hpBefore, float hpAfter, float wgBefore, float wgAfter,
                 float wfBefore, float wfAfter, float mgBefore, float mgAfter, float mfBefore, float mfAfter,
                 Function onClick) {
    UtilLog::Log("StarUpSuccPanel: {} stars, health growth {} to {}", level, hpBefore, hpAfter);
    HideOrDestroy();
    onClick();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
