// All that content can name, as text. While it stays the same, content that was checked is still sound.
#pragma once

#include <string>

namespace engine {

std::string ListTypes();  // each added type with its members, and each enum with its values

}  // namespace engine
