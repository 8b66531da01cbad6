#include "assets/VersionComparator4Login.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/VersionComparator.h"
#include "core/_Document.h"

namespace Tolvane {
namespace {

void Log(const std::string& text) { AssetsbundleUtil::WriteUpdateLogFile("BEGORE_lOGIN: " + text); }

}  // namespace

void VersionComparator4Login::CheckVersion() {
  if (!_Document::isCDNLoad()) return OnVersionComplete(0);
  auto& conf = AssetsBundleConfig::Instance();
  Fetch(conf.versionDomain + conf.getVersionURL);
  Log("Start to get remote version.");
}

void VersionComparator4Login::OnText(const std::string& text) {
  std::string local = VersionComparator::GetLocalVersion();
  Log("Remote: " + text.substr(0, 100) + " Local:" + local);
  if (local.empty() || !VersionComparator::IsVersion(text)) return OnVersionError();
  OnVersionComplete(VersionComparator::CheckVersionUpdate(text, local) ? 1 : 0);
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
