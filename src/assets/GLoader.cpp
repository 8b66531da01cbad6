#include "assets/GLoader.h"

#include <optional>
#include <unordered_map>

#include "assets/AssetsBundle.h"
#include "assets/BytesAsset.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::AnyLoaded, engine::Bundle, engine::BundleManifest, engine::Files;

constexpr const char* kFontBundle = "ui/font.ab";  // stays open once something has needed it

struct Taken {
  std::string name;
  const char* type;
  AnyLoaded object;  // none: the bundle has no such thing
};

struct Entry {
  bool asked = false;              // and not given back yet
  std::vector<std::string> needs;  // the bundles that it holds
  int times = 0;                   // how many hold it
  bool read = false;
  std::shared_ptr<Bundle> file;  // none when it could not be read
  std::vector<Taken> taken;
};

struct Loader {
  Loader() { engine::Resources::AddLoader<BytesAsset>("", &BytesAsset::Read); }  // any file can be read as bytes
  std::unordered_map<std::string, Entry> entries;                                // by full path
};

Entry& EntryOf(const std::string& sFullUrl) { return engine::Services::Get<Loader>().entries[sFullUrl]; }

std::string Folder() { return GLoader::streamingAssetsPath() + "/assetbundle/"; }

// The updated copy, or the shipped file.
std::optional<std::string> FileOf(const std::string& sFullUrl) {
  std::string path = sFullUrl.substr(GLoader::streamingAssetsPath().size() + 1);
  auto updated = AssetsBundle::GetInstance().GetAssetsBundle(path);
  return updated ? updated : Files::Inside(GLoader::streamingAssetsPath(), path);
}

void Read(const std::string& sFullUrl) {
  Entry& entry = EntryOf(sFullUrl);
  if (std::exchange(entry.read, true)) return;
  auto file = FileOf(sFullUrl);
  if (file) entry.file = Bundle::Open(*file);
  if (!entry.file) UtilLog::LogError("Error : AssetBundle Unfind = " + file.value_or(sFullUrl));
}

AnyLoaded Find(Bundle& bundle, const std::string& name, const char* type) {
  if (name.empty()) {
    auto all = bundle.FindAll(type);
    return all.empty() ? AnyLoaded() : all[0];
  }
  for (const std::string& asset : bundle.AssetNames()) {
    if (asset.find("/" + name + ".") != asset.npos) return bundle.Find(asset, type);
  }
  return {};
}

AnyLoaded Take(Entry& entry, std::string_view sName, const char* type) {
  if (!entry.file) return {};
  std::string name = sName == "mainAsset" ? "" : engine::Text::Lower(sName);
  for (const Taken& each : entry.taken) {
    if (each.name == name && std::string_view(each.type) == type) return each.object;
  }
  AnyLoaded object = Find(*entry.file, name, type);
  entry.taken.push_back({name, type, object});
  return object;
}

void removeAsset(Entry& entry, bool sIsUnloadAll) {
  entry.taken.clear();
  entry.read = false;
  if (auto file = std::exchange(entry.file, nullptr)) file->Close(sIsUnloadAll);
}

void CloseIfFree(Entry& entry) {
  if (!entry.asked && entry.times == 0) removeAsset(entry, true);
}

}  // namespace

const std::string& GLoader::streamingAssetsPath() { return Files::ShippedPath(); }

AnyLoaded GLoader::getAssetBundle(const std::string& sFullUrl, std::string_view sName, const char* type) {
  loadAssetBundle(sFullUrl);
  return Take(EntryOf(sFullUrl), sName, type);
}

void GLoader::loadAssetBundle(const std::string& sFullUrl) {
  Entry& entry = EntryOf(sFullUrl);
  if (entry.asked && entry.read) return;
  auto known = manifest();
  if (!known || !sFullUrl.starts_with(Folder())) return;  // nobody can tell what it needs
  entry.asked = true;
  if (entry.needs.empty()) {
    for (const std::string& each : known->AllDependencies(sFullUrl.substr(Folder().size()))) {
      entry.needs.push_back(Folder() + each);
      ++EntryOf(entry.needs.back()).times;
    }
  }
  for (const std::string& each : entry.needs) Read(each);
  Read(sFullUrl);
}

void GLoader::UnloadDependencies(const std::string& sFullUrl) {
  Entry& entry = EntryOf(sFullUrl);
  for (const std::string& each : std::exchange(entry.needs, {})) {
    if (each.ends_with(kFontBundle)) continue;
    Entry& needed = EntryOf(each);
    --needed.times;
    CloseIfFree(needed);
  }
  entry.asked = false;
  CloseIfFree(entry);
}

void GLoader::Unload(const std::string& sFullUrl, bool sIsUnloadAll) {
  Entry& entry = EntryOf(sFullUrl);
  entry.asked = false;
  if (entry.times == 0) removeAsset(entry, sIsUnloadAll);
}

Asset<BundleManifest> GLoader::manifest() {
  std::string url = Folder() + "assetbundle";
  Read(url);
  return Take(EntryOf(url), "", AnyLoaded::Kind<BundleManifest>()).As<BundleManifest>();
}

// All that is open is read anew, since any of it may have changed. What was taken from it before lives on.
void GLoader::ReloadManifest() {
  std::vector<std::string> asked;
  for (auto& [url, entry] : std::exchange(engine::Services::Get<Loader>().entries, {})) {
    if (entry.asked && entry.file) asked.push_back(url);
    removeAsset(entry, false);
  }
  for (const std::string& url : asked) loadAssetBundle(url);
}

}  // namespace Tolvane
