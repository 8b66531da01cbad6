// Digests of downloaded files.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

struct CipherProvider {
  static bool DecodeData(std::string& data) { return true; }            // bundles come as they are
  static std::string SHA1Data(std::string_view data);                   // 40 lower-case hex digits
  static std::optional<std::string> SHA1File(const std::string& path);  // none without such a file
};

}  // namespace Tolvane
