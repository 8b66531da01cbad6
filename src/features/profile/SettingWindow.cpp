#include "features/profile/SettingWindow.h"

namespace Tolvane::Mirel::View::Panel {

void SettingWindow::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  Init();
}

}  // namespace Tolvane::Mirel::View::Panel
