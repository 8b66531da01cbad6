#include "ui/items/LootReveal.h"

#include "engine/tween/Sequence.h"
#include "engine/ui/Widget.h"
#include "model/bag/LotteryLootData.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

void LootReveal::HideAll(const Cells& cells) {
  for (const Ref<UIPanelBase>& cell : cells) cell->Owner()->GetOrAdd<engine::Widget>()->SetAlpha(0);
}

void LootReveal::Start(const Cells& cells, Delegate<void(Ref<UIPanelBase>)> onAppear) {
  constexpr float kSecondsEach = 0.1f, kFromScale = 0.5f;
  engine::Sequence reveal;
  for (const Ref<UIPanelBase>& cell : cells) {
    cell->Owner()->SetLocalScale(Vec3(kFromScale));
    reveal.Append(engine::Tween::Scale(cell->Owner(), Vec3(1), kSecondsEach)
                      .OnStart([cell, onAppear] {
                        onAppear(cell);
                        cell->Owner()->Get<engine::Widget>()->SetAlpha(1);
                      })
                      .OnComplete([this, cell] { Present(cell); }));
  }
  Stop();
  sequence_ = reveal.Owner(panel_);
}

// Pauses first, since a presentation may close before it returns.
void LootReveal::Present(const Ref<UIPanelBase>& cell) {
  sequence_.Pause();
  if (!UITool::TryPlayLootAnim(*cell->DataAs<LotteryLootData>(), {panel_, [this] { PlayNext(); }})) PlayNext();
}

}  // namespace Tolvane::Mirel::View::Panel
