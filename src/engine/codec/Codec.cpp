#include "engine/codec/Codec.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>

#include "engine/base/Random.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

std::string DigestHex(std::string_view bytes, const EVP_MD* kind) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr)) {
    throw std::runtime_error("the digest is not available");
  }
  std::string hex;
  for (unsigned int i = 0; i < size; ++i) hex += fmt::format("{:02x}", digest[i]);
  return hex;
}

auto Unsigned(const char* bytes) { return reinterpret_cast<const unsigned char*>(bytes); }
auto Unsigned(char* bytes) { return reinterpret_cast<unsigned char*>(bytes); }

}  // namespace

std::string Md5Hex(std::string_view bytes) { return DigestHex(bytes, EVP_md5()); }
std::string Sha1Hex(std::string_view bytes) { return DigestHex(bytes, EVP_sha1()); }

std::string Base64(std::string_view bytes) {
  constexpr size_t kStep = 3 << 20;  // the library counts in int
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  size_t length = 0;
  for (size_t at = 0; at < bytes.size(); at += kStep) {
    std::string_view part = bytes.substr(at, kStep);
    length += EVP_EncodeBlock(Unsigned(text.data() + length), Unsigned(part.data()), static_cast<int>(part.size()));
  }
  text.resize(length);
  return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
  constexpr size_t kStep = 4 << 20;
  std::string letters;
  std::copy_if(text.begin(), text.end(), std::back_inserter(letters), [](char c) { return !std::strchr(" \t\r\n", c); });
  size_t padding = letters.size() - std::min(letters.find('='), letters.size());
  if (letters.size() % 4 || padding > 2 || letters.find_first_not_of('=', letters.size() - padding) != letters.npos) return std::nullopt;

  Bytes bytes(letters.size() / 4 * 3, '\0');
  for (size_t at = 0; at < letters.size(); at += kStep) {
    int size = static_cast<int>(std::min(kStep, letters.size() - at));
    if (EVP_DecodeBlock(Unsigned(bytes.data() + at / 4 * 3), Unsigned(letters.data() + at), size) < 0) return std::nullopt;
  }
  bytes.resize(bytes.size() - padding);
  return bytes;
}
