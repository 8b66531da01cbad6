#include "engine/content/pack/pictures/PictureCache.h"

#include <filesystem>
#include <fstream>

#include "engine/codec/Codec.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* kEnding = ".drawn";
constexpr size_t kDigestLength = 40;  // an entry begins with the SHA-1 of the rest, which exposes a broken-off write

}  // namespace

std::optional<std::string> PictureCache::Read(const std::string& key) const {
  if (!Files::Exists(PathOf(key))) return std::nullopt;
  std::string entry = Files::Read(PathOf(key)).value_or("");
  if (entry.size() < kDigestLength) return std::nullopt;
  std::string bytes = entry.substr(kDigestLength);
  return entry.starts_with(Sha1Hex(bytes)) ? std::optional(std::move(bytes)) : std::nullopt;
}

void PictureCache::Write(const std::string& key, std::string_view bytes) const {
  std::error_code ignored;
  fs::create_directories(folder_, ignored);
  std::ofstream(PathOf(key), std::ios::binary) << Sha1Hex(bytes) << bytes;
}

void PictureCache::RemoveUnkept() const {
  if (!Files::IsFolder(folder_)) return;
  std::error_code ignored;
  for (const std::string& file : Files::List(folder_, kEnding)) {
    if (!kept_.contains(fs::path(file).stem())) fs::remove(folder_ + "/" + file, ignored);
  }
}

std::string PictureCache::PathOf(const std::string& key) const { return folder_ + "/" + key + kEnding; }

}  // namespace engine
