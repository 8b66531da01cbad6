// Records which files the current update has downloaded.
#pragma once

#include <string>

#include "assets/AssetsbundleUtil.h"
#include "core/Percent.h"

namespace Tolvane {

class AssetsbundleDownloaderCache {
 public:
  AssetsbundleDownloaderCache(std::string contentFileName, std::string loadedFileName);  // empties both files

  BundleIndex ReadContents() const;
  bool AppendToFile(const std::string& md5, const std::string& path);
  void Clear();

  // Nothing calls these.
  bool WriteContents(const BundleIndex& dic) { return AssetsbundleUtil::WriteContents(dic, contentFileName_); }
  Percent ReadPercent() const;
  bool WritePersent(const Percent& percent);

 private:
  std::string contentFileName_, loadedFileName_;
};

}  // namespace Tolvane
