// The parts of a story, to watch them again.
// Incomplete: lists nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class PRP_DetailListPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  // Opens on a group of stories of this type, at a part; `reminderID` is a story to point out, or -1.
  void OpenPanel(int groupType, int64_t currentGroupID, int64_t currentLevelID, int64_t reminderID) {
    UIPanelSingle::OpenPanel(nullptr);
  }
  Function BackAction() override { return {this, &PRP_DetailListPanel::Leave}; }
  void Leave() { ClosePanel({}); }

  static void Describe(engine::TypeInfo<PRP_DetailListPanel>& type) { METHODS(Leave); }
};

class PRP_ActivityDetail : public PRP_DetailListPanel {};  // the stories of an activity

}  // namespace Tolvane::Mirel::View::Panel
