/*
 * Passes the typed calls of the header on to the one Library, with each type reduced to its name
 * as text. What Find and FindAll return is untyped, and the header's templates cast it back.
 */
#include "engine/content/Resources.h"

#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/content/Library.h"
#include "engine/core/Log.h"

namespace engine {

AnyLoaded Resources::Find(std::string_view path, const char* typeName) {
  Library& library = Library::Instance();
  StoredAsset* asset =
      library.IsLoading() ? library.FindContent(path, typeName) : library.BuiltIn().FindPath(path, typeName);
  if (asset) return library.Load(*asset, typeName);
  library.Fault("there is no " + ReadableTypeName(typeName) + " \"" + std::string(path) + "\" in the resources");
  return {};
}

std::vector<AnyLoaded> Resources::FindAll(std::string_view folder, const char* typeName) {
  // "/UI/Parts" becomes "ui/parts/". The closing slash keeps a folder apart from its neighbours:
  // "ui/parts/" is no prefix of "ui/partsold/x". An empty folder stays empty.
  std::string below = Text::Lower(folder.starts_with('/') ? folder.substr(1) : folder);
  if (!below.empty() && !below.ends_with('/')) below += '/';
  return Library::Instance().LoadAll(Library::Instance().BuiltIn(), below, typeName);
}

void Resources::AddLoader(const char* ending, const char* typeName,
                          std::function<std::shared_ptr<void>(const AssetSource&)> loader) {
  Library::Instance().AddLoader({ending, typeName, std::move(loader)});
}

void Resources::ReclaimUnused() { Library::Instance().ReclaimUnused(); }

}  // namespace engine
