// Tells where the pieces of a servant are found.
// Incomplete: has no template and draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class GetSVPieceWayPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t pieceId) {}
};

}  // namespace Tolvane::Mirel::View::Panel
