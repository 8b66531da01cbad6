// Names of assets in lesson files.
#pragma once

#include <string_view>

namespace Tolvane::Mirel::Guide {

// Lessons, sentences, roles, pictures, voices and films are named below a folder of their own, and never leave it.
inline bool IsAssetName(std::string_view name) {
  return !name.empty() && !name.starts_with('/') && name.find("..") == name.npos && name.find('\\') == name.npos;
}

}  // namespace Tolvane::Mirel::Guide
