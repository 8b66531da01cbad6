#include "engine/content/pack/Packer.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/content/Library.h"
#include "engine/content/ZipFile.h"
#include "engine/content/pack/SourceFiles.h"
#include "engine/content/pack/TemplateCheck.h"
#include "engine/content/pack/TextCheck.h"
#include "engine/content/pack/pictures/Pictures.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

constexpr const char* kResources = "resources.ab";  // tells a packed folder from any other
constexpr const char* kManifest = "assetbundle/assetbundle";

// "ui/icons.ab/star.png" is the asset "ui/icons/star.png" of the bundle "ui/icons.ab".
struct Placing {
  std::string asset, bundle;
  bool inFolder;
};
Placing Place(const std::string& source) {
  size_t folder = source.find(".ab/");
  if (folder != source.npos)
    return {source.substr(0, folder) + source.substr(folder + 3), Text::Lower(source.substr(0, folder + 3)), true};
  size_t ending = Library::Instance().EndingOf(source).size();
  return {source, Text::Lower(source.substr(0, source.size() - ending)) + ".ab", false};
}

void WriteFile(const fs::path& file, std::string_view bytes) {
  fs::create_directories(file.parent_path());
  std::ofstream to(file, std::ios::binary);
  to.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  to.close();
  if (!to) throw std::runtime_error("cannot write " + file.string());
}

class Packing : public ContentWatcher {
 public:
  Packing(const std::string& content, Pictures& pictures)
      : pictures_(pictures),
        resourceFiles_(content, "resources", pictures),
        bundleFiles_(content, "assetbundle", pictures),
        shippedFiles_(content, "files", pictures) {
    Library& library = Library::Instance();
    library.Watch(this);
    resources_ = std::make_shared<Shelf>(
        resourceFiles_.Names(), [this](const std::string& file) { return resourceFiles_.Read(file); }, "resources/");
    library.SetBuiltIn(resources_);

    std::vector<std::string> assets;
    for (const std::string& source : bundleFiles_.Names()) {
      Placing place = Place(source);
      assets.push_back(place.asset);
      bundleOf_[place.asset] = place;
      if (place.inFolder) folders_.insert(source.substr(0, source.find(".ab/")));
    }
    bundled_ = std::make_shared<Shelf>(
        assets, [this](const std::string& file) { return bundleFiles_.Read(SourceOf(file)); }, "assetbundle/");
    library.Open(bundled_);
  }
  ~Packing() override { Library::Instance().Watch(nullptr); }

  // Reads everything in every way it can be read, to learn what names what.
  void Check() {
    for (const auto& shelf : {resources_, bundled_}) {
      for (auto& asset : shelf->Assets()) {
        if (IsText(asset->file)) CheckText(asset->Where(), shelf->Read(asset->file));
        for (const std::string& type : Library::Instance().TypesOf(*asset)) {
          const AnyLoaded loaded = Library::Instance().Load(*asset, type.c_str());
          if (!loaded.root) continue;
          for (const std::string& fault : CheckTemplate(loaded.root)) OnFault(asset->Where() + ": " + fault);
        }
      }
    }
    for (const std::string& file : shippedFiles_.Names()) {
      if (IsText(file)) CheckText("files/" + file, shippedFiles_.Read(file));
    }
  }

  void Write(const fs::path& target, std::string_view version) {
    WriteFile(target / kResources, Zip(kResources, Assets(*resources_)));
    std::map<std::string, std::vector<const StoredAsset*>> bundles;
    for (const StoredAsset* asset : Assets(*bundled_)) {
      const Placing& place = bundleOf_[asset->file];
      auto& bundle = bundles[place.bundle];
      if (!bundle.empty() && !place.inFolder)
        OnFault(asset->Where() + " and " + bundle[0]->Where() + " would both become " + place.bundle);
      bundle.push_back(asset);
    }

    std::string list;
    auto write = [&](const std::string& name, const Bytes& bytes) {
      WriteFile(target / "assetbundle" / name, bytes);
      list += Md5Hex(bytes) + "=/" + name + ":" + std::to_string(bytes.size()) + "\n";
    };
    Json manifest = Json::object();
    for (const auto& [name, assets] : bundles) {
      write(name, Zip(name, assets));
      manifest[name] = Needs(name, assets);
    }
    std::string file = "assetbundle.manifest.json";
    write("assetbundle", ZipFile::Write({{"bundle.json", Json({{"bundle", kManifest}, {"assets", {file}}}).dump()},
                                         {file, manifest.dump()}}));

    for (const std::string& each : shippedFiles_.Names())
      WriteFile(target / each, shippedFiles_.Read(each).value_or(""));
    if (version.empty()) return;
    WriteFile(target / "m.version", std::string(version) + "\n");
    WriteFile(target / "m.assets_list.txt", list);
  }

