#include "core/retired/DelayToInvoke.h"

namespace Tolvane {

engine::Routine DelayToInvoke::DealyInvoke(Function action, float delay) {
  co_await engine::Seconds(delay);
  action();
}

}  // namespace Tolvane
