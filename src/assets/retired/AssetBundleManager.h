// Loads bundles from a folder of their own after checking their hashes. Requests for missing files are only marked for
// download; the download itself is up to the caller.
#pragma once

#include <array>
#include <deque>
#include <optional>
#include <source_location>
#include <string>
#include <vector>

#include "assets/retired/FileLoader.h"

namespace Tolvane {

class AssetBundleManager : public engine::Component {
 public:
  static constexpr const char *BundlePath = "/Bundle/", *BundleExt = ".zwb";

  enum class BundleState { NotFound, FileExists, FileOutOfDate, Loading, OnList };
  enum class ePriority { Low, Normal, High };
  enum class ErrorHandleMode { Default, QueryRetry, TutorialForceRetry = QueryRetry, ForceIgnore };

  struct LoadInfo {
    std::string fileType, filePath, fileName;  // the wanted asset's type, its folder and its name
    ePriority priority = ePriority::Normal;
    bool isStatic = false, ignoreError = false, reqDownloadOnly = false;
    // State of the request.
    bool onDownload = false;  // the file must be downloaded
    bool reqRelease = false;
    int wwwHandle = -1;
  };
  struct LoadUnit {
    FileLoader loader;
    std::optional<LoadInfo> loadInfo;  // nullopt while it is idle
  };
  struct AssetInfo {
    std::string assetType, assetName, assetPath;
    Value assetObject;
    bool isStatic = false;
  };

  static Ref<AssetBundleManager> GetInstance();

  // Requests wait here for a free unit. Requests of low priority leave two units free.
  void Enqueue(LoadInfo info);  // does nothing if the same file is already being downloaded
  void EnqueueWithoutCheck(LoadInfo info) { loadQueue.push_back(std::move(info)); }
  bool CheckDequeue() const;          // whether a request may start
  std::optional<LoadInfo> Dequeue();  // the oldest request of the highest priority
  void ExecLoadUnit(LoadUnit& unit);
  void checkErrorRetry(bool doRetry, const LoadInfo& info);  // queues held-back requests again, and `info` if asked
  void CancelRequestAll() { loadQueue.clear(); }

  int GetLoadRequestNum() const;
  bool IsInDownLoading(const LoadInfo& info) const;
  bool IsLoadingObject(const std::string& type, const std::string& name, const std::string& path,
                       bool checkDownload) const;
  Value GetObject(const std::string& type, const std::string& name, const std::string& path = "") const;
  BundleState GetStatus(const std::string& type, const std::string& name, const std::string& path) const {
    return BundleState::FileExists;
  }
  static bool IsBundleExist(const std::string& path);
  static void DeleteBundle(const std::string& path);

  // Only checks its arguments.
  static void DownloadRequest(const std::string& type, const std::string& path, const std::string& name, ePriority pri,
                              bool ignoreErr);
  static void Assert(bool condition, const std::string& msg,
                     const std::source_location& place = std::source_location::current());

  std::deque<LoadInfo> loadQueue;
  std::vector<LoadInfo> retryQueue;  // held back after an error
  std::string errorName;             // of the request that failed
  std::array<LoadUnit, 5> loadUnit;
  std::vector<AssetInfo> objectList;
  ErrorHandleMode downloadErrorHandleMode = ErrorHandleMode::QueryRetry;

 private:
  int BusyUnits() const;
};

}  // namespace Tolvane
