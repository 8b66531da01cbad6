// The base of the windows that open over the settings screen.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class SettingWindow : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr data) override;  // the back key closes it again
  void ClosePanel(Function action) override;
  void CloseNow() { ClosePanel({}); }

 protected:
  virtual void Init() {}  // fills it, each time that it opens
};

}  // namespace Tolvane::Mirel::View::Panel
