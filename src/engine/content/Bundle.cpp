/*
 * Turns a zip file, or its bytes, into a shelf that the Library searches, and hands out what lies
 * on it. The Library holds the shelf as well, so its content can be found by path from opening
 * until Close. Loading goes through the Library too, which keeps the results.
 */
#include "engine/content/Bundle.h"

#include <algorithm>

#include "engine/base/TypeNames.h"
#include "engine/content/Library.h"
#include "engine/content/ZipFile.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace engine {

std::shared_ptr<Bundle> Bundle::Open(const std::string& file) {
  SharedBytes bytes = Files::Map(file);
  return bytes ? FromZip(ZipFile::Open(std::move(bytes)), file) : nullptr;
}

std::shared_ptr<Bundle> Bundle::FromBytes(std::string bytes, std::string_view from) {
  return FromZip(ZipFile::Open(std::move(bytes)), from);
}

std::shared_ptr<Bundle> Bundle::FromZip(std::shared_ptr<ZipFile> zip, std::string_view from) {
  auto shelf = Shelf::Open(std::move(zip));
  if (!shelf) {
    Log::Error("{} is no whole bundle", from);
    return nullptr;
  }
  Library::Instance().Open(shelf);
  return std::shared_ptr<Bundle>(new Bundle(std::move(shelf)));
}

void Bundle::OpenOnDemand() { Library::Instance().OpenOnDemand(); }

bool Bundle::LoadNextPart(std::string_view path) {
  Library& library = Library::Instance();
  StoredAsset* whole = library.FindContent(path, TypeName<SceneObject>());
  return whole && library.LoadNextPart(*whole);
}

Bundle::Bundle(std::shared_ptr<Shelf> shelf) : shelf_(std::move(shelf)) {}

Bundle::~Bundle() {
  // After an earlier Close this does nothing, since the Library no longer lists the shelf; so what
  // Close(false) kept still waits for ReclaimUnused. The Library may already be gone when the last
  // bundle is dropped.
  if (Services::Has<Library>()) Close(true);
}

const std::vector<std::string>& Bundle::AssetNames() const { return shelf_->Names(); }

AnyLoaded Bundle::Find(std::string_view assetName, const char* typeName) {
  if (StoredAsset* asset = shelf_->FindName(assetName, typeName)) return Library::Instance().Load(*asset, typeName);
  Log::Warning("there is no {} \"{}\" in the bundle", ReadableTypeName(typeName), assetName);
  return {};
}

std::vector<AnyLoaded> Bundle::FindAll(const char* typeName) {
  return Library::Instance().LoadAll(*shelf_, "", typeName);
}

void Bundle::Close(bool dropLoaded) { Library::Instance().Close(shelf_, dropLoaded); }

std::vector<std::string> BundleManifest::AllDependencies(std::string_view bundle) const {
  std::vector<std::string> all;
  auto add = [&](std::string_view of) {
    auto known = direct.find(of);
    if (known == direct.end()) return;
    for (const std::string& each : known->second) {
      if (each != bundle && std::ranges::find(all, each) == all.end()) all.push_back(each);
    }
  };
  add(bundle);
  // The list grows while it is walked, so indirect needs are reached too. If a needs b, and b
  // needs c and a, the first add gives b, the next adds c and skips a as the bundle asked about.
  // Names already listed are skipped, so a ring ends.
  for (size_t i = 0; i < all.size(); ++i) add(std::string(all[i]));
  return all;
}

}  // namespace engine
