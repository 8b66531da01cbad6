// Downloads the changed bundles into the sandbox, one after the other.
#pragma once

#include <string>

#include "assets/AssetsbundleDownloader.h"
#include "assets/VersionUpdateInfo.h"

namespace Tolvane {

class AssetsbundleDownloadProcesser : public engine::Object {
 public:
  AssetsbundleDownloadProcesser();
  Delegate<void()> onDownloadAll;
  Delegate<void(const std::string& detail)> onDownloadErr;  // ReDownload tries again

  void DownloadNext();
  void ReDownload();

 private:
  void onDownloadProcess();
  void onDownloadComplete(const std::string& content);
  std::string Keep(const std::string& content);  // returns what went wrong, or ""

  VersionUpdateInfo& info_ = VersionUpdateInfo::GetInstance();
  AssetsbundleDownloader downloader_;
  VersionUpdateInfo::File current_;
};

}  // namespace Tolvane
