// The bridge to the publisher's platform of the Korean editions.
// Incomplete: no login, payment or sharing calls.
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

  struct RoleLogin {
    std::string serverCode, serverName, roleID, roleLevel, roleName, vipLevel;
  };
  void OrvikRoleLogin(const std::string& serverCode, const std::string& serverName, const std::string& roleID,
                      const std::string& roleLevel, const std::string& roleName, const std::string& vipLevel) {
    roleLogins.push_back({serverCode, serverName, roleID, roleLevel, roleName, vipLevel});
  }

  void OrvikLogout() { engine::Log::Info("OrvikHelper: OrvikLogout"); }
  void OrvikRoleLogout() { engine::Log::Info("OrvikHelper: OrvikRoleLogout"); }
  void Dispose() {}  // releases the native bridge
  void OrvikOpenCafe(const std::string& roleId) {
    engine::Log::Info("OrvikHelper: OrvikOpenCafe");
  }                                                                  // the community's page
  void OrvikExit() { engine::Log::Info("OrvikHelper: OrvikExit"); }  // asks whether to quit

  std::vector<Tracked> tracked;  // there is no platform here to send these to
  std::vector<RoleLogin> roleLogins;
};

}  // namespace Tolvane
