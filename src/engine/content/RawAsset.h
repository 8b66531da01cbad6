// The bytes behind assets, for loaders and for files that no loader reads.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using Bytes = std::string;

struct RawAsset {
  std::string name;  // the file's, without folder and ending
  Bytes bytes;
};

// What a loader is given: a file, and the way to those that lie beside it.
struct AssetSource : RawAsset {
  std::string path;  // lower case, with folder and ending: for logs

  // None when missing. Only what is asked for here goes into the bundle with the asset.
  std::optional<Bytes> Beside(std::string_view file) const { return readBeside ? readBeside(file) : std::nullopt; }

  std::function<std::optional<Bytes>(std::string_view file)> readBeside;
};

}  // namespace engine
