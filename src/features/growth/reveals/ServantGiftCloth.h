// A servant's gift outfit, which fills the screen.
// Incomplete: draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its id is the servant's.
struct ServantGiftClothData : UIDataBase {
  ServantGiftClothData(int64_t servant, int serial) : UIDataBase(servant), serial(serial) {}

  int serial;  // of the outfit; the first one is the servant's own and shows nothing here
};

class ServantGiftCloth : public UIPanelSingle {
 public:
  Ref<engine::TextureWidget> image, bg;
};

}  // namespace Tolvane::Mirel::View::Panel
