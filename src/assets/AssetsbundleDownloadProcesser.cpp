#include "assets/AssetsbundleDownloadProcesser.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleAnalyzer.h"
#include "assets/AssetsbundleDownloaderCache.h"
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"

namespace Tolvane {

AssetsbundleDownloadProcesser::AssetsbundleDownloadProcesser() {
  downloader_.onProcess = {this, &AssetsbundleDownloadProcesser::onDownloadProcess};
  downloader_.onComplete = {this, &AssetsbundleDownloadProcesser::onDownloadComplete};
  downloader_.onError = [this](const std::string& detail) { onDownloadErr(detail); };
}

void AssetsbundleDownloadProcesser::DownloadNext() {
  current_ = info_.Added.front();
  info_.Added.pop_front();
  LogUpdate("Start single file .... " + current_.path);
  downloader_.Download(AssetsBundleConfig::Instance().GetCDNURL(current_.md5), current_.size);
}

void AssetsbundleDownloadProcesser::ReDownload() {
  LogUpdate("Redownload ...");
  downloader_.ReDownload();
}

void AssetsbundleDownloadProcesser::onDownloadProcess() { info_.curentKB = std::min(info_.curentKB + 1, info_.allKB); }

void AssetsbundleDownloadProcesser::onDownloadComplete(const std::string& content) {
  if (std::string fault = Keep(content); !fault.empty()) return onDownloadErr(fault);
  ++info_.count;
  if (!info_.Added.empty()) return DownloadNext();
  info_.count = 0;
  info_.localVersion = info_.remoteIndexVersion;
  LogUpdate("Download all complete ...");
  onDownloadAll();
}

std::string AssetsbundleDownloadProcesser::Keep(const std::string& content) {
  auto& cache = AssetsBundleConfig::Instance().GetSharedCache();
  std::string file = AssetsBundleConfig::PathOf(current_.path).value();
  if (engine::Md5Hex(content) != current_.md5) return current_.path + " came damaged";
  if (!engine::Files::Write(file, content) || !cache.AppendToFile(current_.md5, current_.path))
    return current_.path + " cannot be written";
  LogUpdate("Write to cache file " + current_.md5 + "=" + current_.path);
  if (!info_.Added.empty()) return "";
  if (!AssetsbundleAnalyzer::ResetIndexAndVersion(info_)) return "index and version cannot be written";
  cache.Clear();
  return "";
}

}  // namespace Tolvane
