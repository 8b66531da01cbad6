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

  // Between the first file that goes and the last one that comes, the sandbox is of no version.
  static bool HasBegun();
  static bool ResetIndexAndVersion(const VersionUpdateInfo& info);  // it has ended

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  std::string version_;  // asked for
};

}  // namespace Tolvane
