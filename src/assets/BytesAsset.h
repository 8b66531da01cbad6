// The content of a configuration file, as stored in its bundle.
#pragma once

#include <string>

namespace Tolvane {

struct BytesAsset {
  std::string bytes;
  bool isEncrypt = false;  // `bytes` are stored inverted; the first access restores them

  const std::string& bytesEncrypt();  // the original bytes
  const std::string& str() { return bytesEncrypt(); }
  std::string streamReader();  // the text in UTF-8, without a byte-order mark

  static Asset<BytesAsset> Read(const engine::AssetSource& file);
};

}  // namespace Tolvane
