// Turns content as people write it into what the program reads.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// `resources/` becomes the built-in resources; in `assetbundle/` each file becomes a bundle of its own, and each folder
// `x.ab` one; `files/` is shipped as it is. Equal content gives equal bytes. Pictures that were drawn from
// `stencils/` are kept for the next run in the folder `<target>.cache`.
struct Packer {
  // Packs into a folder of its own, which is replaced whole, or left alone when anything is wrong with the content.
  // Returns the faults, with file and position. With a version it also writes the list of bundles by their MD5.
  static std::vector<std::string> Pack(const std::string& content, const std::string& target,
                                       std::string_view version = "");
};

}  // namespace engine
