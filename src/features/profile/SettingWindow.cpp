#include "features/profile/SettingWindow.h"

#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::View::Panel {

void SettingWindow::OpenPanel(UIDataPtr data) {
  const bool wasOpen = isOpen;
  UIPanelBase::OpenPanel(std::move(data));
  Init();
  if (!wasOpen) UIWindowsManager::GetInstance().AddCloseAction({this, &SettingWindow::CloseNow});
}

void SettingWindow::ClosePanel(Function action) {
  if (isOpen) UIWindowsManager::GetInstance().RemoveAction();
  UIPanelBase::ClosePanel(std::move(action));
}

}  // namespace Tolvane::Mirel::View::Panel
