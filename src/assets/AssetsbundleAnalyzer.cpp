#include "assets/AssetsbundleAnalyzer.h"

#include <unordered_set>

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleDownloaderCache.h"
#include "config/StreamingAssetReader.h"
#include "config/TextFile.h"
#include "core/GMath.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files;
constexpr const char* kBegun = "updating";  // second line of the version file

// The sandbox index, including the files that the current update has already downloaded.
BundleIndex ReadLocalIndex() {
  auto& conf = AssetsBundleConfig::Instance();
  auto text = ReadTextFile(conf.IndexPath());
  if (!text) text = StreamingAssetReader::getInstance().LoadFileBySAPath(conf.resFileName);
  BundleIndex local = AssetsbundleUtil::ContentToDic(text.value_or("")).value_or(BundleIndex());
  for (const auto& [md5, file] : conf.GetSharedCache().ReadContents()) local.Set(md5, file);
  return local;
}

bool IsInside(const BundleFile& file) {
  bool inside = AssetsBundleConfig::PathOf(file.path).has_value();
  if (!inside) engine::Log::Error("the index names a file outside the content: {}", file.path);
  return inside;
}

// A server's index must list files, each with its size.
bool IsValid(const BundleIndex& index) {
  return !index.empty() && std::ranges::all_of(index, [](const auto& entry) { return entry.second.size >= 0; });
}

void CheckAdded(const BundleIndex& local, VersionUpdateInfo& info) {
  constexpr int64_t kKilobyte = 1024;
  info.ClearChange();
  for (const auto& [md5, file] : local) {
    if (!info.remoteIndexDictionary.Contains(md5) && IsInside(file)) info.Removed.push_back(file.path);
  }
  for (const auto& [md5, file] : info.remoteIndexDictionary) {
    if (local.Contains(md5) || !IsInside(file)) continue;
    info.Added.push_back({md5, file.path, file.size});
    info.allKB = GMath::Sum(info.allKB, file.size / kKilobyte);
  }
  if (!info.Added.empty()) info.allKB = std::max<int64_t>(info.allKB, 1);
}

// Updates the index before deleting, so that it never lists a missing file.
bool RemoveDeletedFiles(const BundleIndex& local, const VersionUpdateInfo& info) {
  if (info.Removed.empty()) return true;
  auto& conf = AssetsBundleConfig::Instance();
  BundleIndex left;
  for (const auto& [md5, file] : local) {
    if (info.remoteIndexDictionary.Contains(md5)) left.Set(md5, file);
  }
  if (!Files::Write(conf.VersionPath(), info.localVersion + "\n" + kBegun + "\n")) return false;
  if (!AssetsbundleUtil::WriteContents(left, conf.IndexPath())) return false;

  for (const std::string& path : info.Removed) {
    std::string file = AssetsBundleConfig::PathOf(path).value();
    if (!Files::Exists(file)) continue;
    Files::Delete(file);
    LogUpdate("Remove deleted file : " + path);
  }
  return true;
}

// Interrupted updates leave partly written files, and bundles that are in no index.
void RemoveLeftovers(const BundleIndex& index) {
  std::unordered_set<std::string> named;
  for (const auto& [md5, file] : index) named.insert(AssetsBundleConfig::PathOf(file.path).value_or(""));
  for (const std::string& name : Files::List(AssetsBundleConfig::BaseRoot(), "", true)) {
    const std::optional<std::string> file = AssetsBundleConfig::PathOf(name);
    const bool isHalfWritten = ("/" + name).find("/.new-") != std::string::npos;
    if (file && (isHalfWritten || (name.ends_with(".ab") && !named.contains(*file)))) Files::Delete(*file);
  }
}

}  // namespace

void AssetsbundleAnalyzer::Sync(const std::string& remoteVer) {
  version_ = remoteVer;
  std::string url = AssetsBundleConfig::Instance().GetIndexURL(remoteVer);
  LogUpdate("start to get remote index files " + url);
  Fetch(url);
}

void AssetsbundleAnalyzer::OnText(const std::string& text) {
  auto remote = AssetsbundleUtil::ContentToDic(text);
  if (!remote || !IsValid(*remote)) return OnFailure("this is no index: " + text.substr(0, 100));
  LogUpdate(fmt::format("Get remote index files complete: {} files", remote->size()));

  auto& info = VersionUpdateInfo::GetInstance();
  info.remoteIndexVersion = version_;
  info.remoteIndexDictionary = std::move(*remote);
  BundleIndex local = ReadLocalIndex();
  CheckAdded(local, info);
  if (!RemoveDeletedFiles(local, info)) return OnFailure("the index cannot be written");
  if (!info.Added.empty()) return onComplete(STATE::MUST_UPDATE);
  if (!ResetIndexAndVersion(info)) return OnFailure("the version cannot be written");
  info.localVersion = version_;
  onComplete(STATE::NO_NEWEST);
}

void AssetsbundleAnalyzer::OnFailure(const std::string& detail) {
  LogUpdate("  AssetBundle Analyzer HttpError-OnError(by Sync):" + detail);
  onComplete(STATE::SHOULD_UPDATE_RETRY);
}

bool AssetsbundleAnalyzer::HasBegun() {
  auto lines = AssetsbundleUtil::ReadFile(AssetsBundleConfig::Instance().VersionPath());
  return std::ranges::count(lines, kBegun) > 0;
}

// Writes the version last: until then, the next start repeats the update.
bool AssetsbundleAnalyzer::ResetIndexAndVersion(const VersionUpdateInfo& info) {
  auto& conf = AssetsBundleConfig::Instance();
  LogUpdate("Reset version file and index file, new version is " + info.remoteIndexVersion);
  RemoveLeftovers(info.remoteIndexDictionary);
  return AssetsbundleUtil::WriteContents(info.remoteIndexDictionary, conf.IndexPath()) &&
         Files::Write(conf.VersionPath(), info.remoteIndexVersion + "\n");
}

}  // namespace Tolvane
