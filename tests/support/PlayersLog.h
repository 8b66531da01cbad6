// For tests of what players get: while it lives, new worlds begin with UtilLog closed.
#pragma once

#include "core/UtilLog.h"

namespace Tolvane {

struct PlayersLog {
  PlayersLog() { UtilLog::OpenFromTheStart(false); }
  ~PlayersLog() { UtilLog::OpenFromTheStart(true); }
};

}  // namespace Tolvane
