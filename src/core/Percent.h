// How far a download is.
#pragma once

namespace Tolvane {

struct Percent {
  int64_t loaded = 0, all = 0;  // bytes
};

}  // namespace Tolvane
