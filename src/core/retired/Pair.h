// A named number.
#pragma once

#include <string>

namespace Tolvane {

struct Pair {
  std::string name;
  float val = 0;
};

}  // namespace Tolvane
