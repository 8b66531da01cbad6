// The content of a configuration file, as its bundle holds it.
#pragma once

#include <string>

namespace engine {
struct AssetSource;
}

namespace Tolvane {

struct BytesAsset {
  std::string bytes;
  bool isEncrypt = false;  // `bytes` are stored inverted; the first to ask for them turns them back

  const std::string& bytesEncrypt();  // as they were written
  const std::string& str() { return bytesEncrypt(); }
  std::string streamReader();  // the text in UTF-8, without the mark that may tell its encoding

  static Asset<BytesAsset> Read(const engine::AssetSource& file);
};

}  // namespace Tolvane
