/*
 * Keeps the list of a bundle's files and finds assets in it by file name or by path, without
 * reading them. Names are put in lower case once, when the shelf is made, and queries are put in
 * the same form. Whether an asset suits a type is asked of the Library, so one path may stand for
 * several files.
 */
#include "engine/content/Shelf.h"

#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/content/Library.h"
#include "engine/content/ZipFile.h"

namespace engine {
namespace {

constexpr std::string_view kResources = "assets/resources/";

// Expects lower case. If ".png" is a known ending, "game/assets/resources/ui/cell.png" becomes
// "ui/cell"; a name outside such a folder loses only its ending.
std::string PathOf(std::string_view name) {
  size_t begin = name.find(kResources);
  if (begin != name.npos) name.remove_prefix(begin + kResources.size());
  return std::string(name.substr(0, name.size() - Library::Instance().EndingOf(name).size()));
}

}  // namespace

std::string StoredAsset::Where() const { return shelf->Folder() + file; }

Shelf::Shelf(const std::vector<std::string>& files, ReadFile read, std::string folder)
    : read_(std::move(read)), folder_(std::move(folder)) {
  for (const std::string& file : files) {
    std::string name = Text::Lower(file);
    // Each asset has its own allocation, so the pointers in byPath_ stay right while assets_
    // grows.
    auto& asset = assets_.emplace_back(new StoredAsset{this, file, name, PathOf(name)});
    names_.push_back(name);
    byPath_[asset->path].push_back(asset.get());
    std::string whole = name.substr(0, name.size() - Library::Instance().EndingOf(name).size());
    // An asset in a resources folder is found by its short and its whole path. Elsewhere both are
    // equal, and a second entry would be a duplicate.
    if (whole != asset->path) byPath_[whole].push_back(asset.get());
  }
}

std::shared_ptr<Shelf> Shelf::Open(std::shared_ptr<ZipFile> zip) {
  auto list = zip ? zip->Read("bundle.json") : std::nullopt;
  if (!list) return nullptr;
  // With false as the last argument a syntax error gives a discarded value instead of an
  // exception, and is_object refuses that.
  auto json = nlohmann::json::parse(*list, nullptr, false);
  if (!json.is_object() || !json["assets"].is_array()) return nullptr;
  std::vector<std::string> files;
  for (const auto& each : json["assets"]) {
    if (!each.is_string()) return nullptr;
    files.push_back(each);
  }
  // The reader shares the zip and so keeps it open as long as the shelf lives.
  return std::make_shared<Shelf>(files, [zip](const std::string& name) { return zip->Read(name); });
}

StoredAsset* Shelf::FindName(std::string_view name, const char* typeName) {
  std::string lower = Text::Lower(name);
  for (auto& asset : assets_) {
    if (asset->name == lower && Library::Instance().CanLoad(*asset, typeName)) return asset.get();
  }
  return FindPath(lower, typeName);
}

StoredAsset* Shelf::FindPath(std::string_view path, const char* typeName) {
  std::string lower = Text::Lower(path.starts_with('/') ? path.substr(1) : path);
  std::string_view ending = Library::Instance().EndingOf(lower);
  // The full text comes first, so that a path with a dot in it is not cut too early.
  for (size_t length : {lower.size(), lower.size() - ending.size()}) {
    auto found = byPath_.find(lower.substr(0, length));
    if (found == byPath_.end()) continue;
    for (StoredAsset* asset : found->second) {
      if (Library::Instance().CanLoad(*asset, typeName)) return asset;
    }
  }
  return nullptr;
}

void Shelf::DropLoaded() {
  for (auto& asset : assets_) asset->loaded.clear();
}

}  // namespace engine
