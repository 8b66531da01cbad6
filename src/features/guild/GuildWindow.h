// A window over the guild screen, which the back key closes.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {

class GuildWindow : public Mirel::View::Panel::UIPanelBase {
 public:
  void Close() { ClosePanel({}); }
  Function BackAction() override { return {this, &GuildWindow::Close}; }

  static void Describe(engine::TypeInfo<GuildWindow>& type) { METHODS(Close); }
};

}  // namespace Tolvane
