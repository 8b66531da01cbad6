// A sample of how a text is encrypted and read back.
#pragma once

#include <optional>
#include <string>

namespace Tolvane {

struct CryptoMemoryStream {
  struct Key {  // of AES with 256 bits
    Key();      // a new one
    std::string key, iv;
  };
  static std::string Encrypt(const std::string& PlainText, const Key& key);
  static std::optional<std::string> Decrypt(const std::string& CypherText, const Key& key);  // none: another key
  static void Main();                                                                        // shows both
};

}  // namespace Tolvane
