/*
 * Finds assets by path in the open shelves, then in the built-in one and, if allowed, in shipped
 * bundles that it opens itself. Load answers from the results kept in each asset, or reads the
 * file through a template loader, a TemplateReader, a registered loader or the described type that
 * a record names. A stack of the assets under way tells who uses whom, which feeds the watcher and
 * links templates to those they name. Closing a shelf lets go of its results at once or at
 * ReclaimUnused, and templates that nothing holds are then destroyed.
 */
#include "engine/content/Library.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/content/AssetScope.h"
#include "engine/content/Bundle.h"
#include "engine/content/TemplateReader.h"
#include "engine/content/ZipFile.h"
#include "engine/core/Living.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/files/Files.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr std::string_view kTemplate = ".template.json", kScene = ".scene.json", kRecord = ".asset.json";

bool Same(const char* typeName, const char* other) { return std::string_view(typeName) == other; }

std::string_view FileName(std::string_view file) { return file.substr(file.rfind('/') + 1); }

Asset<BundleManifest> ReadManifest(const AssetSource& source) {
  auto manifest = std::make_shared<BundleManifest>();
  MustParseJson(source.bytes).get_to(manifest->direct);
  return manifest;
}

const Type* TypeIn(const nlohmann::ordered_json& json) {
  // Anything but an object with a text under "type" gives null, as does a type that the registry
  // does not know.
  auto name = json.is_object() ? json.find("type") : json.end();
  return name != json.end() && name->is_string() ? TypeRegistry::Instance().Find(name->get_ref<const std::string&>())
                                                 : nullptr;
}

// A described record of the type that its file names.
std::shared_ptr<void> ReadRecord(std::string_view bytes, const char* asked) {
  auto json = MustParseJson(bytes);
  const Type* type = TypeIn(json);
  if (!type) throw std::runtime_error("its type is missing or unknown");
  if (std::shared_ptr<Object> object = type->Make()) {
    type->Read(object.get(), json);
    // The pointer shares ownership of the whole object but points to it as the type asked for. If
    // the cast fails it is null, which LoadAnew reports as a wrong type.
    return std::shared_ptr<void>(object, CastObject(object.get(), asked));
  }
  auto record = type->MakeRecord();
  if (record) type->Read(record.get(), json);
  return record;
}

// The templates that stand in the text of another, in their order.
void AddPartNames(const nlohmann::ordered_json& json, std::vector<std::string>& names) {
  if (!json.is_structured()) return;
  for (const auto& [key, value] : json.items()) {
    // The text is walked in file order and at every depth: {"template": "a", "children":
    // [{"template": "b"}]} gives a, then b. A "template" that is no string is searched like any
    // other value.
    if (key == "template" && value.is_string())
      names.push_back(value);
    else
      AddPartNames(value, names);
  }
}

}  // namespace

Library& Library::Instance() { return Services::Get<Library>(); }

Library::Library() { AddLoader({".manifest.json", TypeName<BundleManifest>(), ReadManifest}); }

// --- how files are read

std::shared_ptr<void> Library::MakeStandIn(const char* typeName) const {
  auto found = standIns_.find(typeName);
  return found == standIns_.end() ? nullptr : found->second();
}

void Library::AddLoader(Loader loader) {
  auto same = std::ranges::find_if(
      loaders_, [&](const Loader& each) { return each.ending == loader.ending && each.type == loader.type; });
  // A second loader for the same ending and type takes the place of the first, so its rank in
  // FindLoader stays.
  if (same == loaders_.end())
    loaders_.push_back(std::move(loader));
  else
    *same = std::move(loader);
}

const Library::Loader* Library::FindLoader(std::string_view name, std::string_view type) const {
  for (const Loader& loader : loaders_) {
    if (loader.type == type && name.ends_with(loader.ending)) return &loader;
  }
  return nullptr;
}

std::string_view Library::EndingOf(std::string_view file) const {
  std::string_view name = FileName(file);
  // The longest known ending wins. With ".clip.json" known, "run.v2.clip.json" is tried as
  // ".v2.clip.json" and then gives ".clip.json".
  for (size_t dot = name.find('.'); dot != name.npos; dot = name.find('.', dot + 1)) {
    if (IsKnown(name.substr(dot))) return name.substr(dot);
  }
  // If none is known, the text from the last dot counts. A name without a dot gives an empty
  // ending, because min turns npos into the size.
  return name.substr(std::min(name.size(), name.rfind('.')));
}

