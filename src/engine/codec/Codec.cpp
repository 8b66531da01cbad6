/*
 * Makes hex digests, Base64, compressed data, sealed secrets and GUIDs. Seal encrypts with
 * AES-256-GCM under a new nonce and packs mark, nonce, tag and ciphertext into text; Unseal takes
 * that layout apart again. Both go through Crypt, which gets the key from SealingKey, and Seal
 * first has that key written to its file. The decoders answer bad input with nullopt, while a
 * failing digest, encryption or random source throws.
 */
#include "engine/codec/Codec.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <memory>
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
  // Two digits for each byte, so 10 gives "0a" and an MD5 digest 32 characters.
  for (unsigned int i = 0; i < size; ++i) hex += fmt::format("{:02x}", digest[i]);
  return hex;
}

auto Unsigned(const char* bytes) { return reinterpret_cast<const unsigned char*>(bytes); }
auto Unsigned(char* bytes) { return reinterpret_cast<unsigned char*>(bytes); }

}  // namespace

std::string Md5Hex(std::string_view bytes) { return DigestHex(bytes, EVP_md5()); }
std::string Sha1Hex(std::string_view bytes) { return DigestHex(bytes, EVP_sha1()); }

std::string Base64(std::string_view bytes) {
  // A multiple of 3, so that only the last part can end in padding.
  constexpr size_t kStep = 3 << 20;  // the library counts in int
  // Each started group of 3 bytes takes 4 letters. The extra byte is for the NUL that
  // EVP_EncodeBlock writes behind each part; the next part overwrites it, and the final resize
  // cuts it off.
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
  // A multiple of 4, so each part starts on a whole group and decodes to the place at / 4 * 3.
  constexpr size_t kStep = 4 << 20;
  std::string letters;
  std::copy_if(text.begin(), text.end(), std::back_inserter(letters),
               [](char c) { return std::string_view(" \t\r\n").find(c) == std::string_view::npos; });
  // Counts from the first '=' to the end. The check below then refuses "ab=c", where something
  // else follows the padding.
  size_t padding = letters.size() - std::min(letters.find('='), letters.size());
  if (letters.size() % 4 || padding > 2 || letters.find_first_not_of('=', letters.size() - padding) != letters.npos)
    return std::nullopt;

  Bytes bytes(letters.size() / 4 * 3, '\0');
  for (size_t at = 0; at < letters.size(); at += kStep) {
    int size = static_cast<int>(std::min(kStep, letters.size() - at));
    int decoded = EVP_DecodeBlock(Unsigned(bytes.data() + at / 4 * 3), Unsigned(letters.data() + at), size);
    if (decoded != size / 4 * 3) return std::nullopt;  // the library leaves out what it takes for an end
  }
  // EVP_DecodeBlock writes zero bytes for padding: "QQ==" decodes to 3 bytes, of which only "A" is
  // kept.
  bytes.resize(bytes.size() - padding);
  return bytes;
}

Bytes Deflate(std::string_view bytes) {
  // Goes into compress as the room available and comes back as the length written.
  uLongf size = compressBound(bytes.size());
  Bytes packed(size, '\0');
  compress(Unsigned(packed.data()), &size, Unsigned(bytes.data()), bytes.size());
  packed.resize(size);
  return packed;
}

std::optional<Bytes> Inflate(std::string_view bytes, size_t limit) {
  // 15 is the largest window, and adding 32 lets zlib detect a zlib or gzip header by itself.
  constexpr int kZlibOrGzip = 15 + 32;
  constexpr size_t kStep = 1 << 30;  // the library counts in unsigned int
  z_stream stream{};
  if (inflateInit2(&stream, kZlibOrGzip) != Z_OK) return std::nullopt;

  Bytes unpacked;
  size_t read = 0, written = 0;
  int state = Z_OK;
  // Cut-off input also ends the loop: inflate cannot go on and returns Z_BUF_ERROR, which leads to
  // nullopt below.
  while (state == Z_OK) {
    // Grows only when full, at least doubling until the cap: 100 bytes of input start with room
    // for 264. The cap is one byte above `limit`, so output that is too long shows itself without
    // being unpacked whole.
    if (written == unpacked.size()) unpacked.resize(std::min(std::max(written, bytes.size()) * 2 + 64, limit + 1));
    uInt toRead = std::min(bytes.size() - read, kStep), toWrite = std::min(unpacked.size() - written, kStep);
    stream.next_in = const_cast<Bytef*>(Unsigned(bytes.data() + read));
    stream.avail_in = toRead;
    stream.next_out = Unsigned(unpacked.data() + written);
    stream.avail_out = toWrite;
    state = inflate(&stream, Z_NO_FLUSH);
    // avail_in and avail_out now hold what was left over, so the differences are what this step
    // used.
    read += toRead - stream.avail_in;
    written += toWrite - stream.avail_out;
    if (written > limit) break;
  }
  inflateEnd(&stream);
  if (state != Z_STREAM_END || written > limit) return std::nullopt;
  unpacked.resize(written);
  return unpacked;
}

