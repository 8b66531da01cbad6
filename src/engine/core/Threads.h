// Work beside the main thread, and the way back to it.
#pragma once

#include <functional>

namespace engine {

template <class Signature>
class Delegate;

struct MainThread {
  static void Post(std::function<void()> function);  // any thread: runs in the next Arrivals, in order
  static bool Is();                                  // any thread
};

// `work` touches no object, only what was copied into it. `done` follows in Arrivals, also when `work` threw; it is
// skipped when its target is gone.
void RunAsync(std::function<void()> work);
void RunAsync(std::function<void()> work, Delegate<void()> done);

}  // namespace engine