bool Library::IsKnown(std::string_view ending) const {
  return ending == kTemplate || ending == kScene || ending == kRecord || templateLoaders_.contains(ending) ||
         std::ranges::find(loaders_, ending, &Loader::ending) != loaders_.end();
}

bool Library::CanLoad(const StoredAsset& asset, const char* typeName) const {
  if (Same(typeName, TypeName<RawAsset>())) return true;
  if (Same(typeName, TypeName<SceneObject>())) {
    return asset.name.ends_with(kTemplate) || templateLoaders_.contains(EndingOf(asset.name));
  }
  if (!asset.name.ends_with(kRecord)) return FindLoader(asset.name, typeName);
  const Type *type = RecordType(asset), *asked = TypeRegistry::Instance().OfName(typeName);
  // An object may be asked for by a base type, but a plain record only by its exact type.
  return type && asked && (type->IsObject() ? type->Is(*asked) : type == asked);
}

// The type that the file of a record names, or null.
const Type* Library::RecordType(const StoredAsset& asset) const {
  // A null answer is remembered as well, so a record without a known type is not parsed again at
  // each question.
  if (asset.recordType) return *asset.recordType;
  try {
    asset.recordType = TypeIn(MustParseJson(asset.shelf->Read(asset.file).value_or("")));
  } catch (const std::exception&) {
    asset.recordType = nullptr;  // whoever asks for the record tells that there is none
  }
  return *asset.recordType;
}

std::vector<std::string> Library::TypesOf(const StoredAsset& asset) const {
  std::string_view ending = EndingOf(asset.name);
  if (ending == kTemplate || ending == kScene || templateLoaders_.contains(ending)) return {TypeName<SceneObject>()};
  if (ending == kRecord)
    return {RecordType(asset) ? RecordType(asset)->CompilerType().name() : "?"};  // the latter fails
  std::vector<std::string> types;
  for (const Loader& loader : loaders_) {
    if (loader.ending == ending) types.push_back(loader.type);
  }
  return types;
}

AnyLoaded Library::Load(StoredAsset& asset, const char* typeName) {
  if (watcher_ && !underWay_.empty()) watcher_->OnUse(*underWay_.back().asset, asset);
  auto known = asset.loaded.find(typeName);
  // A failed load is kept as an empty result, so its fault is told once and the file is not read
  // again while that result stays.
  AnyLoaded loaded = known != asset.loaded.end() ? known->second : LoadAnew(asset, typeName);
  if (auto record = loaded.record; record && !underWay_.empty() && underWay_.back().record) {
    // The template being read holds on to each one it names, even when that came from the kept
    // results. A template named twice is listed twice, which fits the count of holders that
    // DestroyUnused makes.
    underWay_.back().record->names.push_back(record);
  }
  return loaded;
}

bool Library::LoadNextPart(const StoredAsset& whole) {
  std::set<const StoredAsset*> passed;
  StoredAsset* part = FindNextPart(whole, passed);
  // A part that fails is kept as an empty result too, so the next call goes on to another part
  // instead of trying it forever.
  if (part) Load(*part, TypeName<SceneObject>());
  return part;
}

// None for a broken one: its loading tells the fault.
const std::vector<std::string>& Library::PartsOf(const StoredAsset& asset) {
  if (asset.parts) return *asset.parts;
  // Set before reading, so a file that cannot be parsed keeps an empty list and is not read again.
  asset.parts.emplace();
  try {
    AddPartNames(MustParseJson(asset.shelf->Read(asset.file).value_or("")), *asset.parts);
  } catch (const std::exception&) {
  }
  return *asset.parts;
}

// A part's own parts come before it.
StoredAsset* Library::FindNextPart(const StoredAsset& whole, std::set<const StoredAsset*>& passed) {
  const char* kind = TypeName<SceneObject>();
  // The set of those passed ends the search in a ring of templates. Templates with other endings
  // are not searched for parts, though they can be parts themselves.
  if (!passed.insert(&whole).second || whole.loaded.contains(kind) || !whole.name.ends_with(kTemplate)) return nullptr;
  for (const std::string& name : PartsOf(whole)) {
    StoredAsset* part = FindContent(name, kind);
    if (!part || passed.contains(part) || part->loaded.contains(kind)) continue;
    // If A names B and C, and B names D, successive calls load D, B and C, and then find nothing.
    // So each step finds its own parts already loaded.
    StoredAsset* inner = FindNextPart(*part, passed);
    return inner ? inner : part;
  }
  return nullptr;
}

