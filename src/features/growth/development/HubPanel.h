// A panel that draws the summary of a hub, anew whenever that has changed.
#pragma once

#include "features/growth/development/SingleServantEvent.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// class WDP_Skill : public HubPanel<SingleServantEvent> { void UpdatePanel() override; ... };
template <class Hub>
class HubPanel : public UIPanelSingle {
 public:
  void OnEnable() override {
    UIPanelSingle::OnEnable();
    Hub::GetInstance().OnDataChange += {this, &HubPanel::UpdatePanelDelay};
  }
  void OnDisable() override {
    Hub::GetInstance().OnDataChange -= {this, &HubPanel::UpdatePanelDelay};
    UIPanelSingle::OnDisable();
  }
};

}  // namespace Tolvane::Mirel::View::Panel
