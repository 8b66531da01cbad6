#include "config/retired/ResFile.h"

#include "config/retired/PropertyFile.h"
#include "config/retired/XMLFile.h"
#include "engine/content/Resources.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Kept {
  std::unordered_map<std::string, std::shared_ptr<ResFile>> fileDic;  // by path
};

// `load` returns null for a missing file, which is then searched for again next time.
template <class File, class Load>
std::shared_ptr<File> Read(const std::string& path, int plantform, Load load) {
  auto& files = engine::Services::Get<Kept>().fileDic;
  if (auto kept = files.find(path); kept != files.end()) return std::dynamic_pointer_cast<File>(kept->second);
  std::shared_ptr<File> file = plantform == 2 ? load() : nullptr;
  if (file) files[path] = file;
  return file;
}

}  // namespace

std::shared_ptr<PropertyFile> ResFile::ReadPropertyFile(const std::string& path, int plantform) {
  return Read<PropertyFile>(path, plantform, [&]() -> std::shared_ptr<PropertyFile> {
    auto text = engine::Resources::Load<engine::RawAsset>(path);
    if (!text) return nullptr;
    auto file = std::make_shared<PropertyFile>();
    file->ConvertToDic(text->bytes);
    return file;
  });
}

std::shared_ptr<XMLFile> ResFile::ReadXMLFile(const std::string& path, int plantform) {
  return Read<XMLFile>(path, plantform, [&] {
    auto file = std::make_shared<XMLFile>();
    return file->LoadFile(path) ? file : nullptr;
  });
}

}  // namespace Tolvane
