// Asks the server for the newest version of the content, and judges what the update has to do.
#pragma once

#include "assets/TextFetcher.h"
#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

// A version is four numbers, "1.0.3.12". The first three belong to the application's package, the last one counts the
// releases of content for it.
class VersionComparator : public TextFetcher {
 public:
  using STATE = VersionUpdateInfo::STATE;
  Delegate<void(STATE)> OnReady;
  Delegate<void()> OnNetError;  // a version could not be found out

  void CheckVersion();

  static bool IsVersion(const std::string& text);
  static std::string GetLocalVersion();  // of the sandbox; "" when it cannot be read

  // Whether the first version is the newer one.
  static bool CheckVersionReplace(const std::string& version1, const std::string& version2);  // by its package
  static bool CheckVersionUpdate(const std::string& version1, const std::string& version2);   // by all four numbers

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  void OnVersionReady();
};

}  // namespace Tolvane
