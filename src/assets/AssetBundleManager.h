// Loads the bundles of a folder of their own, once they are known to be whole. What is missing is only marked: somebody
// else has to download it.
#pragma once

#include <array>
#include <deque>
#include <optional>
#include <source_location>
#include <string>
#include <vector>

#include "assets/FileLoader.h"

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
    // How it goes.
    bool onDownload = false;  // the file must be downloaded
    bool reqRelease = false;
    int wwwHandle = -1;
  };
  struct LoadUnit {
    FileLoader loader;
    std::optional<LoadInfo> loadInfo;  // none while it is idle
  };
  struct AssetInfo {
    std::string assetType, assetName, assetPath;
    Value assetObject;
    bool isStatic = false;
  };

  static Ref<AssetBundleManager> GetInstance();

  // Requests wait here for one of the units. Low ones leave two units free for the others.
  void Enqueue(LoadInfo info);  // unless the same file is being downloaded
  void EnqueueWithoutCheck(LoadInfo info) { loadQueue.push_back(std::move(info)); }
  bool CheckDequeue() const;          // whether one may start
  std::optional<LoadInfo> Dequeue();  // the most urgent, of these the first
  void ExecLoadUnit(LoadUnit& unit);
  void checkErrorRetry(bool doRetry, const LoadInfo& info);  // tries those again that were held back, and this one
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

  // Only checks what it is given.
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
