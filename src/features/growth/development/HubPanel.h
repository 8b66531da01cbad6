// A panel that draws the summary of a hub, anew whenever that has changed.
#pragma once

#include "features/growth/development/SingleServantEvent.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ServantPanel : public UIPanelSingle {
 public:
  virtual ServantHub& Hub() const { return SingleServantEvent::GetInstance(); }

  void OnEnable() override {
    UIPanelSingle::OnEnable();
    Hub().OnDataChange += {this, &ServantPanel::UpdatePanelDelay};
  }
  void OnDisable() override {
    Hub().OnDataChange -= {this, &ServantPanel::UpdatePanelDelay};
    UIPanelSingle::OnDisable();
  }
};

// class VGUInfoLeft : public HubPanel<SingleServantEvent> { void UpdatePanel() override; ... };
template <class T>
class HubPanel : public ServantPanel {
 public:
  T& Hub() const override { return T::GetInstance(); }
};

}  // namespace Tolvane::Mirel::View::Panel