std::vector<AnyLoaded> Library::LoadAll(Shelf& shelf, std::string_view below, const char* typeName) {
  std::vector<AnyLoaded> all;
  for (auto& asset : shelf.Assets()) {
    if (!asset->path.starts_with(below) || !CanLoad(*asset, typeName)) continue;
    // Asked for raw assets, it gives just the files whose ending nothing else claims, though every
    // file could be loaded as bytes.
    if (Same(typeName, TypeName<RawAsset>()) && IsKnown(EndingOf(asset->name))) continue;
    all.push_back(Load(*asset, typeName));
  }
  return all;
}

AnyLoaded Library::LoadAnew(StoredAsset& asset, const char* typeName) {
  // Reached when an asset is needed again before it has a result. Templates that name each other
  // get by once the first object is there, since LoadTemplate enters it early.
  if (asset.loading) {
    Fault(asset.Where() + " is needed to load itself");
    return AnyLoaded();
  }
  asset.loading = true;
  // Each push needs its pop, or later loads would be credited to the wrong user. Both catches
  // below swallow the error, so the pop is reached after a failure too.
  underWay_.push_back({&asset, nullptr});
  AssetScope scope(asset.Where());
  AnyLoaded loaded;
  try {
    auto bytes = asset.shelf->Read(asset.file);
    if (!bytes) throw std::runtime_error("it is missing or damaged");
    if (Same(typeName, TypeName<SceneObject>()))
      loaded = LoadTemplate(asset, *bytes);
    else if (const Loader* loader = FindLoader(asset.name, typeName))
      loaded.asset = loader->load(SourceOf(asset, std::move(*bytes)));
    else if (Same(typeName, TypeName<RawAsset>()))
      loaded.asset = std::make_shared<RawAsset>(SourceOf(asset, std::move(*bytes)));
    else
      loaded.asset = ReadRecord(*bytes, typeName);
    if (!loaded.asset && !loaded.root) throw std::runtime_error("it is no " + ReadableTypeName(typeName));
  } catch (const std::exception& error) {
    Fault(asset.Where() + ": " + error.what());
  } catch (...) {
    Fault(asset.Where() + " cannot be read");
  }
  underWay_.pop_back();
  asset.loading = false;
  // This also overwrites the early entry of LoadTemplate, so a template that failed halfway is not
  // found later.
  return asset.loaded[typeName] = loaded;
}

AssetSource Library::SourceOf(const StoredAsset& asset, Bytes bytes) {
  AssetSource source;
  std::string_view title = FileName(asset.file);
  // Just the length of the ending is used, so the title keeps the letters of the file:
  // "ui/Star.clip.json" gives "Star" if ".clip.json" is known.
  source.name = title.substr(0, title.size() - EndingOf(asset.name).size());
  source.bytes = std::move(bytes);
  source.path = asset.name;
  // The function refers to the asset and the library, so it may be called only while both exist.
  source.readBeside = [&asset, this](std::string_view file) {
    // Without a slash, rfind gives npos and adding one makes it 0, so the folder is empty and the
    // file is looked for at the top.
    std::string path = asset.file.substr(0, asset.file.rfind('/') + 1).append(file);
    if (watcher_) watcher_->OnReadBeside(asset, path);
    return asset.shelf->Read(path);
  };
  return source;
}

AnyLoaded Library::LoadTemplate(StoredAsset& asset, std::string_view bytes) {
  if (auto loader = templateLoaders_.find(EndingOf(asset.name)); loader != templateLoaders_.end()) {
    return FillAnew(loader->second, SourceOf(asset, Bytes(bytes)));
  }
  auto record = templates_.Add();
  // From here on, Load adds the templates that this one names to its record.
  underWay_.back().record = record;
  TemplateReader reader(asset.Where(), record);
  // What the template names may name it in turn, so it can be found as soon as its first object is there.
  auto known = [&] { asset.loaded[TypeName<SceneObject>()] = {record->root, nullptr, record}; };
  auto json = MustParseJson(bytes);
  if (asset.name.ends_with(kScene))
    reader.ReadScene(json, known);
  else
    reader.ReadTemplate(json, known);
  return {record->root, nullptr, record};
}

AnyLoaded Library::FillAnew(const FillTemplate& fill, const AssetSource& source) {
  auto record = templates_.Add();
  record->root = SceneObject::CreateTemplate(source.name);
  // The root holds its record, and DestroyUnused subtracts such holds; otherwise a template would
  // keep itself alive.
  record->root->SetOrigin(record);
  fill(source, record->root);
  return {record->root, nullptr, record};
}

// --- what content can name

