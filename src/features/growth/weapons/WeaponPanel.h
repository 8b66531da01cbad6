// The base of the panels that show one weapon of the servant in a hub.
#pragma once

#include "features/growth/development/HubPanel.h"

namespace Tolvane::Mirel::View::Panel {

class WeaponPanel : public ServantPanel {
 public:
  void BindData() override;     // reads the hub
  void UpdatePanel() override;  // does so before a subclass draws

  std::shared_ptr<SingleServantInfo> servantInfo;
  std::shared_ptr<SingleWeaponInfo> weaponInfo;  // null if the servant has no weapons
};

}  // namespace Tolvane::Mirel::View::Panel
