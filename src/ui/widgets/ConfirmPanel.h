// Asks the player whether he wants something.
// Incomplete: has no window; it keeps the question until a caller answers it.
#pragma once

#include "core/Function.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {

class ConfirmPanel {
 public:
  enum class IconTypes { Warning, Error };
  static ConfirmPanel& GetInstance() { return engine::Services::Get<ConfirmPanel>(); }

  void OpenPanel(std::string title, std::string desc, Function yesEventCallBack, Function noEventCallBack = {},
                 IconTypes = IconTypes::Warning, bool /*isShowBlackMask*/ = true) {
    this->title = std::move(title), this->desc = std::move(desc);
    ButtonYesClickEvent = std::move(yesEventCallBack), ButtonNoClickEvent = std::move(noEventCallBack);
  }

  std::string title, desc;
  Function ButtonYesClickEvent, ButtonNoClickEvent;
};

}  // namespace Tolvane::Mirel::View::Panel
