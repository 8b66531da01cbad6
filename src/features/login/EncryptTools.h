// Digests passwords before they leave the device.
#pragma once

#include <string>

#include "engine/codec/Codec.h"
#include "engine/files/Options.h"

namespace Tolvane {

struct EncryptTools {
  // The account server uses the same salt.
  static std::string key() { return engine::Options::Text("account.passwordSalt", "zmp815k_4qr&hxtb"); }
  static std::string Encrypt(const std::string& toEncrypt) { return engine::Md5Hex(toEncrypt + key()); }
};

}  // namespace Tolvane
