// The older panel that puts the expedition's team together.
// Incomplete: shows nothing, and nobody can be picked.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class ReadyFightingControl : public UIPanelBase {
 public:
  static inline Ref<ReadyFightingControl> current;

  // The owners of those who were picked, 0 for the player's own: the confirmed ones, and those that are not yet.
  std::vector<int64_t> Rids, save_rids;
};

}  // namespace Tolvane::Mirel::View::Panel
