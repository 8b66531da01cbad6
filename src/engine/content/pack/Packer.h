// Turns content as people write it into what the program reads.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::string;

// `resources/` becomes the built-in resources; in `assetbundle/` each file becomes a bundle of its own, and each folder
// `x.ab` one; `files/` is shipped as it is. Equal content gives equal bytes.
struct Packer {
  // Packs into a folder of its own, which is replaced whole, or left alone when anything is wrong with the content.
  // Answers the faults, with file and place. With a version it also writes the list of bundles by their MD5.
  static std::vector<std::string> Pack(const std::string& content, const std::string& target, std::string_view version = "");

  struct File {
    std::string name;  // below its folder
    Bytes bytes;
  };
  // Another folder of the content that is shipped: each file as `convert` answers it. What that throws is a fault.
  static void AddFolder(std::string folder, std::function<File(File)> convert);
};

}  // namespace engine
