// Small helpers of developers.
#pragma once

#include <string>

#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {

struct DebugUtil {
  static void LogError(const std::string& log) {
    if (!log.empty()) UtilLog::LogError(log);
  }
};

// A stopwatch: `time` holds the seconds between the two calls.
struct CommonDebugTools {
  static void TimeStart() { time() = Now(); }
  static void TimeStop() { time() = Now() - time(); }
  static float& time() { return engine::Services::Get<CommonDebugTools>().time_; }

 private:
  static float Now() { return static_cast<float>(engine::Time::Real()); }
  float time_ = 0;
};

}  // namespace Tolvane
