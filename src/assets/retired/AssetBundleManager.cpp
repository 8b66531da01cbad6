#include "assets/retired/AssetBundleManager.h"

#include "assets/retired/DataManager.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files;
using LoadInfo = AssetBundleManager::LoadInfo;

std::optional<std::string> FileOf(const std::string& path) {
  return FileLoader::Below(FileLoader::GetDocumentsPath() + AssetBundleManager::BundlePath,
                           path + AssetBundleManager::BundleExt);
}

}  // namespace

Ref<AssetBundleManager> AssetBundleManager::GetInstance() {
  struct Holder {
    Ref<AssetBundleManager> manager;
  };
  Ref<AssetBundleManager>& manager = engine::Services::Get<Holder>().manager;
  if (manager) return manager;
  Ref<SceneObject> object = SceneObject::Create("AssetBundleManager");
  object->KeepAcrossScenes();
  return manager = object->Add<AssetBundleManager>();
}

// Requests

void AssetBundleManager::Enqueue(LoadInfo info) {
  if (!IsInDownLoading(info)) EnqueueWithoutCheck(std::move(info));
}

bool AssetBundleManager::CheckDequeue() const {
  constexpr int kUnitsForLow = 3;
  if (BusyUnits() < kUnitsForLow) return !loadQueue.empty();
  return std::ranges::any_of(loadQueue, [](const LoadInfo& each) { return each.priority != ePriority::Low; });
}

std::optional<LoadInfo> AssetBundleManager::Dequeue() {
  if (loadQueue.empty()) return std::nullopt;
  auto next = std::ranges::max_element(loadQueue, {}, &LoadInfo::priority);
  LoadInfo info = std::move(*next);
  loadQueue.erase(next);
  return info;
}

void AssetBundleManager::ExecLoadUnit(LoadUnit& unit) {
  if (unit.loadInfo) return;
  unit.loader.UnloadFile(false);
  if (!CheckDequeue()) return;
  LoadInfo& info = unit.loadInfo.emplace(*Dequeue());

  const std::string name = "/" + info.fileName + BundleExt;
  const std::string key = engine::Text::Replace(info.filePath, BundlePath, "/") + name;
  auto file = FileLoader::Below(FileLoader::GetDocumentsPath(), info.filePath + name);

  daFile& hashes = DataManager::File();
  bool isPresent = file && Files::Exists(*file) && !hashes.isLocalHashExpired(key);
  if (isPresent && info.reqDownloadOnly) return unit.loadInfo.reset();
  auto bytes = isPresent ? Files::Read(*file) : std::nullopt;
  if (bytes && hashes.isFileHashValid(key, *bytes))
    StartRoutine(unit.loader.LoadBinary(std::move(*bytes)));
  else
    info.onDownload = true;
}

void AssetBundleManager::checkErrorRetry(bool doRetry, const LoadInfo& info) {
  for (LoadInfo& each : std::exchange(retryQueue, {})) EnqueueWithoutCheck(std::move(each));
  errorName.clear();
  if (!doRetry) return;
  LoadInfo again = info;
  again.onDownload = again.reqRelease = false;
  again.wwwHandle = -1;
  Enqueue(again);
}

// State of the requests

int AssetBundleManager::BusyUnits() const {
  return static_cast<int>(
      std::ranges::count_if(loadUnit, [](const LoadUnit& unit) { return unit.loadInfo.has_value(); }));
}

int AssetBundleManager::GetLoadRequestNum() const {
  return static_cast<int>(loadQueue.size() + retryQueue.size()) + BusyUnits() + !errorName.empty();
}

bool AssetBundleManager::IsInDownLoading(const LoadInfo& info) const {
  if (!info.reqDownloadOnly) return false;
  auto isSame = [&](const LoadInfo& each) { return each.fileName == info.fileName && each.filePath == info.filePath; };
  return std::ranges::any_of(loadQueue, isSame) ||
         std::ranges::any_of(loadUnit, [&](const LoadUnit& unit) { return unit.loadInfo && isSame(*unit.loadInfo); });
}

bool AssetBundleManager::IsLoadingObject(const std::string& type, const std::string& name, const std::string& path,
                                         bool checkDownload) const {
  auto isIt = [&](const LoadInfo& each) {
    return each.fileType == type && each.fileName == name && (path.empty() || each.filePath == path);
  };
  auto counts = [&](const LoadInfo& each) { return checkDownload || !each.reqDownloadOnly; };
  auto waiting = std::ranges::find_if(loadQueue, isIt);
  if (waiting != loadQueue.end()) return counts(*waiting);
  auto busy =
      std::ranges::find_if(loadUnit, [&](const LoadUnit& unit) { return unit.loadInfo && isIt(*unit.loadInfo); });
  return busy != loadUnit.end() && counts(*busy->loadInfo);
}

// Files and assets

Value AssetBundleManager::GetObject(const std::string& type, const std::string& name, const std::string& path) const {
  auto asset = std::ranges::find_if(objectList, [&](const AssetInfo& each) {
    return each.assetType == type && each.assetName == name && (path.empty() || each.assetPath == path);
  });
  return asset == objectList.end() ? Value() : asset->assetObject;
}

bool AssetBundleManager::IsBundleExist(const std::string& path) {
  auto file = FileOf(path);
  return file && Files::Exists(*file);
}

void AssetBundleManager::DeleteBundle(const std::string& path) {
  if (IsBundleExist(path)) Files::Delete(*FileOf(path));
}

void AssetBundleManager::DownloadRequest(const std::string& type, const std::string& path, const std::string& name,
                                         ePriority, bool) {
  Assert(!path.empty(), fmt::format("[{}]路径不正确 Path:{} File:{}", type, path, name));
  Assert(!name.empty(), fmt::format("[{}]Filename不正确 Path:{} File:{}", type, path, name));
}

void AssetBundleManager::Assert(bool condition, const std::string& msg, const std::source_location& place) {
  if (!condition) UtilLog::LogError("Assertion Failed!! {} - File: {} Line: {}", msg, place.file_name(), place.line());
}

}  // namespace Tolvane
