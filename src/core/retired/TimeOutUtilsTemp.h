// Tells once when a second has gone by since it was started.
#pragma once

#include "core/Function.h"

namespace Tolvane {

class TimeOutUtilsTemp : public engine::Component {
 public:
  int interval = 0;

  static void Begin();
  static void Stop();
  static void SetOnStop(Function function);
  static bool isRunning();

  void Update() override;
};

}  // namespace Tolvane
