// The bridge to the publisher's platform of the Korean editions.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

class OrvikHelper {
 public:
  static OrvikHelper& GetInstance() { return engine::Services::Get<OrvikHelper>(); }

  struct OrvikTrackEvent {
    static constexpr const char *CreateRoleEvent = "createdRole", *UpgradeRoleEvent = "upgradeRole",
                                *FinishGuideEvent = "finishguide", *PurchaseUser = "purchase_users";
  };
  struct Tracked {
    std::string serverCode, serverName, roleId, roleName;
    int roleLevel;
    std::string trackEvent;
  };
  void OrvikTrack(const std::string& serverCode, const std::string& serverName, const std::string& roleId,
                  const std::string& roleName, int roleLevel, const std::string& trackEvent) {
    tracked.push_back({serverCode, serverName, roleId, roleName, roleLevel, trackEvent});
  }

  std::vector<Tracked> tracked;  // there is no platform here to send them to
};

}  // namespace Tolvane
