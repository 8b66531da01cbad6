// The one queue through which everything from other threads reaches the main thread: posts, finished work and
// requests, found paths, native messages. For the engine's own modules; others use Threads.h.
#pragma once

#include <cstdint>
#include <functional>

namespace engine {

struct Arrivals {
  static void Add(std::function<void()> delivery);  // any thread

  // The frame loop's side, on the main thread.
  static void Deliver();  // the Arrivals phase, in order of arrival; what is added meanwhile waits for the next frame
  static void WaitForWork();  // until no Errand is under way. Then puts what has arrived in the order in which it was
                              // started, so that runs of equal seed stay alike whatever the threads did.
  static void Clear();        // drops what has arrived: the world it was meant for has ended
};

// Work under way elsewhere whose result will arrive: WaitForWork waits for it. Create it where the work is
// started, pass it to the worker, and release it there after the last Add.
class Errand {
 public:
  Errand();
  ~Errand();
  Errand(const Errand&) = delete;
  Errand& operator=(const Errand&) = delete;

  void Add(std::function<void()> delivery) const;     // any thread
  void Run(const std::function<void()>& work) const;  // does the work here; what it posts counts as the errand's

 private:
  int64_t order_;
};

}  // namespace engine
