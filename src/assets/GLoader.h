// Opens the bundles of the content with all that they need, and takes objects out of them.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/content/Loaded.h"

namespace engine {
struct BundleManifest;
}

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

  static Asset<engine::BundleManifest> manifest();  // which bundle needs which
  static void ReloadManifest();                     // after new bundles have arrived

 private:
  static engine::AnyLoaded getAssetBundle(const std::string& sFullUrl, std::string_view sName, const char* type);
};

}  // namespace Tolvane
