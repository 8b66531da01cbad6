/*
 * Sends a request for a text, checks the reply and stores it in VersionUpdateInfo. Load starts the
 * fetch, which ends in OnText or OnFailure; these call one of the two handlers with the request
 * itself, so that a handler can call Load again.
 */
#include "assets/C2RM.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/VersionComparator.h"
#include "core/UtilLog.h"
#include "engine/files/Options.h"

namespace Tolvane {

void C2RM::Load() {
  ++times_;
  Fetch(Url());
}

// A reply that Take rejects reaches the same handler as a failed transfer.
void C2RM::OnText(const std::string& text) { Take(text) ? succeed_(*this) : error_(*this); }

void C2RM::OnFailure(const std::string& detail) {
  UtilLog::LogError("{}: {}", Url(), detail);
  error_(*this);
}

std::string C2RM_SER_VERSION::Url() const {
  auto& conf = AssetsBundleConfig::Instance();
  return conf.versionDomain + conf.getVersionURL;
}

bool C2RM_SER_VERSION::Take(const std::string& text) {
  if (!VersionComparator::IsVersion(text)) {
    UtilLog::LogError("Recv Version Data Empty!!!!");
    return false;
  }
  VersionUpdateInfo::GetInstance().remoteVersion = text;
  return true;
}

std::string C2RM_SER_URL::Url() const {
  auto& conf = AssetsBundleConfig::Instance();
  return conf.versionDomain + conf.getAPKURL;
}

bool C2RM_SER_URL::Take(const std::string& text) {
  std::string& page = VersionUpdateInfo::GetInstance().apkUrl;
  // An empty reply is turned into an error text, so both cases take the path below.
  page = text.empty() ? "ErrMsg:Empty!!!!" : text;
  if (page.find("ErrMsg") == page.npos) return true;
  // The home page replaces the error text in apkUrl, so the request still succeeds with a page to
  // open.
  std::string error = std::exchange(page, engine::Options::Text("homePage"));
  UtilLog::LogError(error);
  AssetsbundleUtil::WriteUpdateLogFile("Get apk url error: " + error + ", then navigate to homepage");
  return true;
}

}  // namespace Tolvane
