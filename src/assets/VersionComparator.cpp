#include "assets/VersionComparator.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleAnalyzer.h"
#include "assets/servers/NetEnvRemote.h"
#include "assets/servers/NetMsgRouter.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/native/Native.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;
using STATE = VersionUpdateInfo::STATE;

// A service that updates the application package by itself.
bool IsLebianActive() {
  auto active = engine::Native::Field("com.excelliance.open.GlobalSettings", "USE_LEBIAN");
  return active && active->As<bool>();
}

// Does not take into account who updates the package.
STATE Judge(const std::string& local, const std::string& remote) {
  STATE current = AssetsbundleAnalyzer::HasBegun() ? STATE::SHOULD_UPDATE : STATE::NO_NEWEST;
  if (VersionComparator::CheckEqual(local, remote)) return current;
  if (VersionComparator::CheckVersionReplaceError(remote, local)) {
    LogUpdate("Error: local version > remote version. remoteVer:" + remote + " localVer: " + local);
    return STATE::NO_NEWEST;
  }
  if (VersionComparator::CheckVersionReplace(remote, local)) return STATE::SHOULD_REPLACE;
  return VersionComparator::CheckVersionUpdate(remote, local) ? STATE::SHOULD_UPDATE : current;
}

}  // namespace

// The check

void VersionComparator::CheckVersion() {
  LogUpdate("Start to checkVersion -->");
  if (!GetRemoteVersion().empty()) OnVersionReady();
}

std::string VersionComparator::GetRemoteVersion() {
  std::string known = VersionUpdateInfo::GetInstance().remoteVersion;
  if (!known.empty()) return known;
  auto& conf = AssetsBundleConfig::Instance();
  std::string url = conf.versionDomain + conf.getVersionURL;
  LogUpdate("Start to get remote version:" + url);
  Fetch(url);
  return "";
}

std::string VersionComparator::GetLocalVersion() {
  std::string file = AssetsBundleConfig::Instance().VersionPath();
  if (!engine::Files::Exists(file)) {
    LogUpdate("Local version file is NOT exist ...");
    return "";
  }
  auto lines = AssetsbundleUtil::ReadFile(file);
  std::string version = lines.empty() ? "" : Text::Trim(lines[0]);
  if (!IsVersion(version)) {
    LogUpdate("Local version file is EMPTY ...");
    return "";
  }
  return version;
}

void VersionComparator::OnText(const std::string& text) {
  LogUpdate("Get remote version complete");
  if (!IsVersion(text)) return OnFailure("this is no version: " + text.substr(0, 100));
  VersionUpdateInfo::GetInstance().remoteVersion = text;
  OnVersionReady();
}

void VersionComparator::OnFailure(const std::string& detail) {
  LogUpdate("No remote version info " + detail);
  OnNetError();
}

void VersionComparator::OnVersionReady() {
  auto& info = VersionUpdateInfo::GetInstance();
  info.state = VersionUpdateInfo::STATE_CONNECTING;
  info.localVersion = NetEnvRemote::GetLocalVersion();  // the shipped one if the sandbox cannot be written
  if (!IsVersion(info.localVersion)) return OnNetError();

  STATE verdict = Judge(info.localVersion, info.remoteVersion);
  isVerReady_ = true;
  if (verdict != STATE::SHOULD_REPLACE) {
    AssetsBundleConfig::Instance().finalMainVer = GetMainVersion(info.localVersion);
    return OnReady(verdict, "");
  }
  if (IsLebianActive()) {
    LogUpdate("lebian is active, so skip navigate to apk-download-url.");
    return OnReady(STATE::NO_NEWEST, "");
  }
  std::string page = NetMsgRouter::Instance().domainConfObj->ApkUrl;
  LogUpdate("lebian is deactive, navigate to home-page : " + page);
  OnReady(verdict, page);
}

// Versions

bool VersionComparator::IsVersion(const std::string& text) {
  auto numbers = Text::Split(text, ".");
  return numbers.size() == 4 && std::ranges::all_of(numbers, [](const std::string& each) {
           return each.find_first_not_of("0123456789") == each.npos && Text::ToInt64(each);
         });
}

int64_t VersionComparator::GetNumByIndex(const std::string& version, int index) {
  if (index < 1 || index > 4) {
    engine::Log::Error("can not > 4 or <= 0");
    return 0;
  }
  auto numbers = Text::Split(version, ".");
  numbers.resize(4);
  return Text::ToInt64(numbers[index - 1]).value_or(0);
}

std::string VersionComparator::GetMainVersion(const std::string& fullVersion) {
  auto numbers = Text::Split(Text::Trim(fullVersion), ".");
  numbers.resize(std::min<size_t>(numbers.size(), 3));
  return Text::Join(numbers, ".");
}

VersionComparator::Order VersionComparator::CompareBigVersion(const std::string& local, const std::string& embed) {
  auto package = [](const std::string& version) {
    return std::vector{GetNumByIndex(version, 1), GetNumByIndex(version, 2), GetNumByIndex(version, 3)};
  };
  return CompareMainVersion(package(local), package(embed));
}

VersionComparator::Order VersionComparator::CompareSmallVersion(const std::string& local, const std::string& embed) {
  return CompareResVersion(GetNumByIndex(local, 4), GetNumByIndex(embed, 4));
}

VersionComparator::Order VersionComparator::CompareMainVersion(const std::vector<int64_t>& local,
                                                               const std::vector<int64_t>& embed) {
  auto [ours, theirs] = std::ranges::mismatch(local, embed);
  return ours == local.end() || theirs == embed.end() ? EQUALS : CompareResVersion(*ours, *theirs);
}

VersionComparator::Order VersionComparator::CompareResVersion(int64_t local, int64_t embed) {
  if (local == embed) return EQUALS;
  return local > embed ? MORETHEN : LESSTHEN;
}

namespace {

bool Logged(const std::string& question, bool answer) {
  auto& info = VersionUpdateInfo::GetInstance();
  LogUpdate(question + Text::Of(answer) + " local: " + info.localVersion + " remote: " + info.remoteVersion);
  return answer;
}

}  // namespace

bool VersionComparator::CheckEqual(const std::string& version1, const std::string& version2, const std::string& pref) {
  return Logged(pref + "check is equal: ", Text::Trim(version1) == Text::Trim(version2));
}

bool VersionComparator::CheckVersionReplaceError(const std::string& version1, const std::string& version2) {
  return CompareBigVersion(version1, version2) == LESSTHEN;
}

bool VersionComparator::CheckVersionReplace(const std::string& version1, const std::string& version2,
                                            const std::string& pref) {
  return Logged(pref + "check should replace is ", CompareBigVersion(version1, version2) != EQUALS);
}

bool VersionComparator::CheckVersionUpdate(const std::string& version1, const std::string& version2,
                                           const std::string& pref) {
  return Logged(pref + "check should update is ", CompareSmallVersion(version1, version2) == MORETHEN);
}

}  // namespace Tolvane