  void OnFault(const std::string& text) override {
    if (std::ranges::find(faults, text) == faults.end()) faults.push_back(text);
  }
  void OnUse(const StoredAsset& user, const StoredAsset& used) override {
    if (&user == &used) return;
    uses_[&user].insert(&used);
    used_.insert(&used);
  }
  void OnReadBeside(const StoredAsset& user, const std::string& file) override {
    beside_[&user].insert(file);
    readBeside_.insert({user.shelf, file});
  }

  std::vector<std::string> faults;

 private:
  static bool IsText(const std::string& file) { return file.ends_with(".json") || file.ends_with(".xml"); }
  void CheckText(const std::string& file, const std::optional<Bytes>& text) {
    if (const auto slip = FindSlip(file, text.value_or(""))) OnFault(*slip);
  }

  std::string SourceOf(const std::string& asset) const {
    for (const std::string& folder : folders_) {
      if (asset.starts_with(folder + "/")) return folder + ".ab" + asset.substr(folder.size());
    }
    return asset;
  }

  // Without the files that only others read.
  std::vector<const StoredAsset*> Assets(Shelf& shelf) const {
    std::vector<const StoredAsset*> assets;
    for (const auto& asset : shelf.Assets()) {
      if (used_.contains(asset.get()) || !readBeside_.contains({&shelf, asset->file})) assets.push_back(asset.get());
    }
    return assets;
  }

  Bytes Zip(const std::string& bundle, const std::vector<const StoredAsset*>& assets) {
    Json list = {{"bundle", bundle}, {"assets", Json::array()}};
    std::set<std::string> names;
    for (const StoredAsset* asset : assets) {
      list["assets"].push_back(asset->file);
      names.insert(asset->file);
      if (auto beside = beside_.find(asset); beside != beside_.end())
        names.insert(beside->second.begin(), beside->second.end());
    }
    std::vector<std::pair<std::string, Bytes>> files = {{"bundle.json", list.dump()}};
    for (const std::string& name : names) {
      if (auto bytes = assets[0]->shelf->Read(name)) files.emplace_back(name, pictures_.Pack(std::move(*bytes)));
    }
    return ZipFile::Write(files);
  }

  std::vector<std::string> Needs(const std::string& bundle, const std::vector<const StoredAsset*>& assets) {
    std::set<std::string> needs;
    std::set<const StoredAsset*> followed;
    for (const StoredAsset* asset : assets) AddNeeds(*asset, followed, needs);
    needs.erase(bundle);
    return {needs.begin(), needs.end()};
  }

  // Built-in parts bring what they need from bundles to those who use them.
  void AddNeeds(const StoredAsset& asset, std::set<const StoredAsset*>& followed, std::set<std::string>& needs) {
    for (const StoredAsset* used : uses_[&asset]) {
      if (used->shelf == bundled_.get())
        needs.insert(bundleOf_[used->file].bundle);
      else if (followed.insert(used).second)
        AddNeeds(*used, followed, needs);
    }
  }

  Pictures& pictures_;
  SourceFiles resourceFiles_, bundleFiles_, shippedFiles_;
  std::shared_ptr<Shelf> resources_, bundled_;
  std::map<std::string, Placing> bundleOf_;  // by asset
  std::set<std::string> folders_;            // that are one bundle, without their ".ab"
  std::map<const StoredAsset*, std::set<const StoredAsset*>> uses_;
  std::map<const StoredAsset*, std::set<std::string>> beside_;
  std::set<const StoredAsset*> used_;
  std::set<std::pair<const Shelf*, std::string>> readBeside_;
};

}  // namespace

std::vector<std::string> Packer::Pack(const std::string& content, const std::string& target, std::string_view version) {
  if (target.size() > 1 && target.ends_with('/')) return Pack(content, target.substr(0, target.size() - 1), version);
  if (!Files::IsFolder(content)) return {"there is no folder " + content};
  if (fs::exists(target) && !fs::is_empty(target) && !fs::exists(fs::path(target) / kResources)) {
    return {target + " holds other things than packed content"};
  }
  Pictures pictures(content, target + ".cache");
  Packing packing(content, pictures);
  packing.Check();
  fs::path fresh = target + ".new", old = target + ".old";
  try {
    fs::remove_all(fresh);
    if (packing.faults.empty()) packing.Write(fresh, version);
    if (packing.faults.empty()) {
      fs::remove_all(old);
      if (fs::exists(target)) fs::rename(target, old);
      fs::rename(fresh, target);
      pictures.Cache().RemoveUnkept();
    }
  } catch (const std::exception& error) {
    packing.OnFault(error.what());
  }
  std::error_code ignored;
  fs::remove_all(fresh, ignored);
  fs::remove_all(old, ignored);
  return packing.faults;
}

}  // namespace engine
