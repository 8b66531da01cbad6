#include "core/retired/CipherProvider.h"

#include "engine/codec/Codec.h"
#include "engine/files/Files.h"

namespace Tolvane {

std::string CipherProvider::SHA1Data(std::string_view data) { return engine::Sha1Hex(data); }

std::optional<std::string> CipherProvider::SHA1File(const std::string& path) {
  auto data = engine::Files::Exists(path) ? engine::Files::Read(path) : std::nullopt;
  return data ? std::optional(SHA1Data(*data)) : std::nullopt;
}

}  // namespace Tolvane
