// Opens the bundles of the content with all that they need, and takes objects out of them.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Loaded.h"

namespace engine {
struct BundleManifest;
class Texture;
}  // namespace engine

namespace Tolvane {

// A bundle is known by its full path, streamingAssetsPath() + "/assetbundle/ui/bag.ab"; a copy in the sandbox is read
// in its place. Whoever asks for one holds it, and all that it needs, until he gives it back. Asking again changes
// nothing. What is missing is looked for once, until the manifest is read again.
struct GLoader {
  static const std::string& streamingAssetsPath();  // what came with the program

  // An object by its file's name, without folder and ending, or the first one. None when it is missing.
  template <class T>
  static engine::Loaded<T> getObject(const std::string& sFullUrl, std::string_view sName = "mainAsset") {
    return getAssetBundle(sFullUrl, sName, engine::AnyLoaded::Kind<T>()).template As<T>();
  }
  static void loadAssetBundle(const std::string& sFullUrl);  // for what the engine finds in it by itself: scenes

  static void UnloadDependencies(const std::string& sFullUrl);         // gives it back, with all that it needs
  static void Unload(const std::string& sFullUrl, bool sIsUnloadAll);  // gives back the bundle alone
  static void UnloadAll();                                             // closes all, whoever holds them

  static Asset<engine::BundleManifest> manifest();  // which bundle needs which
  static void ReloadManifest();                     // after new bundles have arrived

  // Opens bundles in turn, and downloads those whose address is none of the content's. Calls back in a later frame,
  // with the number that it answers. What was downloaded is found under its address.
  using FunctionIDSign = Delegate<void(uint32_t)>;
  static uint32_t load(std::vector<std::string> sUrls, FunctionIDSign sListener);
  static float progress();  // of the request under way, 0 to 1; 1 without any
  static int loadingNum();  // bundles that are waited for
  static bool isUrlIner(const std::string& sUrl);
  static bool isHasAsset(const std::string& sUrl);  // was downloaded
  static Asset<engine::Texture> getTexture2D(const std::string& sUrl);

 private:
  static engine::AnyLoaded getAssetBundle(const std::string& sFullUrl, std::string_view sName, const char* type);
};

}  // namespace Tolvane
