// Texts as bytes of other encodings.
#pragma once

#include <string>
#include <string_view>

namespace Tolvane {

struct StringUtils {
  static constexpr const char* CHARSET_UTF8 = "UTF8";
  static constexpr const char* CHARSET_ASCII = "ASCII";

  static std::string ToUTF8ByteArray(std::string_view content);
  static std::string GetUTF8ByteArray(std::string_view content) { return ToUTF8ByteArray(content); }
  // A letter that the encoding lacks becomes "?".
  static std::string ToISOByteArray(std::string_view content);
  static std::string GetASCIIByteArray(std::string_view content);
  static std::string ToStringByUTF8(std::string_view byteArray);
};

}  // namespace Tolvane
