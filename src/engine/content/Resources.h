// The content that is built into the program, and the loaders by which all content is read.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/content/Loaded.h"
#include "engine/content/RawAsset.h"

namespace engine {

// Paths ignore letter case, endings and a leading "/": "ui/parts/cell". For a component type the template's
// component is returned. If the asset is missing or cannot be read, the result is null and one line is logged. A loader
// that calls Load finds what its file names in the open bundles first.
struct Resources {
  template <class T>
  static Loaded<T> Load(std::string_view path) {
    return Find(path, AnyLoaded::Kind<T>()).template As<T>();
  }
  template <class T>
  static std::vector<Loaded<T>> LoadAll(std::string_view folder) {
    std::vector<Loaded<T>> all;
    for (const AnyLoaded& each : FindAll(folder, AnyLoaded::Kind<T>())) {
      if (auto loaded = each.template As<T>()) all.push_back(loaded);
    }
    return all;
  }

  // Files with this ending (".clip.json", ".png") are read as T from now on. If the loader returns null or
  // throws, one line is logged with the file's name and the exception's message.
  template <class T>
  static void AddLoader(const char* ending, std::function<Asset<T>(const AssetSource&)> loader) {
    AddLoader(ending, TypeName<T>(), std::function<std::shared_ptr<void>(const AssetSource&)>(std::move(loader)));
  }

  // Frees what was loaded from bundles that are closed and is used by nothing any more.
  static void ReclaimUnused();

  static void Describe(TypeInfo<Resources>& type);  // for scripts

 private:
  static AnyLoaded Find(std::string_view path, const char* typeName);
  static std::vector<AnyLoaded> FindAll(std::string_view folder, const char* typeName);
  static void AddLoader(const char* ending, const char* typeName,
                        std::function<std::shared_ptr<void>(const AssetSource&)> loader);
};

}  // namespace engine
