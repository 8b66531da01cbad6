// An older holder of the server's time: set once, it counts whole seconds by itself.
#pragma once

namespace Tolvane {

struct TimeTool {
  static void Start();
  static void Stop();
  static engine::DateTime SyncFromServer(int timeStamp);            // Unix seconds; shown in the edition's zone
  static engine::DateTime SyncFromServer(const std::string& time);  // returns the server time, unchanged
  static engine::DateTime ServerTime();
};

}  // namespace Tolvane
