// Opens asset bundles together with their dependencies, and loads objects from them.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Loaded.h"

namespace Tolvane {

// A bundle is named by its full path, streamingAssetsPath() + "/assetbundle/ui/bag.ab"; an updated copy in the sandbox
// is read instead. Loading from a bundle keeps it and its dependencies open until it is unloaded; loading again changes
// nothing. A missing bundle is searched for once, until the manifest is reloaded.
struct GLoader {
  static const std::string& streamingAssetsPath();  // the folder of the shipped files

  // The object with this file name, without folder and extension, or the first one. Null if it is missing.
  template <class T>
  static engine::Loaded<T> getObject(const std::string& sFullUrl, std::string_view sName = "mainAsset") {
    return getAssetBundle(sFullUrl, sName, engine::AnyLoaded::Kind<T>()).template As<T>();
  }
  static void loadAssetBundle(const std::string& sFullUrl);  // for scenes, which the engine then finds by itself

  static void UnloadDependencies(const std::string& sFullUrl);         // releases the bundle and its dependencies
  static void Unload(const std::string& sFullUrl, bool sIsUnloadAll);  // releases only the bundle
  static void UnloadAll();                                             // closes all bundles, also those in use

  static Asset<engine::BundleManifest> manifest();  // the dependencies of all bundles
  static void ReloadManifest();                     // after an update

  // Opens bundles one after the other, and downloads those whose address is not below streamingAssetsPath(). Calls back
  // in a later frame with the returned request id. A downloaded bundle is found under its address.
  using FunctionIDSign = Delegate<void(uint32_t)>;
  static uint32_t load(std::vector<std::string> sUrls, FunctionIDSign sListener);
  static float progress();  // of the current request, 0 to 1; 1 if there is none
  static int loadingNum();  // bundles still to be loaded
  static bool isUrlIner(const std::string& sUrl);
  static bool isHasAsset(const std::string& sUrl);  // whether it was downloaded
  static Asset<engine::Texture> getTexture2D(const std::string& sUrl);

 private:
  static engine::AnyLoaded getAssetBundle(const std::string& sFullUrl, std::string_view sName, const char* type);
};

}  // namespace Tolvane
