/*
 * Keeps two small text files: one gets a line per downloaded file, the other holds a progress as
 * "loaded/all". Constructing an object empties both, so its records start anew.
 */
#include "assets/AssetsbundleDownloaderCache.h"

#include "config/TextFile.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace Tolvane {

using engine::Files;

AssetsbundleDownloaderCache::AssetsbundleDownloaderCache(std::string contentFileName, std::string loadedFileName)
    : contentFileName_(std::move(contentFileName)), loadedFileName_(std::move(loadedFileName)) {
  Clear();
}

// A missing or malformed file yields an empty index, as if nothing had been downloaded.
BundleIndex AssetsbundleDownloaderCache::ReadContents() const {
  return AssetsbundleUtil::ContentToDic(ReadTextFile(contentFileName_).value_or("")).value_or(BundleIndex());
}

bool AssetsbundleDownloaderCache::AppendToFile(const std::string& md5, const std::string& path) {
  // ContentToDic demands a size, so -1 fills its place. One leading slash is dropped: "/ui/bag.ab"
  // is recorded as "ui/bag.ab:-1".
  return AssetsbundleUtil::WriteLine(contentFileName_,
                                     fmt::format("{}={}:-1", md5, path.substr(path.starts_with('/'))));
}

void AssetsbundleDownloaderCache::Clear() {
  Files::Write(contentFileName_, "");
  Files::Write(loadedFileName_, "");
}

Percent AssetsbundleDownloaderCache::ReadPercent() const {
  auto sides = engine::Text::Split(ReadTextFile(loadedFileName_).value_or(""), "/");
  auto loaded = engine::Text::ToInt64(sides.front()), all = engine::Text::ToInt64(sides.back());
  return loaded && all ? Percent{*loaded, *all} : Percent();
}

bool AssetsbundleDownloaderCache::WritePersent(const Percent& percent) {
  return Files::Write(loadedFileName_, fmt::format("{}/{}", percent.loaded, percent.all));
}

}  // namespace Tolvane
