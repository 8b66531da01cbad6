// A button that opens and closes a sub-panel.
#pragma once

#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"
#include "ui/framework/buttons/InteractionBase.h"

namespace Tolvane::Mirel::View::Panel {

// Templates name it with its namespace: the battle's toggle is also called SwitchButton.
class SwitchButton : public InteractionBase, public engine::UiHandler {
 public:
  void Open() { SetState(true); }
  void Close() { SetState(false); }
  void SetState(bool open);
  bool GetIsOpen();  // asks the panel, which other code may have opened or closed

  bool isOpen = false;
  engine::EventList onOpenEvent, onCloseEvent;

  void OnClick() override { SetState(!GetIsOpen()); }
  static void Describe(engine::TypeInfo<SwitchButton>& type);

 private:
  void FindPanel();
};

}  // namespace Tolvane::Mirel::View::Panel
