// Calls something after a delay, as a task of the component that starts it.
#pragma once

#include "core/Function.h"

namespace Tolvane {

class DelayToInvoke : public engine::Component {
 public:
  static engine::Routine DealyInvoke(Function action, float delay);  // seconds of game time
};

}  // namespace Tolvane
