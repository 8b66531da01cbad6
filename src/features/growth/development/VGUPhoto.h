// The portrait of a servant behind its growth screen.
// Incomplete: draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its record is a UIDataBase with the servant's id.
class VGUPhoto : public UIPanelSingle {
 public:
  void SetColor(Color color) {}  // fades to that tint

  Ref<engine::TextureWidget> image;
  int skinIndex = 0;  // the serial of the outfit that is shown
};

}  // namespace Tolvane::Mirel::View::Panel
