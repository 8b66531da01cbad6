// The servers of the content update, and the paths of its files.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

class AssetsbundleDownloaderCache;

// File names come from the configuration file cdn.xml, server addresses from the request router, which must exist.
class AssetsBundleConfig {
 public:
  static AssetsBundleConfig& Instance();
  AssetsBundleConfig();
  ~AssetsBundleConfig();

  std::string versionDomain, CDNPath;                                // the version server and the content server
  std::string getVersionURL = "/getversion", getAPKURL = "/getapk";  // pages of the version server
  std::string GetIndexURL(const std::string& version) const;         // the bundle index of that version
  std::string GetCDNURL(const std::string& fileMD5) const { return CDNPath + "/" + fileMD5; }

  // The sandbox: its files take precedence over the shipped ones of the same name.
  static std::string BaseRoot();
  static std::optional<std::string> PathOf(std::string_view bundle);  // nullopt if it would be outside the sandbox
  std::string IndexPath() const { return PathOf(resFileName).value(); }
  std::string VersionPath() const { return PathOf(versionFileName).value(); }
  std::string resFileName = "/m.assets_list.txt", versionFileName = "/m.version";  // shipped under the same names

  AssetsbundleDownloaderCache& GetSharedCache();

  std::string finalMainVer;  // first three numbers of the content's version; set once the version check has accepted it
  static constexpr bool useGhost = false;  // developer keys and extra log lines

 private:
  void loadXML();

  std::string contentCacheFileName_ = "m.content.cache", loadedCacheFileName_ = "m.loaded.cache";
  std::unique_ptr<AssetsbundleDownloaderCache> cache_;
};

}  // namespace Tolvane