namespace {

constexpr std::string_view kMark = "sealed1:";
constexpr int kKeySize = 32, kNonceSize = 12, kTagSize = 16;

// Made once per installation, in a file of its own that only its owner reads.
struct SealingKey {
  const std::string file = Files::PersistentPath() + "/seal.key";
  Bytes bytes;
  // True once the key was read from the file or written to it.
  bool isKept;

  SealingKey() {
    if (Files::Exists(file)) bytes = Files::Read(file).value_or("");
    // A missing, unreadable or wrongly sized file leads to a new key, under which secrets sealed
    // with another key no longer open.
    isKept = bytes.size() == kKeySize;
    if (!isKept) bytes = RandomBytes(kKeySize);
  }

  // Tried again for each secret: the disk may have been full.
  void Keep() {
    if (!isKept) isKept = Files::Write(file, bytes);
    if (!isKept) Log::Error("sealed secrets will be lost at the end: {} cannot be written", file);
  }
};

// Both directions: the cipher only needs to know which one it goes. Returns nullopt if the tag does not match.
std::optional<Bytes> Crypt(std::string_view input, std::string_view nonce, char* tag, bool sealing) {
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  const Bytes& key = Services::Get<SealingKey>().bytes;
  // GCM adds no padding, so the output is as long as the input.
  Bytes output(input.size(), '\0');
  int size = 0;
  // The order matters. The update without an output feeds kMark into the tag but does not encrypt
  // it. Unsealing must set the tag before the final call, which compares it; sealing can fetch the
  // tag only after that call has computed it.
  bool done = EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Unsigned(key.data()), Unsigned(nonce.data()),
                                sealing) &&
              EVP_CipherUpdate(cipher.get(), nullptr, &size, Unsigned(kMark.data()), kMark.size()) &&
              EVP_CipherUpdate(cipher.get(), Unsigned(output.data()), &size, Unsigned(input.data()), input.size()) &&
              (sealing || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag)) &&
              EVP_CipherFinal_ex(cipher.get(), Unsigned(output.data() + size), &size) &&
              (!sealing || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag));
  // The output is dropped if the tag check fails, so callers never see text that did not pass it.
  return done ? std::optional(output) : std::nullopt;
}

}  // namespace

std::string Seal(std::string_view secret) {
  Services::Get<SealingKey>().Keep();
  // GCM must not use a nonce twice with one key, so each secret gets a new one. Crypt fills in the
  // tag.
  Bytes nonce = RandomBytes(kNonceSize), tag(kTagSize, '\0');
  auto hidden = Crypt(secret, nonce, tag.data(), true);
  if (!hidden) throw std::runtime_error("the cipher is not available");
  // Unseal relies on this order and these sizes: 12 bytes of nonce, 16 of tag, then the secret's
  // length. A secret of 5 bytes makes 33 bytes, or 44 letters behind the mark.
  return std::string(kMark) + Base64(nonce + tag + *hidden);
}

std::optional<std::string> Unseal(std::string_view sealed) {
  if (!sealed.starts_with(kMark)) return std::nullopt;
  auto bytes = FromBase64(sealed.substr(kMark.size()));
  // Exactly 28 bytes is allowed: that is an empty secret.
  if (!bytes || bytes->size() < kNonceSize + kTagSize) return std::nullopt;
  // Also refuses white space, which FromBase64 would skip.
  if (Base64(*bytes) != sealed.substr(kMark.size())) return std::nullopt;  // a change in letters that carry no bits
  std::string_view view = *bytes;
  return Crypt(view.substr(kNonceSize + kTagSize), view.substr(0, kNonceSize), bytes->data() + kNonceSize, false);
}

Bytes RandomBytes(int count) {
  // A negative count is treated as 0.
  Bytes bytes(std::max(count, 0), '\0');
  if (RAND_bytes(Unsigned(bytes.data()), static_cast<int>(bytes.size())) != 1) {
    throw std::runtime_error("the system gives no random bytes");
  }
  return bytes;
}

namespace {

// A sequence of its own, begun by the shared one: seeding that again in the same run repeats no name.
struct GuidSource : Random {
  GuidSource() : Random(static_cast<uint32_t>(Random::Shared().Int(0, INT32_MAX))) {}
};

}  // namespace

std::string NewGuid() {
  auto& source = Services::Get<GuidSource>();
  std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
  for (char& c : guid) {
    // Relies on Int leaving out its upper bound, as index 16 would be the literal's closing NUL.
    // The 4 in the pattern stays, and y becomes 8, 9, a or b, as in a version 4 UUID.
    if (c == 'x')
      c = "0123456789abcdef"[source.Int(0, 16)];
    else if (c == 'y')
      c = "89ab"[source.Int(0, 4)];
  }
  return guid;
}

}  // namespace engine
