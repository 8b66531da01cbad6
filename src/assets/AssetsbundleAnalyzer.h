// Fetches the list of a version's bundles and finds out which of them are new, changed or gone.
#pragma once

#include "assets/TextFetcher.h"
#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

class AssetsbundleAnalyzer : public TextFetcher {
 public:
  using STATE = VersionUpdateInfo::STATE;
  Delegate<void(STATE)> onComplete;

  void Sync(const std::string& remoteVer);

  // The sandbox is up to date. The version is written last: without it the next start updates again.
  static bool ResetIndexAndVersion(const VersionUpdateInfo& info);

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  std::string version_;  // asked for
};

}  // namespace Tolvane
