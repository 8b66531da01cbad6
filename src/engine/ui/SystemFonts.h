// Fonts that are installed on this computer: for the packer, and for runs without packed fonts.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// The bytes of the first of these files that is installed; empty if none is.
std::string ReadSystemFont(std::initializer_list<std::string_view> fileNames);

}  // namespace engine
