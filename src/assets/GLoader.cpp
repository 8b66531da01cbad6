/*
 * Opens bundles together with their dependencies, hands out objects from them and closes bundles
 * that are no longer in use. A table by full path records whether a bundle was asked for and how
 * many others need it; both must lapse before CloseIfFree closes it. The manifest supplies the
 * dependencies, so it is read before other bundles. A queue of requests sits on top: LoadNext
 * works through one request at a time, opening shipped bundles directly and downloading the rest,
 * then calls the listener.
 */
#include "assets/GLoader.h"

#include <deque>
#include <optional>
#include <unordered_map>

#include "assets/AssetsBundle.h"
#include "assets/BytesAsset.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/files/Files.h"
#include "engine/http/Http.h"
#include "engine/render/Texture.h"

namespace Tolvane {
namespace {

using engine::AnyLoaded, engine::Bundle, engine::BundleManifest, engine::Files;

constexpr const char* kFontBundle = "ui/font.ab";  // never closed as a dependency

struct Taken {
  std::string name;
  const char* type;
  AnyLoaded object;  // null if the bundle has no such object
};

struct Entry {
  bool asked = false;              // and not given back yet
  std::vector<std::string> needs;  // dependencies kept open by this bundle
  int times = 0;                   // how many bundles depend on it
  bool read = false;
  std::shared_ptr<Bundle> file;  // null if it could not be opened
  std::vector<Taken> taken;
};

struct Loader {
  Loader() { engine::Resources::AddLoader<BytesAsset>("", &BytesAsset::Read); }  // any file can be read as bytes
  std::unordered_map<std::string, Entry> entries;                                // by full path
};

// Creates the entry on first use. References to entries survive later insertions, so callers may
// hold one while adding others.
Entry& EntryOf(const std::string& sFullUrl) { return engine::Services::Get<Loader>().entries[sFullUrl]; }

std::string Folder() { return GLoader::streamingAssetsPath() + "/assetbundle/"; }

std::shared_ptr<Bundle> Open(const std::optional<std::string>& file) { return file ? Bundle::Open(*file) : nullptr; }

// If the updated copy is damaged, the shipped file is used: the player can then still reach the repair button.
void Read(const std::string& sFullUrl) {
  Entry& entry = EntryOf(sFullUrl);
  // The flag is set even if opening fails, so a missing bundle is not tried again until
  // removeAsset resets it.
  if (std::exchange(entry.read, true)) return;
  // Leaves the part after the shipped folder and its slash, such as "assetbundle/ui/bag.ab".
  const std::string path = sFullUrl.substr(GLoader::streamingAssetsPath().size() + 1);
  entry.file = Open(AssetsBundle::GetInstance().GetAssetsBundle(path));
  if (!entry.file) entry.file = Open(Files::Inside(GLoader::streamingAssetsPath(), path));
  if (!entry.file) UtilLog::LogError("Error : AssetBundle Unfind = " + sFullUrl);
}

AnyLoaded Find(Bundle& bundle, const std::string& name, const char* type) {
  if (name.empty()) {
    auto all = bundle.FindAll(type);
    return all.empty() ? AnyLoaded() : all[0];
  }
  for (const std::string& asset : bundle.AssetNames()) {
    // The slash and the dot make the whole file name match: "bag" finds "ui/bag.prefab" but not
    // "ui/bigbag.prefab".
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
  // A null result is remembered as well, so a fruitless search is not repeated while the bundle
  // stays open.
  entry.taken.push_back({name, type, object});
  return object;
}

// With sIsUnloadAll false, objects already loaded from the bundle stay valid. `needs` and `times`
// are left alone, as other entries' counts depend on them.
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
  // Returns before opening anything. A bundle that Download has put into the table can still be
  // read by getAssetBundle.
  if (!known || !sFullUrl.starts_with(Folder())) return;  // its dependencies are unknown
  entry.asked = true;
  // Unload keeps `needs`, so a bundle that is loaded again must not count its dependencies a
  // second time.
  if (entry.needs.empty()) {
    for (const std::string& each : known->AllDependencies(sFullUrl.substr(Folder().size()))) {
      entry.needs.push_back(Folder() + each);
      ++EntryOf(entry.needs.back()).times;
    }
  }
  for (const std::string& each : entry.needs) Read(each);
  Read(sFullUrl);
}

// Gives back the bundle and its hold on the dependencies. If two bundles need a third, its count
// goes from 2 to 1 and then to 0, and it closes at 0 unless it was asked for itself. Emptying
// `needs` first keeps a repeated call from counting down twice.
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

// A bundle that others depend on stays open, and this bundle's own dependencies stay held until
// UnloadDependencies.
void GLoader::Unload(const std::string& sFullUrl, bool sIsUnloadAll) {
  Entry& entry = EntryOf(sFullUrl);
  entry.asked = false;
  if (entry.times == 0) removeAsset(entry, sIsUnloadAll);
}

void GLoader::UnloadAll() {
  for (auto& [url, entry] : std::exchange(engine::Services::Get<Loader>().entries, {})) removeAsset(entry, true);
  engine::Resources::ReclaimUnused();
}

Asset<BundleManifest> GLoader::manifest() {
  std::string url = Folder() + "assetbundle";
  // Read directly, because loadAssetBundle calls this method and would recurse without end.
  Read(url);
  return Take(EntryOf(url), "", AnyLoaded::Kind<BundleManifest>()).As<BundleManifest>();
}

// Reopens all bundles, since any of them may have changed. Objects loaded before remain valid.
void GLoader::ReloadManifest() {
  std::vector<std::string> asked;
  // Taking the whole table out drops the old dependency lists and counts, so that loadAssetBundle
  // builds them from the new manifest. Bundles open merely as dependencies are not listed in
  // `asked`; they return through the bundles that need them.
  for (auto& [url, entry] : std::exchange(engine::Services::Get<Loader>().entries, {})) {
    if (entry.asked && entry.file) asked.push_back(url);
    removeAsset(entry, false);
  }
  for (const std::string& url : asked) loadAssetBundle(url);
}

// Requests

namespace {

struct GLoaderData {
  std::vector<std::string> fullUrl;
  GLoader::FunctionIDSign listener;
  uint32_t idSign;
  size_t done = 0;  // of the bundles
};
struct Queue {
  std::deque<GLoaderData> loadDataArr;  // the first one is in progress
  uint32_t IDSign = 0;
};
Queue& Requests() { return engine::Services::Get<Queue>(); }

void LoadNext();

void Download(const std::string& url) {
  auto www = engine::HttpRequest::Create("GET", url);
  www->done = [url](engine::HttpRequest& reply) {
    bool isThere = reply.State() == engine::HttpState::Finished && reply.Status() / 100 == 2;
    if (isThere) EntryOf(url).file = Bundle::FromBytes(reply.Body(), url);
    if (!isThere) engine::Log::Error("GLoaderError : URL = {}/ ErrorCode = {}{}", url, reply.Status(), reply.Error());
    // The front is still the request that started this download, as LoadNext returned without
    // removing it. A failed download counts as done too, so it cannot block the queue.
    ++Requests().loadDataArr.front().done;
    LoadNext();
  };
  www->Send();
}

void LoadNext() {
  auto& requests = Requests().loadDataArr;
  // Resumes at `done`, where the last download left off. Shipped bundles and those already
  // downloaded are passed in the same run; a new download leaves the loop, and its reply calls
  // LoadNext again.
  for (GLoaderData& now = requests.front(); now.done < now.fullUrl.size(); ++now.done) {
    const std::string& url = now.fullUrl[now.done];
    if (GLoader::isUrlIner(url))
      GLoader::loadAssetBundle(url);
    else if (!GLoader::isHasAsset(url))
      return Download(url);
  }
  GLoaderData complete = std::move(requests.front());
  requests.pop_front();
  // Must come before the listener. If the queue is empty and the listener calls load, load posts
  // LoadNext itself; a check made afterwards would post it a second time.
  if (!requests.empty()) engine::MainThread::Post(&LoadNext);
  complete.listener(complete.idSign);
}

}  // namespace

uint32_t GLoader::load(std::vector<std::string> sUrls, FunctionIDSign sListener) {
  std::erase(sUrls, "");
  auto& [requests, IDSign] = Requests();
  // Posting rather than calling lets the caller receive the id before the listener runs. While the
  // queue is not empty, LoadNext is already scheduled or waiting for a download.
  if (requests.empty()) engine::MainThread::Post(&LoadNext);
  requests.push_back({std::move(sUrls), std::move(sListener), IDSign});
  return IDSign++;
}

// Covers the request in progress, not the whole queue: 1 of 4 bundles done gives 0.25. Without a
// request, or with an empty one, it is 1.
float GLoader::progress() {
  const auto& requests = Requests().loadDataArr;
  if (requests.empty() || requests.front().fullUrl.empty()) return 1;
  return static_cast<float>(requests.front().done) / static_cast<float>(requests.front().fullUrl.size());
}

// Counts over the whole queue: a request with 1 of 4 done and a waiting one with 2 give 5.
int GLoader::loadingNum() {
  size_t number = 0;
  for (const GLoaderData& each : Requests().loadDataArr) number += each.fullUrl.size() - each.done;
  return static_cast<int>(number);
}

bool GLoader::isUrlIner(const std::string& sUrl) {
  return sUrl.empty() || sUrl.find(streamingAssetsPath()) != sUrl.npos;
}

// Tells whether a downloaded bundle is present; shipped paths give false even while they are open.
bool GLoader::isHasAsset(const std::string& sUrl) { return !isUrlIner(sUrl) && EntryOf(sUrl).file; }

Asset<engine::Texture> GLoader::getTexture2D(const std::string& sUrl) { return getObject<engine::Texture>(sUrl); }

}  // namespace Tolvane
