// Shows the player's level and stamina before and after a level-up.
// Incomplete: has no window; it logs and is dismissed at once.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ChapterLevelUpPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int prevLevel, int level, int prevVit, int vit, Delegate<void(Ref<ChapterLevelUpPanel>)> ClickEvent) {
    engine::Log::Info("ChapterLevelUpPanel: level {} to {}", prevLevel, level);
    ClickEvent(this);
    HideOrDestroy();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
