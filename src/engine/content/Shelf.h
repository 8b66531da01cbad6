// The assets of one bundle, or those that are built in, and what has been loaded of them.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/content/Loaded.h"
#include "engine/content/RawAsset.h"

namespace engine {

class Shelf;
class Type;
class ZipFile;

struct StoredAsset {
  Shelf* shelf;
  std::string file;  // as its author wrote it, with folder and ending
  std::string name;  // the same in lower case
  std::string path;  // how content names it: without ending, and without what stands before the resources
  bool loading = false;
  mutable std::optional<const Type*> recordType;          // that an `.asset.json` names, once it is known
  mutable std::optional<std::vector<std::string>> parts;  // the templates in a template's text, once they are known
  std::map<std::string, AnyLoaded, std::less<>> loaded;   // by the compiler's name of the type; empty: cannot be read

  std::string Where() const;  // for faults
};

class Shelf {
 public:
  using ReadFile = std::function<std::optional<Bytes>(const std::string& file)>;
  Shelf(const std::vector<std::string>& files, ReadFile read, std::string folder = "");  // folder: for faults

  // A bundle or the built-in resources. Returns null if damaged.
  static std::shared_ptr<Shelf> Open(std::shared_ptr<ZipFile> zip);

  const std::vector<std::string>& Names() const { return names_; }
  std::vector<std::unique_ptr<StoredAsset>>& Assets() { return assets_; }

  // What can be loaded as that type. A path ignores letter case, ending and a leading "/".
  StoredAsset* FindName(std::string_view name, const char* typeName);
  StoredAsset* FindPath(std::string_view path, const char* typeName);

  std::optional<Bytes> Read(const std::string& file) const { return read_(file); }
  const std::string& Folder() const { return folder_; }
  void DropLoaded();

 private:
  std::vector<std::unique_ptr<StoredAsset>> assets_;
  std::vector<std::string> names_;
  std::unordered_map<std::string, std::vector<StoredAsset*>> byPath_;
  ReadFile read_;
  std::string folder_;
};

}  // namespace engine
