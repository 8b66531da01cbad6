// Give the growth screens access to view models of other features, and tell them what has changed.
#pragma once

#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/profile/UserPlayerManagerView.h"

namespace Tolvane {

// Its panel redraws when the servant has changed. On the growth screen, the posture pages and the voice list.
class ServantDevelopMainInfoView : public SingleServantViewBase {
  void Bind(SingleServantViewModel& vm) override;
};

// On the part "Favor", which redraws the page that a command has changed.
class ServantChangeImageView : public SingleServantViewBase {
  void Bind(SingleServantViewModel& vm) override;
};

// On the panel that tells where an item is found.
class ServantEquipSweepView : public ProgressSystemManagerViewBase {
  void Bind(ProgressSystemManagerViewModel& vm) override;
};

class WeaponDailyManagerView : public ProgressSystemManagerViewBase {};  // on the weapon tower's level detail
class UserInfoForSvDevelopView : public UserPlayerManagerViewBase {};    // on the growth screen

}  // namespace Tolvane
