// Text files as all readers take them: without the mark that may stand before the text.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

std::optional<std::string> ReadTextFile(const std::string& path);
std::vector<std::string> LinesOf(std::string_view text);  // ended by "\n", "\r\n" or "\r"

}  // namespace Tolvane
