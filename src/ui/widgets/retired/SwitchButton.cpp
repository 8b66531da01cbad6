#include "ui/widgets/retired/SwitchButton.h"

namespace Tolvane::Mirel::View::Panel {

void SwitchButton::SetState(bool open) {
  isOpen = open;
  FindPanel();
  (open ? onOpenEvent : onCloseEvent).Execute();
  if (panelSingle && open)
    panelSingle->OpenPanel(nullptr);
  else if (panelSingle)
    panelSingle->ClosePanel({});
  else if (controlPanel)
    controlPanel->SetActive(open);
}

bool SwitchButton::GetIsOpen() {
  FindPanel();
  isOpen = panelSingle ? panelSingle->IsOpen() : controlPanel && controlPanel->ActiveInHierarchy();
  return isOpen;
}

void SwitchButton::FindPanel() {
  if (!panelSingle && controlPanel) panelSingle = controlPanel->Get<UIPanelSingle>();
}

void SwitchButton::Describe(engine::TypeInfo<SwitchButton>& type) {
  FIELDS(isOpen, onOpenEvent, onCloseEvent);
  METHODS(Open, Close, SetState);
}

}  // namespace Tolvane::Mirel::View::Panel
