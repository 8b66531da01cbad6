#include "assets/retired/CryptoMemoryStream.h"

#include <openssl/evp.h>

#include "engine/codec/Codec.h"

namespace Tolvane {
namespace {

std::optional<std::string> Cipher(const std::string& text, const CryptoMemoryStream::Key& key, int encrypt) {
  auto bytes = [](const std::string& of) { return reinterpret_cast<const unsigned char*>(of.data()); };
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  std::string result(text.size() + EVP_MAX_BLOCK_LENGTH, '\0');
  auto* out = reinterpret_cast<unsigned char*>(result.data());
  int size = 0, rest = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, bytes(key.key), bytes(key.iv), encrypt) ||
      !EVP_CipherUpdate(cipher.get(), out, &size, bytes(text), static_cast<int>(text.size())) ||
      !EVP_CipherFinal_ex(cipher.get(), out + size, &rest)) {
    return std::nullopt;
  }
  result.resize(size + rest);
  return result;
}

}  // namespace

CryptoMemoryStream::Key::Key() : key(engine::RandomBytes(32)), iv(engine::RandomBytes(16)) {}

std::string CryptoMemoryStream::Encrypt(const std::string& PlainText, const Key& key) {
  return Cipher(PlainText + "\n", key, 1).value();
}

std::optional<std::string> CryptoMemoryStream::Decrypt(const std::string& CypherText, const Key& key) {
  auto text = Cipher(CypherText, key, 0);
  return text ? std::optional(text->substr(0, text->find('\n'))) : std::nullopt;
}

void CryptoMemoryStream::Main() {
  Key key;
  engine::Log::Info("{}", *Decrypt(Encrypt("This is some plaintext!", key), key));
}

}  // namespace Tolvane
