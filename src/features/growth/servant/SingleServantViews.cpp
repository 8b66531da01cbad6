#include "features/growth/servant/SingleServantViews.h"

#include "features/growth/development/SpellPanelController.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/VGUSummary.h"

namespace Tolvane {

using Mirel::View::Panel::EquipDetailPanel;
using Mirel::View::Panel::VGUSummary;

void SingleServantEquipView::Bind(SingleServantViewModel& vm) {
  const auto tell = [this](void (VGUSummary::*finish)()) {
    return [this, finish] {
      if (const auto summary = Owner()->Get<VGUSummary>()) (summary.Get()->*finish)();
    };
  };
  Executed(vm.EquipAll, tell(&VGUSummary::UseAllEquipFinish));
  Executed(vm.UseEuip, tell(&VGUSummary::UseEquipFinish));
}

void SingleServantEquipComposeView::Bind(SingleServantViewModel& vm) {
  const auto tell = [](void (EquipDetailPanel::*finish)()) {
    return [finish] {
      if (const auto panel = EquipDetailPanel::GetInstance()) (panel.Get()->*finish)();
    };
  };
  Executed(vm.UseEuip, tell(&EquipDetailPanel::UseEuipSucc));
  Executed(vm.ComposeEquip, tell(&EquipDetailPanel::ComposeSucc));
}

void SingleServantSPellsView::Bind(SingleServantViewModel& vm) {
  Watch(vm.Lv, [](int) {
    if (SpellPanelController::current) SpellPanelController::current->UpdatePanel();
  });
}

}  // namespace Tolvane
