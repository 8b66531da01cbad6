// Lets the cells of a reward pop up one after the other, and waits at each that has a presentation of its own.
#pragma once

#include "core/Function.h"
#include "engine/tween/Tween.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

// Belongs to the panel that it is made with. The cells show LotteryLootData.
class LootReveal {
 public:
  using Cells = UIPanelSingleContainer::Cells;

  explicit LootReveal(engine::Component* panel) : panel_(panel) {}
  static void HideAll(const Cells& cells);  // until their turn
  void Start(const Cells& cells, Delegate<void(Ref<UIPanelBase>)> onAppear = {});
  void PlayNext() { sequence_.Play(); }
  void Stop() { sequence_.Kill(); }

 private:
  void Present(const Ref<UIPanelBase>& cell);

  engine::Component* panel_;
  engine::Tween sequence_;
};

}  // namespace Tolvane::Mirel::View::Panel
