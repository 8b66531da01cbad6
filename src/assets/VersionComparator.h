// Requests the newest version of the content and decides what the update has to do.
#pragma once

#include "assets/TextFetcher.h"
#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

// A version is four numbers, "1.0.3.12". The first three belong to the application's package, the last one counts the
// releases of content for it.
class VersionComparator : public TextFetcher {
 public:
  using STATE = VersionUpdateInfo::STATE;
  Delegate<void(STATE, const std::string& apkURL)> OnReady;  // the address is set for SHOULD_REPLACE
  Delegate<void()> OnNetError;                               // the local or the remote version is unknown

  void CheckVersion();
  bool IsVersionReady() const { return isVerReady_; }  // the server's version was received and compared
  std::string GetRemoteVersion();                      // returns "" and requests it while it is unknown
  static std::string GetLocalVersion();                // of the sandbox; "" if it cannot be read

  static bool IsVersion(const std::string& text);
  static int64_t GetNumByIndex(const std::string& version, int index);  // 1 to 4; returns 0 for anything but a number
  static std::string GetMainVersion(const std::string& fullVersion);    // "1.0.3"

  // Result of comparing the first version to the second.
  enum Order { EQUALS = 1, MORETHEN, LESSTHEN };
  static Order CompareBigVersion(const std::string& local, const std::string& embed);    // by the first three numbers
  static Order CompareSmallVersion(const std::string& local, const std::string& embed);  // by the last one
  static Order CompareMainVersion(const std::vector<int64_t>& local, const std::vector<int64_t>& embed);
  static Order CompareResVersion(int64_t local, int64_t embed);

  // The steps of the comparison. Those with `pref` write their result to the update log, prefixed by it.
  static bool CheckEqual(const std::string& version1, const std::string& version2, const std::string& pref = "");
  // Whether the second belongs to a newer package.
  static bool CheckVersionReplaceError(const std::string& version1, const std::string& version2);
  // Whether they belong to different packages.
  static bool CheckVersionReplace(const std::string& version1, const std::string& version2,
                                  const std::string& pref = "");
  // Whether the first is a later release.
  static bool CheckVersionUpdate(const std::string& version1, const std::string& version2,
                                 const std::string& pref = "");

 private:
  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;
  void OnVersionReady();

  bool isVerReady_ = false;
};

}  // namespace Tolvane
