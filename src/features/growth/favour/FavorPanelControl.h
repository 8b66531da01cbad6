// The growth screen's part "Favor": how much the servant likes the player, and its outfits.
// Incomplete: has no template and draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class FavorPanelControl : public UIPanelSingle {
 public:
  static inline Ref<FavorPanelControl> current;

  void InitMain() {}          // draws its main page
  void ReSetRemind() {}       // the mark of an outfit that the player has not seen
  void ReDraw(int serial) {}  // the page of outfits, at that one
};

}  // namespace Tolvane::Mirel::View::Panel
