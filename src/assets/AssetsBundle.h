// Updates the content. Files downloaded into the sandbox take precedence over the shipped ones.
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

  // The path of the sandbox copy of a shipped file such as "assetbundle/ui/bag.ab"; nullopt if there is none.
  std::optional<std::string> GetAssetsBundle(const std::string& path) const;
  bool Exists(const std::string& path) const;  // there, or among the shipped files

  static void DropOldSandbox();  // if the package is newer; call it before anything is read from the sandbox
  static void DropSandbox();     // the game goes on with the shipped content

  void DoExtraInit_IfCDNLoad();  // also creates the sandbox if there is no usable one

  // Calls `notify` with the number of files to download, or with one of these:
  static constexpr int UP_TO_DATE = 0, NEW_PACKAGE = -1, NO_INDEX = -2;
  // and `notifyError` with one of these, also during the download:
  static constexpr int DOWNLOAD_FAILED = 0, NO_VERSION = 1;
  void StartCheckVersion(Delegate<void(int)> notify, Delegate<void(int)> notifyError);
  void Retry();                                  // after NO_INDEX
  bool CheckUpdate() const;                      // whether a new package has to be installed
  const std::string& GetAPKDownloadURL() const;  // the page with the new package
  bool isFinalVerReady() const;                  // whether the version check has accepted this package

  void StarLoad();    // starts the download; it is complete when GetIsDirty returns true
  void ReDownload();  // after DOWNLOAD_FAILED
  bool isEnough(int64_t bytes) const { return true; }  // whether there is enough disk space
  // Kilobytes to download, and kilobytes received.
  int64_t loadSize() const;
  int64_t loadNowSize() const;
  int LoadState() const;  // VersionUpdateInfo::STATE_DOWNLOADING once the download has started
  float loadPer() const;  // files received, divided by files left
  std::string LoadSizeText() const;
  std::string LoadNowSizeText() const;

  // Whether an update has changed the content and the routes have not been reloaded yet.
  void MarkIsDirty() { isDirty_ = true; }
  void MarkIsDirtyFalse() { isDirty_ = false; }
  bool GetIsDirty() const { return isDirty_; }

  std::string GetVersion() const;  // of the content, for display
  void Repair();                   // deletes all downloaded files and quits

 private:
  using STATE = VersionUpdateInfo::STATE;
  void ResetBaseRoot();
  bool DropUnfinishedUpdate();
  void processState(STATE state);

  Delegate<void(int)> notifyHandler_, notifyErrHandler_;
  std::shared_ptr<VersionComparator> comparator_;
  std::shared_ptr<AssetsbundleAnalyzer> analyzer_;
  std::unique_ptr<AssetsbundleDownloadProcesser> processer_;
  std::string apkURL_;
  bool isDirty_ = false;
};

}  // namespace Tolvane
