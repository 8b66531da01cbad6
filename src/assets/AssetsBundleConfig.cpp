#include "assets/AssetsBundleConfig.h"

#include <pugixml.hpp>

#include "assets/AssetsManager.h"
#include "assets/AssetsbundleDownloaderCache.h"
#include "assets/servers/NetMsgRouter.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/data/Xml.h"
#include "engine/files/Files.h"

namespace Tolvane {

using engine::Files;

AssetsBundleConfig& AssetsBundleConfig::Instance() { return engine::Services::Get<AssetsBundleConfig>(); }

AssetsBundleConfig::AssetsBundleConfig()
    : versionDomain(NetMsgRouter::Instance().GetDomain(NetMsgRouter::TYPE_VERSION)),
      CDNPath(NetMsgRouter::Instance().GetDomain(NetMsgRouter::TYPE_CDN)) {
  loadXML();
}
AssetsBundleConfig::~AssetsBundleConfig() = default;

void AssetsBundleConfig::loadXML() {
  auto text = AssetsManager::LoadStreamReader("Config/xmlConf/cdn.xml");
  AssetsbundleUtil::WriteLine(Files::PersistentPath() + "/temp.log", "read cdn.xml");
  auto doc = text ? engine::ParseXml(*text) : nullptr;
  if (!doc) return engine::Log::Error("the update goes by the usual names: there is no cdn.xml, or it is broken");
  const std::pair<const char*, std::string*> names[] = {{"version-url", &getVersionURL},
                                                        {"apk-url", &getAPKURL},
                                                        {"index-name", &resFileName},
                                                        {"version-name", &versionFileName},
                                                        {"content-cache", &contentCacheFileName_},
                                                        {"loaded-cache", &loadedCacheFileName_}};
  for (auto [element, name] : names) {
    pugi::xml_attribute value = doc->child("config").child(element).attribute("value");
    if (value && PathOf(value.value()))
      *name = value.value();
    else
      engine::Log::Warning("cdn.xml: <{}> has no name that can be used; it stays {}", element, *name);
  }
}

// The server's name for "/m.assets_list.txt" of version 1.0.0.2 is "/m.assets_list_1.0.0.2.txt".
std::string AssetsBundleConfig::GetIndexURL(const std::string& version) const {
  auto pieces = engine::Text::Split(resFileName, ".");
  std::erase(pieces, "");
  pieces.resize(std::min<size_t>(pieces.size(), 2));
  return fmt::format("{}{}_{}.txt", CDNPath, engine::Text::Join(pieces, "."), version);
}

std::string AssetsBundleConfig::BaseRoot() { return Files::PersistentPath() + "/assetbundle"; }

std::optional<std::string> AssetsBundleConfig::PathOf(std::string_view bundle) {
  return Files::Inside(BaseRoot(), bundle.substr(bundle.starts_with('/')));
}

AssetsbundleDownloaderCache& AssetsBundleConfig::GetSharedCache() {
  if (!cache_) {
    cache_ = std::make_unique<AssetsbundleDownloaderCache>(PathOf(contentCacheFileName_).value(),
                                                           PathOf(loadedCacheFileName_).value());
  }
  return *cache_;
}

}  // namespace Tolvane
