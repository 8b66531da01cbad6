// The texts of the tables in all languages, so that tests can name controls by their English captions in each.
#pragma once

#include <string>
#include <string_view>

namespace Tolvane {

bool IsTranslated(std::string_view english, const std::string& text);  // is this what the player reads for it?
bool HasTranslation(const std::string& text);  // is this English, though the tables have it in his language?

}  // namespace Tolvane
