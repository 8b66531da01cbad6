#include "engine/core/Arrivals.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <vector>

#include "engine/core/Log.h"

namespace engine {
namespace {

struct Delivery {
  int64_t order;
  std::function<void()> function;
};

// Other threads may add at any time, so this lives as long as the process.
struct Queue {
  std::mutex mutex;
  std::condition_variable ended;
  std::vector<Delivery> arrived;
  int underWay = 0;
  int64_t started = 0;  // errands and single posts, in one count
};

Queue& Line() {
  static Queue& line = *new Queue;
  return line;
}

thread_local int64_t running = 0;  // the errand whose work this thread does, by its order

void Put(int64_t order, std::function<void()> delivery) {
  Queue& line = Line();
  std::lock_guard lock(line.mutex);
  line.arrived.push_back({order ? order : ++line.started, std::move(delivery)});
}

}  // namespace

void Arrivals::Add(std::function<void()> delivery) { Put(running, std::move(delivery)); }

void Arrivals::Deliver() {
  std::vector<Delivery> arrived;
  {
    std::lock_guard lock(Line().mutex);
    arrived.swap(Line().arrived);
  }
  for (Delivery& delivery : arrived) {
    try {
      delivery.function();
    } catch (...) {
      Log::Caught();
    }
  }
}

void Arrivals::WaitForWork() {
  Queue& line = Line();
  std::unique_lock lock(line.mutex);
  line.ended.wait(lock, [&] { return line.underWay == 0; });
  std::stable_sort(line.arrived.begin(), line.arrived.end(),
                   [](const Delivery& a, const Delivery& b) { return a.order < b.order; });
}

void Arrivals::Clear() {
  std::vector<Delivery> dropped;  // destroyed outside the lock: it may hold whole objects
  std::lock_guard lock(Line().mutex);
  dropped.swap(Line().arrived);
}

Errand::Errand() {
  std::lock_guard lock(Line().mutex);
  order_ = ++Line().started;
  ++Line().underWay;
}

Errand::~Errand() {
  std::lock_guard lock(Line().mutex);
  if (--Line().underWay == 0) Line().ended.notify_all();
}

void Errand::Add(std::function<void()> delivery) const { Put(order_, std::move(delivery)); }

void Errand::Run(const std::function<void()>& work) const {
  running = order_;
  try {
    work();
  } catch (...) {
    Log::Caught();
  }
  running = 0;
}

}  // namespace engine
