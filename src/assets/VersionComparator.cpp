#include "assets/VersionComparator.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleAnalyzer.h"
#include "engine/base/Text.h"
#include "engine/native/Native.h"

namespace Tolvane {
namespace {

using STATE = VersionUpdateInfo::STATE;
constexpr auto& Log = AssetsbundleUtil::WriteUpdateLogFile;

std::vector<int64_t> Numbers(const std::string& version) {
  std::vector<int64_t> numbers;
  for (const std::string& each : engine::Text::Split(version, "."))
    numbers.push_back(engine::Text::ToInt64(each).value_or(0));
  return numbers;
}

// A service that replaces the whole package by itself.
bool IsLebianActive() {
  auto active = engine::Native::Field("com.excelliance.open.GlobalSettings", "USE_LEBIAN");
  return active && active->As<bool>();
}

STATE Judge(const std::string& local, const std::string& remote) {
  if (VersionComparator::CheckVersionReplace(local, remote)) {
    Log("Error: local version > remote version. remoteVer:" + remote + " localVer: " + local);
    return STATE::NO_NEWEST;
  }
  if (VersionComparator::CheckVersionReplace(remote, local)) {
    if (!IsLebianActive()) return STATE::SHOULD_REPLACE;
    Log("lebian is active, so skip navigate to apk-download-url.");
    return STATE::NO_NEWEST;
  }
  bool isOld = VersionComparator::CheckVersionUpdate(remote, local) || AssetsbundleAnalyzer::HasBegun();
  return isOld ? STATE::SHOULD_UPDATE : STATE::NO_NEWEST;
}

}  // namespace

void VersionComparator::CheckVersion() {
  Log("Start to checkVersion -->");
  if (!VersionUpdateInfo::GetInstance().remoteVersion.empty()) return OnVersionReady();
  auto& conf = AssetsBundleConfig::Instance();
  Fetch(conf.versionDomain + conf.getVersionURL);
}

void VersionComparator::OnText(const std::string& text) {
  if (!IsVersion(text)) return OnFailure("this is no version: " + text.substr(0, 100));
  VersionUpdateInfo::GetInstance().remoteVersion = text;
  OnVersionReady();
}

void VersionComparator::OnFailure(const std::string& detail) {
  Log("No remote version info " + detail);
  OnNetError();
}

void VersionComparator::OnVersionReady() {
  auto& info = VersionUpdateInfo::GetInstance();
  info.localVersion = GetLocalVersion();
  Log("local: " + info.localVersion + " remote: " + info.remoteVersion);
  if (info.localVersion.empty()) return OnNetError();
  OnReady(Judge(info.localVersion, info.remoteVersion));
}

bool VersionComparator::IsVersion(const std::string& text) {
  auto numbers = engine::Text::Split(text, ".");
  return numbers.size() == 4 && std::ranges::all_of(numbers, [](const std::string& each) {
           return each.find_first_not_of("0123456789") == each.npos && engine::Text::ToInt64(each);
         });
}

std::string VersionComparator::GetLocalVersion() {
  auto lines = AssetsbundleUtil::ReadFile(AssetsBundleConfig::Instance().VersionPath());
  std::string version = lines.empty() ? "" : engine::Text::Trim(lines[0]);
  return IsVersion(version) ? version : "";
}

bool VersionComparator::CheckVersionReplace(const std::string& version1, const std::string& version2) {
  auto package = [](const std::string& version) {
    auto numbers = Numbers(version);
    numbers.resize(3);
    return numbers;
  };
  return package(version1) > package(version2);
}

bool VersionComparator::CheckVersionUpdate(const std::string& version1, const std::string& version2) {
  return Numbers(version1) > Numbers(version2);
}

}  // namespace Tolvane
