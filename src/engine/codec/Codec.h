// Digests, compression and secrets.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using Bytes = std::string;

std::string Md5Hex(std::string_view bytes);  // lower case, as Sha1Hex
std::string Sha1Hex(std::string_view bytes);
std::string Base64(std::string_view bytes);
std::optional<Bytes> FromBase64(std::string_view text);

Bytes Deflate(std::string_view bytes);  // a zlib stream
std::optional<Bytes> Inflate(std::string_view bytes,
                             size_t limit = size_t{256} << 20);  // zlib or gzip; nullopt if damaged or larger

// Secrets that are kept on disk. The key belongs to this installation; others cannot unseal them.
std::string Seal(std::string_view secret);
std::optional<std::string> Unseal(std::string_view sealed);

Bytes RandomBytes(int count);  // for passwords, tokens and secrets
std::string NewGuid();         // only a name: repeats with the seed of a test or of `--seed`

}  // namespace engine
