// Feeds experience items to the servant that is shown.
// Incomplete: has no items and no bar.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ServantLevelUpPanel : public UIPanelSingle {
 public:
  static inline Ref<ServantLevelUpPanel> current;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(Function onCloseEvent) {
    OnCloseEvent = std::move(onCloseEvent);
    OpenPanel(UIDataPtr());
  }
  void Close() { ClosePanel(std::exchange(OnCloseEvent, {})); }
  Function BackAction() override { return {this, &ServantLevelUpPanel::Close}; }

  Function OnCloseEvent;

  static void Describe(engine::TypeInfo<ServantLevelUpPanel>& type) { METHODS(Close); }
};

}  // namespace Tolvane::Mirel::View::Panel
