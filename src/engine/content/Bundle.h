// Content that is packed into files of its own, opened and closed by the game.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Loaded.h"

namespace engine {

class Shelf;
class ZipFile;

// Open until it is closed or dropped. What it holds lives on while anything uses it, so closing one never harms what is
// on screen. Its dependencies, and an updated copy of the file, are the caller's concern.
class Bundle {
 public:
  static std::shared_ptr<Bundle> Open(const std::string& file);                        // null if missing or damaged
  static std::shared_ptr<Bundle> FromBytes(std::string bytes, std::string_view from);  // from: for the log
  ~Bundle();

  // From now on a shipped bundle that is closed opens by itself when content names something in it. For scenes that are
  // looked at without the game, which opens what its screens need.
  static void OpenOnDemand();

  // Loads the next of the templates that this one is made of. False: there is none left, and the template itself takes
  // little more. So a large one can be loaded over several frames.
  static bool LoadNextPart(std::string_view path);

  const std::vector<std::string>& AssetNames() const;  // lower case, with folder and ending, in packing order
  template <class T>
  Loaded<T> Load(std::string_view assetName) {
    return Find(assetName, AnyLoaded::Kind<T>()).template As<T>();
  }
  template <class T>
  std::vector<Loaded<T>> LoadAll() {
    std::vector<Loaded<T>> all;
    for (const AnyLoaded& each : FindAll(AnyLoaded::Kind<T>())) {
      if (auto loaded = each.template As<T>()) all.push_back(loaded);
    }
    return all;
  }

  // The same for those who pass the type on.
  AnyLoaded Find(std::string_view assetName, const char* typeName);
  std::vector<AnyLoaded> FindAll(const char* typeName);

  // `dropLoaded`: what nothing uses goes at once, else with the next Resources::ReclaimUnused.
  void Close(bool dropLoaded);

  static void Describe(TypeInfo<Bundle>& type);  // for scripts

 private:
  explicit Bundle(std::shared_ptr<Shelf> shelf);
  static std::shared_ptr<Bundle> FromZip(std::shared_ptr<ZipFile> zip, std::string_view from);

  std::shared_ptr<Shelf> shelf_;
};

// Which bundles need which: the one asset of the bundle "assetbundle/assetbundle".
struct BundleManifest {
  std::vector<std::string> AllDependencies(std::string_view bundle) const;  // indirect ones too, each once

  std::map<std::string, std::vector<std::string>, std::less<>> direct;  // by bundle, as "ui/bag.ab"
};

}  // namespace engine
