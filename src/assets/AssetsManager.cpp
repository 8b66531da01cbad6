#include "assets/AssetsManager.h"

#include <malloc.h>

#include <map>
#include <unordered_set>

#include "assets/AtlasPool.h"
#include "assets/BytesAsset.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/files/Settings.h"
#include "engine/native/Device.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Font.h"

namespace Tolvane {
namespace {

using engine::SceneMode, engine::Text::Lower;
using AssetsType = AssetsManager::AssetsType;

struct Kept {
  std::map<AssetsType, std::vector<std::string>> unload;  // bundles by the kind of their first load
  std::unordered_set<std::string> known;                  // those that stand there
  std::vector<std::string> scenes;                        // their bundles, in order of loading
  std::string currentScene;                               // of these, the one last loaded alone
};
Kept& State() { return engine::Services::Get<Kept>(); }

std::string_view WithoutSlash(std::string_view path) { return path.substr(path.starts_with('/')); }

std::string BundleUrl(std::string_view path) {
  return fmt::format("{}/assetbundle/{}.ab", GLoader::streamingAssetsPath(), path);
}

}  // namespace

// Resources

int AssetsManager::isStreamingAsset(std::string_view sUrl) {
  constexpr std::pair<const char*, int> kKinds[] = {
      {"scene/", 0},      {"ui/", 1},       {"kanbanzishi/", 1}, {"prefab/3d/characters/", 2},
      {"characters/", 2}, {"behavior/", 2}, {"guide/", 2},       {"_bind_/", 3},
      {"sounds/", 4}};
  std::string path = Lower(WithoutSlash(sUrl));
  auto kind = std::ranges::find_if(kKinds, [&](const auto& each) { return path.starts_with(each.first); });
  return kind == std::end(kKinds) ? -1 : kind->second;
}

// Files below "_bind_/" share one bundle per folder.
AssetsManager::BundleAndName AssetsManager::GetRealAssetBundleName(std::string_view locate) {
  constexpr std::string_view kNoFolder = "prefab/3d/";  // removed from the paths of characters
  locate = WithoutSlash(locate);
  std::string path = Lower(locate);
  if (path.starts_with("scene/")) return {BundleUrl(path), ""};
  path = path.substr(0, path.rfind('.'));
  for (size_t at; (at = path.find("prefab/3d/characters/")) != path.npos;) path.erase(at, kNoFolder.size());
  std::string name;
  if (path.starts_with("_bind_/")) {
    name = path.substr(path.rfind('/') + 1);
    path.erase(path.rfind('/'));
  }
  return {BundleUrl("assets/resources/" + path), name};
}

void AssetsManager::Keep(const std::string& bundle, AssetsType sType) {
  if (State().known.insert(bundle).second) State().unload[sType].push_back(bundle);
}

Ref<SceneObject> AssetsManager::LoadResources(const std::string& locate, AssetsType sType) {
  return LoadResources<SceneObject>(locate, sType);
}

Ref<SceneObject> AssetsManager::LoadAndInstantiate(const std::string& locate, AssetsType sType) {
  Ref<SceneObject> source = LoadResources(locate, sType);
  if (!source) {
    UtilLog::LogError("Can not initialize a GameObject." + locate);
    return nullptr;
  }
  Ref<SceneObject> object = engine::Instantiate(source);
  object->SetName(source->Name());
  return object;
}

Asset<engine::AudioClip> AssetsManager::loadAudio(const std::string& resourceName) {
  return LoadResources<engine::AudioClip>(resourceName, AssetsType::Audio);
}

Asset<engine::Font> AssetsManager::LoadFont(const std::string& sFontName) {
  return GLoader::getObject<engine::Font>(BundleUrl("ui/font"), sFontName);
}

Asset<engine::Atlas> AssetsManager::mainAtlas() {
  return LoadResources<engine::Atlas>("atlas/ui_atlas/main/main", AssetsType::Atlas);
}

Asset<engine::Atlas> AssetsManager::battleAtlas() {
  return LoadResources<engine::Atlas>("atlas/battle/battle", AssetsType::Atlas);
}

// Scenes

void AssetsManager::LoadScene(const std::string& sSenceName, SceneMode sMode) { LoadSceneAsync(sSenceName, sMode); }

std::shared_ptr<engine::SceneLoad> AssetsManager::LoadSceneAsync(const std::string& sSenceName, SceneMode sMode) {
  std::vector<std::string>& scenes = State().scenes;
  std::string bundle = GetRealAssetBundleName("scene/" + sSenceName).first;
  GLoader::loadAssetBundle(bundle);
  auto load = engine::Scenes::LoadAsync(sSenceName, sMode);
  if (!load) {
    if (std::ranges::count(scenes, bundle) == 0) GLoader::UnloadDependencies(bundle);
    return nullptr;
  }
  if (sMode == SceneMode::Single) {
    State().currentScene = bundle;
    if (!scenes.empty() && scenes.front() == bundle) scenes.erase(scenes.begin());
  }
  scenes.push_back(bundle);
  return load;
}

void AssetsManager::UnloadScene() {
  constexpr size_t kMany = 9;
  std::vector<std::string>& scenes = State().scenes;
  std::string current = std::exchange(State().currentScene, "");
  if (current.empty()) return;
  while (!scenes.empty() && scenes.front() != current) {
    std::string old = scenes.front();
    scenes.erase(scenes.begin());
    if (std::ranges::count(scenes, old) == 0) GLoader::UnloadDependencies(old);  // otherwise it was loaded again
  }
  if (scenes.size() > kMany) UtilLog::LogError("While Scene is Ten");
  engine::Resources::ReclaimUnused();
  malloc_trim(0);  // the small blocks of the old scene
}

// Configuration files

namespace {

template <class Read>
std::optional<std::string> ReadConfig(std::string sPath, Read read) {
  if (sPath.starts_with("/Config")) sPath.erase(0, 1);
  if (!sPath.starts_with("Config")) return std::nullopt;
  std::string bundle = BundleUrl(Lower(sPath.substr(0, sPath.rfind('.'))));
  auto asset = GLoader::getObject<BytesAsset>(bundle);
  if (!asset) return std::nullopt;
  std::string content = read(*asset);
  GLoader::Unload(bundle, true);
  return content;
}

}  // namespace

std::optional<std::string> AssetsManager::LoadText(const std::string& sPath) {
  return ReadConfig(sPath, [](BytesAsset& asset) { return asset.str(); });
}

std::optional<std::string> AssetsManager::LoadStreamReader(const std::string& sPath) {
  return ReadConfig(sPath, [](BytesAsset& asset) { return asset.streamReader(); });
}

std::optional<std::string> AssetsManager::LoadBytesLua(const std::string& sPath) {
  return ReadConfig(sPath, [](BytesAsset& asset) { return asset.bytesEncrypt(); });
}

std::string AssetsManager::byteEncrypt(std::string sData) {
  for (char& each : sData) each = static_cast<char>(~each);
  return sData;
}

// Unloading

namespace {

// Closes the bundles of a kind. Returns false if there are none.
template <class Close>
bool Forget(AssetsType sType, Close close) {
  auto kind = State().unload.extract(sType);
  if (!kind) return false;
  for (const std::string& bundle : kind.mapped()) {
    State().known.erase(bundle);
    close(bundle);
  }
  return true;
}

}  // namespace

void AssetsManager::UnloadType(AssetsType sType) {
  if (Forget(sType, GLoader::UnloadDependencies)) engine::Resources::ReclaimUnused();
}

void AssetsManager::UnloadCache() {
  for (AssetsType each : {AssetsType::Atlas, AssetsType::Effect, AssetsType::Mob, AssetsType::UIPrefab,
                          AssetsType::Audio, AssetsType::Guide}) {
    Forget(each, GLoader::UnloadDependencies);
  }
  auto ofScreens = [] { return State().unload.lower_bound(AssetsType::Temp_1); };
  while (ofScreens() != State().unload.end()) Forget(ofScreens()->first, GLoader::UnloadDependencies);
  AtlasPool::clear();
  engine::Resources::ReclaimUnused();
}

void AssetsManager::UnloadCacheWaitCall() {
  auto close = [](const std::string& bundle) { GLoader::Unload(bundle, true); };
  if (Forget(AssetsType::WaitCall, close)) engine::Resources::ReclaimUnused();
}

void AssetsManager::UnloadByPath(const std::string& sPath) {
  GLoader::UnloadDependencies(GetRealAssetBundleName(sPath).first);
}

namespace {

constexpr const char* kMemoryPolicy = "com.dorn.memory.unload";
constexpr int kKeep = 2, kRelease = 3;

}  // namespace

// Decided once per installation.
bool AssetsManager::isMemoryUnloadOnClose() {
  constexpr int kEnoughMegabytes = 1029;
  if (engine::Settings::GetInt(kMemoryPolicy) < kKeep) {
    SetMemoryUnloadOnClose(engine::Device::MemoryMegabytes() < kEnoughMegabytes);
  }
  return engine::Settings::GetInt(kMemoryPolicy) != kKeep;
}

void AssetsManager::SetMemoryUnloadOnClose(bool release) {
  engine::Settings::SetInt(kMemoryPolicy, release ? kRelease : kKeep);
}

namespace {

// Missing content is nil in scripts.
template <std::optional<std::string> (*load)(const std::string& path)>
Value ForScripts(const std::string& path) {
  auto content = load(path);
  return content ? Value(*content) : Value();
}

template <class T>
engine::Loaded<T> LoadAs(const std::string& locate, AssetsType sType) {
  return AssetsManager::LoadResources<T>(locate, sType);
}

template <class T>
engine::Loaded<T> LoadForActivity(const std::string& locate) {
  return AssetsManager::LoadResources<T>(locate, AssetsType::Temp_Acitve);
}

}  // namespace

void AssetsManager::Describe(engine::TypeInfo<AssetsManager>& type) {
  using engine::Atlas, engine::Texture;
  type.Static("LoadResources", &LoadAs<SceneObject>).Static("LoadAndInstantiate", &LoadAndInstantiate);
  type.Static("loadAudio", &loadAudio).Static("LoadFont", &LoadFont);
  type.Property("mainAtlas", &mainAtlas, nullptr).Property("battleAtlas", &battleAtlas, nullptr);
  type.Static("LoadResourceForLua", &LoadForActivity<SceneObject>).Static("LoadResourceForLua", &LoadAs<SceneObject>);
  type.Static("LoadTextureForLua", &LoadForActivity<Texture>).Static("LoadTextureForLua", &LoadAs<Texture>);
  type.Static("LoadUIAtlasForLua", &LoadAs<Atlas>);
  type.Static("LoadScene", &LoadScene).Static("LoadSceneAsync", &LoadSceneAsync).Static("UnloadScene", &UnloadScene);
  type.Static("LoadText", &ForScripts<&LoadText>).Static("LoadStreamReader", &ForScripts<&LoadStreamReader>);
  type.Static("LoadBytesLua", &ForScripts<&LoadBytesLua>).Static("byteEncrypt", &byteEncrypt);
  type.Static("UnloadType", &UnloadType).Static("UnloadByPath", &UnloadByPath);
  type.Static("UnloadCache", &UnloadCache).Static("UnloadCacheWaitCall", &UnloadCacheWaitCall);
  type.Property("isMemoryUnloadOnClose", &isMemoryUnloadOnClose, &SetMemoryUnloadOnClose);
}

void ProvideAssetsManager() { ManagerCsv::LoadText = &AssetsManager::LoadText; }

}  // namespace Tolvane
