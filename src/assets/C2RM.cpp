#include "assets/C2RM.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/VersionComparator.h"
#include "core/UtilLog.h"
#include "engine/files/Options.h"

namespace Tolvane {

void C2RM::Load() {
  ++_times;
  Fetch(Url());
}

void C2RM::OnText(const std::string& text) { Take(text) ? _succeed(*this) : _error(*this); }

void C2RM::OnFailure(const std::string& detail) {
  UtilLog::LogError("{}: {}", Url(), detail);
  _error(*this);
}

std::string C2RM_SER_VERSION::Url() const {
  auto& conf = AssetsBundleConfig::Instance();
  return conf.versionDomain + conf.getVersionURL;
}

bool C2RM_SER_VERSION::Take(const std::string& text) {
  if (!VersionComparator::IsVersion(text)) return false;
  VersionUpdateInfo::GetInstance().remoteVersion = text;
  return true;
}

std::string C2RM_SER_URL::Url() const {
  auto& conf = AssetsBundleConfig::Instance();
  return conf.versionDomain + conf.getAPKURL;
}

bool C2RM_SER_URL::Take(const std::string& text) {
  bool hasPage = !text.empty() && text.find("ErrMsg") == text.npos;
  if (!hasPage) AssetsbundleUtil::WriteUpdateLogFile("Get apk url error: " + text + ", then navigate to homepage");
  VersionUpdateInfo::GetInstance().apkUrl = hasPage ? text : engine::Options::Text("homePage");
  return true;
}

}  // namespace Tolvane