Shelf& Library::BuiltIn() {
  if (!builtIn_) {
    std::string file = Files::ShippedPath() + "/resources.ab";
    if (Files::Exists(file)) {
      builtIn_ = Shelf::Open(ZipFile::Open(Files::Map(file)));
      if (!builtIn_) Log::Error("{} is damaged", file);
    }
    if (!builtIn_)
      builtIn_ = std::make_shared<Shelf>(std::vector<std::string>(), [](const std::string&) { return std::nullopt; });
  }
  return *builtIn_;
}

StoredAsset* Library::FindContent(std::string_view path, const char* typeName) {
  // Shelves are searched in the order they were opened, so the earliest wins when two hold the
  // same path, and an open one goes before what is built in.
  for (const auto& shelf : open_) {
    if (StoredAsset* asset = shelf->FindPath(path, typeName)) return asset;
  }
  StoredAsset* builtIn = BuiltIn().FindPath(path, typeName);
  return builtIn || !opensOnDemand_ ? builtIn : FindClosed(path, typeName);
}

// What is named "ui/icons/star" lies in the bundle "ui/icons/star.ab" or in that of a folder, "ui/icons.ab".
StoredAsset* Library::FindClosed(std::string_view path, const char* typeName) {
  std::string bundle = Text::Lower(path);
  // For "ui/icons/star" the lengths are 13, 8 and 2, which tries the bundles "ui/icons/star",
  // "ui/icons" and "ui". Then no slash is left and rfind ends the loop.
  for (size_t length = bundle.size(); length != bundle.npos; length = bundle.rfind('/')) {
    bundle.resize(length);
    const std::shared_ptr<Shelf> shelf = OpenClosed("assets/resources/" + bundle);
    StoredAsset* asset = shelf ? shelf->FindPath(path, typeName) : nullptr;
    if (asset) return asset;
  }
  return nullptr;
}

// Each once. Returns null if there is no such bundle.
std::shared_ptr<Shelf> Library::OpenClosed(const std::string& bundle) {
  const std::optional<std::string> file = Files::Inside(Files::ShippedPath() + "/assetbundle", bundle + ".ab");
  // The file is noted before it is opened, so a damaged bundle is tried once, and one that was
  // closed again is not reopened. Null for a known bundle loses nothing while it is open, as the
  // callers have searched the open shelves already.
  if (!file || !Files::Exists(*file) || !openedOnDemand_.insert(*file).second) return nullptr;
  const std::shared_ptr<Shelf> shelf = Shelf::Open(ZipFile::Open(Files::Map(*file)));
  if (shelf) Open(shelf);
  return shelf;
}

StoredAsset* Library::FindScene(std::string_view name) {
  std::string lower = Text::Lower(name);
  auto in = [&](Shelf& shelf) -> StoredAsset* {
    for (auto& asset : shelf.Assets()) {
      // Folders do not count: the first scene whose last path step is the name in lower case is
      // taken.
      if (asset->name.ends_with(kScene) && FileName(asset->path) == lower) return asset.get();
    }
    return nullptr;
  };
  for (const auto& shelf : open_) {
    if (StoredAsset* scene = in(*shelf)) return scene;
  }
  if (StoredAsset* scene = in(BuiltIn())) return scene;
  const std::shared_ptr<Shelf> shelf = opensOnDemand_ ? OpenClosed("scene/" + lower) : nullptr;
  return shelf ? in(*shelf) : nullptr;
}

void Library::Fault(const std::string& text) const {
  if (watcher_)
    watcher_->OnFault(text);
  else
    Log::Warning("{}", text);
}

// --- what may go

void Library::Close(const std::shared_ptr<Shelf>& shelf, bool dropLoaded) {
  // Closing a shelf that is not open has no effect, so closing twice does no harm.
  if (std::erase(open_, shelf) == 0) return;
  // The shelf is kept so that ReclaimUnused can still reach its results.
  if (!dropLoaded) return closed_.push_back(shelf);
  shelf->DropLoaded();
  // Bundles are closed in great numbers, so their templates go together.
  if (!std::exchange(reclaimsSoon_, true)) MainThread::Post([] { Library::Instance().DestroyUnusedTemplates(); });
}

void Library::ReclaimUnused() {
  // Results go first, because each one holds its template's record and would make it look used
  // from outside.
  for (const auto& shelf : closed_) shelf->DropLoaded();
  closed_.clear();
  DestroyUnusedTemplates();
}

void Library::DestroyUnusedTemplates() {
  // Lowered here, so that the next closing posts a new call.
  reclaimsSoon_ = false;
  templates_.DestroyUnused();
}

// Counts bundles opened on demand too, but not the built-in shelf.
int Living::Bundles() { return Library::Instance().CountOpen(); }

}  // namespace engine
