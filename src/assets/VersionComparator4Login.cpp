#include "assets/VersionComparator4Login.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/VersionComparator.h"
#include "assets/_Document.h"

namespace Tolvane {
namespace {

constexpr const char* LOG_PREF = "BEGORE_lOGIN: ";

void Log(const std::string& text) { AssetsbundleUtil::WriteUpdateLogFile(LOG_PREF + text); }

bool IsOutdated(const std::string& local, const std::string& remote) {
  if (VersionComparator::CheckEqual(remote, local, LOG_PREF)) return false;
  if (VersionComparator::CheckVersionReplaceError(remote, local)) return false;
  return VersionComparator::CheckVersionReplace(remote, local, LOG_PREF) ||
         VersionComparator::CheckVersionUpdate(remote, local, LOG_PREF);
}

}  // namespace

void VersionComparator4Login::CheckVersion() {
  if (!_Document::isCDNLoad()) return OnVersionComplete(0);
  auto& conf = AssetsBundleConfig::Instance();
  Fetch(conf.versionDomain + conf.getVersionURL);
  Log("Start to get remote version.");
}

void VersionComparator4Login::Cancel() {
  OnVersionComplete = {};
  OnVersionError = OnCheckVersionTimeOut = {};
}

void VersionComparator4Login::OnText(const std::string& text) {
  Log("Get remote version complete");
  std::string local = VersionComparator::GetLocalVersion();
  Log("Remote: " + text.substr(0, 100) + " Local:" + local);
  if (local.empty() || !VersionComparator::IsVersion(text)) return OnVersionError();
  OnVersionComplete(IsOutdated(local, text) ? 1 : 0);
}

void VersionComparator4Login::OnFailure(const std::string& detail) {
  Log("network error " + detail);
  OnVersionError();
}

void VersionComparator4Login::OnTimeOut(engine::HttpState) {
  Log("timeout error");
  OnCheckVersionTimeOut();
}

}  // namespace Tolvane
