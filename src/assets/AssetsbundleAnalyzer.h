// Fetches the bundle index of a version and finds out which bundles are new, changed or removed.
#pragma once

#include "assets/TextFetcher.h"
#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

class AssetsbundleAnalyzer : public TextFetcher {
 public:
  using STATE = VersionUpdateInfo::STATE;
  Delegate<void(STATE)> onComplete;

  void Sync(const std::string& remoteVer);

  // Whether an update was started but not finished: the sandbox then matches no version.
  static bool HasBegun();
  static bool ResetIndexAndVersion(const VersionUpdateInfo& info);  // marks the update as finished

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  std::string version_;  // of the requested index
};

}  // namespace Tolvane
