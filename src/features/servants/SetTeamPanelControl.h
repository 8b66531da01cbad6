// The panel in which the player chooses who marches on an expedition.
// Incomplete: keeps the choice, but lists nobody and sends nothing.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"
#include "ui/teams/selection/MercenaryArguments.h"

namespace Tolvane {

class SetTeamPanelControl : public Mirel::View::Panel::UIPanelBase {
 public:
  static constexpr int MyServantMaxCount = 12, MercenaryMaxCount = 3;
  static inline Ref<SetTeamPanelControl> current;

  void ReSetSelected(const SelectedServant& sv) {  // adds him, or takes him out
    auto& chosen = sv.rID == 0 ? myServants : mercenaryServants;
    const auto isHe = [&](const SelectedServant& each) { return each.sID == sv.sID && each.rID == sv.rID; };
    if (std::erase_if(chosen, isHe) == 0) chosen.push_back(sv);
  }
  void SetSelectedViewUI() {}
  void OpenSelectMercenaryView() {}

  std::vector<SelectedServant> myServants, mercenaryServants;
};

}  // namespace Tolvane
