// UITool: the animations of what the player has won.
#include "features/growth/reveals/GetServantImagePanel.h"
#include "features/growth/reveals/GetWeaponAndSvPanel.h"
#include "ui/items/GetSoleItemPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

template <class Panel>
bool Present(const LotteryLootData& loot, Function onComplete) {
  if (!onComplete) return true;
  if (const Ref<Panel> panel = Panel::GetInstance())
    panel->OpenPanel(loot, std::move(onComplete));
  else
    onComplete();
  return true;
}

bool TryPlayLootAnim(const LotteryLootData& loot, Function onComplete) {
  if (GetWeaponAndSvPanel::IsPlayAnim(loot)) return Present<GetWeaponAndSvPanel>(loot, std::move(onComplete));
  if (GetServantImagePanel::IsPlayAnim(loot)) return Present<GetServantImagePanel>(loot, std::move(onComplete));
  if (GetSoleItemPanel::IsPlayAnim(loot)) return Present<GetSoleItemPanel>(loot, std::move(onComplete));
  return false;
}

}  // namespace

void ProvideUIToolReveals() { UITool::TryPlayLootAnim = &TryPlayLootAnim; }

}  // namespace Tolvane
