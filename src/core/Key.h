// One key of an animation clip.
#pragma once

#include <string>

namespace Tolvane {

struct Key {
  std::string timeStr, name;
};

}  // namespace Tolvane
