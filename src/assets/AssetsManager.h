// Loads the game's assets: templates, textures, sounds, scenes and configuration files.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "assets/GLoader.h"
#include "engine/content/Resources.h"
#include "engine/scene/Scenes.h"

namespace Tolvane {

// A resource path such as "UI/Atlas/Spell/Spell00" ignores letter case and file extension. Assets that are not built in
// come from a bundle, which stays open until the kind under which it was first loaded is unloaded.
struct AssetsManager {
  enum class AssetsType {
#define ASSETS_TYPE(name, value) name = value,
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
  };

  // Returns null and logs if it is missing. With a component's type it loads the template and returns the component.
  template <class T>
  static engine::Loaded<T> LoadResources(const std::string& locate, AssetsType sType);
  static Ref<SceneObject> LoadResources(const std::string& locate, AssetsType sType);
  static Ref<SceneObject> LoadAndInstantiate(const std::string& locate, AssetsType sType);  // named like the template
  static Asset<engine::AudioClip> loadAudio(const std::string& resourceName);
  static Asset<engine::Font> LoadFont(const std::string& sFontName);
  static Asset<engine::Atlas> mainAtlas();
  static Asset<engine::Atlas> battleAtlas();

  // Scenes load in the next frame. A missing scene changes nothing, and LoadSceneAsync returns null.
  static void LoadScene(const std::string& sSenceName, engine::SceneMode sMode = engine::SceneMode::Single);
  static std::shared_ptr<engine::SceneLoad> LoadSceneAsync(const std::string& sSenceName,
                                                           engine::SceneMode sMode = engine::SceneMode::Single);
  static void UnloadScene();  // closes the bundles of scenes older than the last single load

  // Configuration files such as "Config/xmlConf/cdn.xml". Nullopt if missing, and for other paths.
  static std::optional<std::string> LoadText(const std::string& sPath);
  static std::optional<std::string> LoadStreamReader(const std::string& sPath);  // without a byte-order mark
  static std::optional<std::string> LoadBytesLua(const std::string& sPath);

  static void UnloadType(AssetsType sType);
  static void UnloadCache();          // all but UnCare, WaitCall, Temp_Acitve and the scripts' own
  static void UnloadCacheWaitCall();  // what the loading screen shows
  static void UnloadByPath(const std::string& sPath);

  // Whether screens release their assets when they close. By default only on devices with little memory.
  static bool isMemoryUnloadOnClose();
  static void SetMemoryUnloadOnClose(bool release);

  static int isStreamingAsset(std::string_view sUrl);  // -1: built in; otherwise the category of its bundle
  using BundleAndName = std::pair<std::string, std::string>;
  static BundleAndName GetRealAssetBundleName(std::string_view locate);  // no name: the bundle's first asset
  static std::string byteEncrypt(std::string sData);                     // every bit inverted

  static void Describe(engine::TypeInfo<AssetsManager>& type);

 private:
  static void Keep(const std::string& bundle, AssetsType sType);
};

template <class T>
engine::Loaded<T> AssetsManager::LoadResources(const std::string& locate, AssetsType sType) {
  if (isStreamingAsset(locate) < 0) return engine::Resources::Load<T>(locate);
  auto [bundle, name] = GetRealAssetBundleName(locate);
  Keep(bundle, sType);
  return GLoader::getObject<T>(bundle, name);
}

}  // namespace Tolvane
