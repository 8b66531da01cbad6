// Reads text files without their byte-order mark.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

std::optional<std::string> ReadTextFile(const std::string& path);
std::vector<std::string> LinesOf(std::string_view text);  // separated by "\n", "\r\n" or "\r"

}  // namespace Tolvane
