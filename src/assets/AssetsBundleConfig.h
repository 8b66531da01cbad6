// Where the update finds its servers, and where it keeps what it has fetched.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

class AssetsbundleDownloaderCache;

// The names come from the configuration file cdn.xml, the servers from the request router, which has to stand.
class AssetsBundleConfig {
 public:
  static AssetsBundleConfig& Instance();
  AssetsBundleConfig();
  ~AssetsBundleConfig();

  std::string versionDomain, CDNPath;                                // the servers of versions and of content
  std::string getVersionURL = "/getversion", getAPKURL = "/getapk";  // of the first
  std::string GetIndexURL(const std::string& version) const;         // the list of that version's bundles
  std::string GetCDNURL(const std::string& fileMD5) const { return CDNPath + "/" + fileMD5; }

  // The sandbox: its files stand in for the shipped ones of the same name.
  static std::string BaseRoot();
  static std::optional<std::string> PathOf(std::string_view bundle);  // none when it would lie outside
  std::string IndexPath() const { return PathOf(resFileName).value(); }
  std::string VersionPath() const { return PathOf(versionFileName).value(); }
  std::string resFileName = "/m.assets_list.txt", versionFileName = "/m.version";  // also of the shipped ones

  AssetsbundleDownloaderCache& GetSharedCache();

  std::string finalMainVer;  // the package's part of the content's version, once the version check has accepted it
  static constexpr bool useGhost = false;  // the developers' keys and log lines

 private:
  void loadXML();

  std::string contentCacheFileName = "m.content.cache", loadedCacheFileName = "m.loaded.cache";
  std::unique_ptr<AssetsbundleDownloaderCache> cache_;
};

}  // namespace Tolvane
