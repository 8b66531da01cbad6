/*
 * Restores a file's original bytes on first access and decodes them to UTF-8 by their byte-order
 * mark. Read decides from the path whether the bytes are inverted; streamReader goes through
 * bytesEncrypt, so it sees restored bytes.
 */
#include "assets/BytesAsset.h"

#include "assets/AssetsManager.h"
#include "engine/base/Text.h"
#include "engine/content/RawAsset.h"

namespace Tolvane {
namespace {

std::string FromUtf16(std::string_view bytes, bool highFirst) {
  std::u32string points;
  // A single byte left at the end is ignored.
  for (size_t i = 0; i + 1 < bytes.size(); i += 2) {
    char32_t high = static_cast<uint8_t>(bytes[i + !highFirst]);
    char32_t unit = high << 8 | static_cast<uint8_t>(bytes[i + highFirst]);
    // First halves are D800 to DBFF and second halves DC00 to DFFF; shifted by 10 bits they give
    // 0x36 and 0x37. D83D followed by DE00 becomes 1F600.
    bool isSecond = !points.empty() && points.back() >> 10 == 0x36 && unit >> 10 == 0x37;  // of a surrogate pair
    if (isSecond)
      points.back() = 0x10000 + ((points.back() & 0x3FF) << 10) + (unit & 0x3FF);
    else
      points += unit;
  }
  return engine::Text::FromPoints(points);
}

}  // namespace

const std::string& BytesAsset::bytesEncrypt() {
  // The flag is cleared along with the conversion, since converting twice would spoil the bytes.
  if (std::exchange(isEncrypt, false)) bytes = AssetsManager::byteEncrypt(std::move(bytes));
  return bytes;
}

std::string BytesAsset::streamReader() {
  const std::string& text = bytesEncrypt();
  if (text.starts_with("\xEF\xBB\xBF")) return text.substr(3);
  if (text.starts_with("\xFE\xFF")) return FromUtf16(std::string_view(text).substr(2), true);
  if (text.starts_with("\xFF\xFE")) return FromUtf16(std::string_view(text).substr(2), false);
  return text;
}

Asset<BytesAsset> BytesAsset::Read(const engine::AssetSource& file) {
  return std::make_shared<BytesAsset>(file.bytes, file.path.ends_with("-inverted"));
}

}  // namespace Tolvane
