// Keeps the content up to date. What it has downloaded into the sandbox stands in for what was shipped.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

class AssetsbundleAnalyzer;
class AssetsbundleDownloadProcesser;
class VersionComparator;

//   auto& update = AssetsBundle::GetInstance();
//   update.DoExtraInit_IfCDNLoad();  // once the servers are known
//   update.StartCheckVersion({this, &Screen::notify}, {this, &Screen::notifyError});
//   update.StarLoad();               // when the player agrees
class AssetsBundle {
 public:
  static AssetsBundle& GetInstance();
  AssetsBundle();
  ~AssetsBundle();

  // The sandbox copy of a shipped file such as "assetbundle/ui/bag.ab", where there is one.
  std::optional<std::string> GetAssetsBundle(const std::string& path) const;

  static void DropOldSandbox();  // the package is newer than it: at the start, before anything is read from there

  void DoExtraInit_IfCDNLoad();  // makes the sandbox, where there is none that can be used

  // Tells `notify` how many files are to be downloaded, or one of these:
  static constexpr int UP_TO_DATE = 0, NEW_PACKAGE = -1, NO_INDEX = -2;
  // and `notifyError` one of these, then or while it downloads:
  static constexpr int DOWNLOAD_FAILED = 0, NO_VERSION = 1;
  void StartCheckVersion(Delegate<void(int)> notify, Delegate<void(int)> notifyError);
  void Retry();                                  // after NO_INDEX
  bool CheckUpdate() const;                      // only a new package goes on
  const std::string& GetAPKDownloadURL() const;  // then: where it is
  bool isFinalVerReady() const;                  // the version check has accepted this package

  void StarLoad();                                     // downloads, until GetIsDirty
  void ReDownload();                                   // after DOWNLOAD_FAILED
  bool isEnough(int64_t bytes) const { return true; }  // whether there is room for so much
  // kilobytes: all, and those that have come
  int64_t loadSize() const;
  int64_t loadNowSize() const;
  int LoadState() const;  // VersionUpdateInfo::STATE_DOWNLOADING once it has begun
  float loadPer() const;  // the files that have come, against those that are left
  std::string LoadSizeText() const;
  std::string LoadNowSizeText() const;

  // Whether an update has changed the content and nobody has taken notice yet.
  void MarkIsDirty() { isDirty_ = true; }
  void MarkIsDirtyFalse() { isDirty_ = false; }
  bool GetIsDirty() const { return isDirty_; }

  std::string GetVersion() const;  // of the content, to be shown
  void Repair();                   // drops all that was downloaded, and ends the program

 private:
  using STATE = VersionUpdateInfo::STATE;
  void ResetBaseRoot();
  void processState(STATE state);

  Delegate<void(int)> notifyHandler_, notifyErrHandler_;
  std::shared_ptr<VersionComparator> comparator_;
  std::shared_ptr<AssetsbundleAnalyzer> analyzer_;
  std::unique_ptr<AssetsbundleDownloadProcesser> processer_;
  std::string apkURL_;
  bool isDirty_ = false;
};

}  // namespace Tolvane
