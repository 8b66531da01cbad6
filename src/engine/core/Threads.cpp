#include "engine/core/Threads.h"

#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/core/Arrivals.h"
#include "engine/core/Services.h"

namespace engine {
namespace {

struct Job {
  std::unique_ptr<Errand> errand;
  std::function<void()> work;
  std::shared_ptr<Delegate<void()>> done;  // only passes through the worker: objects belong to the main thread
};

// A few threads that do the jobs in turn. What has not begun when the world ends is dropped.
class Workers {
 public:
  Workers() {
    for (unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u); count > 0; --count) {
      threads_.emplace_back([this] { Work(); });
    }
  }

  ~Workers() {
    {
      std::lock_guard lock(mutex_);
      ending_ = true;
      jobs_.clear();
    }
    changed_.notify_all();
    for (std::thread& thread : threads_) thread.join();
  }

  void Add(Job job) {
    {
      std::lock_guard lock(mutex_);
      jobs_.push_back(std::move(job));
    }
    changed_.notify_one();
  }

 private:
  void Work() {
    std::unique_lock lock(mutex_);
    while (true) {
      changed_.wait(lock, [this] { return ending_ || !jobs_.empty(); });
      if (ending_) return;
      Job job = std::move(jobs_.front());
      jobs_.pop_front();
      lock.unlock();
      job.errand->Run(std::exchange(job.work, {}));  // what it shares with `done` goes on the main thread
      if (job.done) job.errand->Add([done = std::move(job.done)] { (*done)(); });
      job = {};
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<Job> jobs_;
  bool ending_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace

void MainThread::Post(std::function<void()> function) { Arrivals::Add(std::move(function)); }

bool MainThread::Is() {
  thread_local const bool is = gettid() == getpid();
  return is;
}

void RunAsync(std::function<void()> work) { RunAsync(std::move(work), nullptr); }

void RunAsync(std::function<void()> work, Delegate<void()> done) {
  Services::Get<Workers>().Add({std::make_unique<Errand>(), std::move(work),
                                done ? std::make_shared<Delegate<void()>>(std::move(done)) : nullptr});
}

}  // namespace engine
