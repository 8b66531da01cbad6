#include "core/retired/StringUtils.h"

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

std::string OneByteEach(std::string_view content, char32_t below) {
  std::string bytes;
  for (char32_t letter : engine::Text::Points(content)) bytes += letter < below ? static_cast<char>(letter) : '?';
  return bytes;
}

}  // namespace

std::string StringUtils::ToUTF8ByteArray(std::string_view content) { return std::string(content); }
std::string StringUtils::ToISOByteArray(std::string_view content) { return OneByteEach(content, 256); }
std::string StringUtils::GetASCIIByteArray(std::string_view content) { return OneByteEach(content, 128); }
std::string StringUtils::ToStringByUTF8(std::string_view byteArray) { return engine::Text::Repair(byteArray); }

}  // namespace Tolvane
