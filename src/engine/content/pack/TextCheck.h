// Finds slips in files that the game reads only when it needs them, and would then do without.
#pragma once

#include <optional>
#include <string>

namespace engine {

// What is wrong in the text of an XML or a JSON file, with its place, such as "files/a.json:4: there is a "plate"
// already".
std::optional<std::string> FindSlip(const std::string& file, const std::string& text);

}  // namespace engine
