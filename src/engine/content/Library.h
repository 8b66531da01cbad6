// Everything that content can name at the moment, and how its files are read.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/LoadedTemplates.h"
#include "engine/content/Shelf.h"

namespace engine {

// Receives what only the packer needs to know.
struct ContentWatcher {
  virtual ~ContentWatcher() = default;
  virtual void OnFault(const std::string& text) = 0;                                // with file and place
  virtual void OnUse(const StoredAsset& user, const StoredAsset& used) = 0;         // an asset names another
  virtual void OnReadBeside(const StoredAsset& user, const std::string& file) = 0;  // or reads a file beside it
};

class Library {
 public:
  static Library& Instance();
  Library();

  struct Loader {
    std::string ending, type;
    std::function<std::shared_ptr<void>(const AssetSource&)> load;
  };
  void AddLoader(Loader loader);
  // Files with this ending are seen as templates: `fill` is given the empty root. If it throws, the template counts as
  // missing.
  using FillTemplate = std::function<void(const AssetSource& file, const Ref<SceneObject>& root)>;
  void AddTemplateLoader(std::string ending, FillTemplate fill) {
    templateLoaders_[std::move(ending)] = std::move(fill);
  }
  const Loader* FindLoader(std::string_view file, std::string_view type) const;
  bool IsKnown(std::string_view ending) const;
  std::string_view EndingOf(std::string_view file) const;  // ".clip.json"

  // Replaces an asset that a file names but that is missing or cannot be read; null by default.
  using StandIn = std::function<std::shared_ptr<void>()>;
  void AddStandIn(const char* typeName, StandIn make) { standIns_[typeName] = std::move(make); }
  std::shared_ptr<void> MakeStandIn(const char* typeName) const;

  void Open(std::shared_ptr<Shelf> shelf) { open_.push_back(std::move(shelf)); }
  void Close(const std::shared_ptr<Shelf>& shelf, bool dropLoaded);
  void ReclaimUnused();
  int CountOpen() const { return static_cast<int>(open_.size()); }
  void OpenOnDemand() { opensOnDemand_ = true; }  // see Bundle

  Shelf& BuiltIn();
  void SetBuiltIn(std::shared_ptr<Shelf> shelf) { builtIn_ = std::move(shelf); }
  StoredAsset* FindContent(std::string_view path,
                           const char* typeName);  // in the open bundles, then among what is built in
  StoredAsset* FindScene(std::string_view name);

  bool CanLoad(const StoredAsset& asset, const char* typeName) const;
  std::vector<std::string> TypesOf(const StoredAsset& asset) const;  // that it can be loaded as, besides its bytes
  AnyLoaded Load(StoredAsset& asset, const char* typeName);
  bool LoadNextPart(const StoredAsset& whole);  // see Bundle
  bool IsLoading() const { return !underWay_.empty(); }
  std::vector<AnyLoaded> LoadAll(Shelf& shelf, std::string_view below,
                                 const char* typeName);  // what is of that type by nature
  LoadedTemplates& Templates() { return templates_; }

  void Fault(const std::string& text) const;
  void Watch(ContentWatcher* watcher) { watcher_ = watcher; }

 private:
  struct UnderWay {
    StoredAsset* asset;
    std::shared_ptr<LoadedTemplate> record;  // when it is a template
  };
  const Type* RecordType(const StoredAsset& asset) const;
  static const std::vector<std::string>& PartsOf(const StoredAsset& asset);
  StoredAsset* FindNextPart(const StoredAsset& whole, std::set<const StoredAsset*>& passed);
  AnyLoaded LoadAnew(StoredAsset& asset, const char* typeName);
  AnyLoaded LoadTemplate(StoredAsset& asset, std::string_view bytes);
  AnyLoaded FillAnew(const FillTemplate& fill, const AssetSource& source);
  AssetSource SourceOf(const StoredAsset& asset, Bytes bytes);
  void DestroyUnusedTemplates();
  StoredAsset* FindClosed(std::string_view path, const char* typeName);
  std::shared_ptr<Shelf> OpenClosed(const std::string& bundle);

  std::vector<Loader> loaders_;
  std::map<std::string, FillTemplate, std::less<>> templateLoaders_;  // by ending
  std::map<std::string, StandIn> standIns_;
  std::vector<std::shared_ptr<Shelf>> open_, closed_;  // closed ones with something loaded that was not dropped
  std::shared_ptr<Shelf> builtIn_;
  LoadedTemplates templates_;
  bool reclaimsSoon_ = false;
  bool opensOnDemand_ = false;
  std::set<std::string> openedOnDemand_;  // their files
  std::vector<UnderWay> underWay_;
  ContentWatcher* watcher_ = nullptr;
};

}  // namespace engine
