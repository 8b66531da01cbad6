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
  Delegate<void(STATE, const std::string& apkURL)> OnReady;  // the address comes with SHOULD_REPLACE
  Delegate<void()> OnNetError;                               // a version could not be found out

  void CheckVersion();
  bool IsVersionReady() const { return isVerReady_; }  // the server's one has come and was judged
  std::string GetRemoteVersion();                      // "" while it is not known: then it is asked for
  static std::string GetLocalVersion();                // of the sandbox; "" when it cannot be read

  static bool IsVersion(const std::string& text);
  static int64_t GetNumByIndex(const std::string& version, int index);  // 1 to 4; what is no number counts as 0
  static std::string GetMainVersion(const std::string& fullVersion);    // "1.0.3"

  // How the first compares to the second.
  enum Order { EQUALS = 1, MORETHEN, LESSTHEN };
  static Order CompareBigVersion(const std::string& local, const std::string& embed);    // by the package's numbers
  static Order CompareSmallVersion(const std::string& local, const std::string& embed);  // by the last one
  static Order CompareMainVersion(const std::vector<int64_t>& local, const std::vector<int64_t>& embed);
  static Order CompareResVersion(int64_t local, int64_t embed);

  // The steps of a verdict. Those with `pref` write their answer to the update's log, behind it.
  static bool CheckEqual(const std::string& version1, const std::string& version2, const std::string& pref = "");
  // The second is of a newer package.
  static bool CheckVersionReplaceError(const std::string& version1, const std::string& version2);
  // They are of different packages.
  static bool CheckVersionReplace(const std::string& version1, const std::string& version2,
                                  const std::string& pref = "");
  // The first is a later release.
  static bool CheckVersionUpdate(const std::string& version1, const std::string& version2,
                                 const std::string& pref = "");

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  void OnVersionReady();

  bool isVerReady_ = false;
};

}  // namespace Tolvane
