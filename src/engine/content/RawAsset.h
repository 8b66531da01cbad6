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

// What a loader receives: a file, and access to those beside it.
struct AssetSource : RawAsset {
  std::string path;  // lower case, with folder and ending: for logs

  // Returns nullopt if it is missing. Only files that are read here are packed into the bundle with the asset.
  std::optional<Bytes> Beside(std::string_view file) const { return readBeside ? readBeside(file) : std::nullopt; }

  std::function<std::optional<Bytes>(std::string_view file)> readBeside;
};

}  // namespace engine
