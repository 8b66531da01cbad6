// The base of the windows that open over the settings screen.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class SettingWindow : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr data) override;
  void CloseNow() { ClosePanel({}); }
  Function BackAction() override { return {this, &SettingWindow::CloseNow}; }

 protected:
  virtual void Init() {}  // fills it, each time that it opens
};

}  // namespace Tolvane::Mirel::View::Panel
