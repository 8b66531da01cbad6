// The bridge to the platform of the Japanese editions.
// Incomplete: no call reaches the native side.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

class JPSDKHelper {
 public:
  static JPSDKHelper& GetInstance() { return engine::Services::Get<JPSDKHelper>(); }

  void DoFacebookLogout() { engine::Log::Info("JPSDKHelper: DoFacebookLogout"); }
  void DoGoogleLogout() { engine::Log::Info("JPSDKHelper: DoGoogleLogout"); }
  void DoTwitterLogout() { engine::Log::Info("JPSDKHelper: DoTwitterLogout"); }
  void GameExit() { engine::Log::Info("JPSDKHelper: GameExit"); }  // asks whether to quit
};

}  // namespace Tolvane
