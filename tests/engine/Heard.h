// What the types of a test have reported, in order. Each test clears it first.
#pragma once

#include <string>
#include <vector>

namespace engine {

using Heard = std::vector<std::string>;
inline Heard heard;

}  // namespace engine
