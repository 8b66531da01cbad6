// The thread that talks to servers.
#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/http/Http.h"

namespace engine {

// One sending of a request.
struct HttpTransfer {
  // Set before it starts
  std::string method, url;
  std::vector<std::string> headers;
  Bytes body;
  double timeout = 0, connectTimeout = 0;
  int fragmentSize = 0;

  // While it is under way, for both sides.
  std::atomic<bool> connected = false, cancelled = false;
  std::atomic<int64_t> received = 0;  // bytes of the reply
  HttpState TimedOut() const { return connected ? HttpState::TimedOut : HttpState::ConnectionTimedOut; }
};

// What has become of a transfer. Only the last news has a state above Processing.
struct HttpNews {
  HttpState state = HttpState::Processing;
  int status = 0;
  Bytes body;
  std::string error;
  std::vector<Bytes> fragments;
};

class HttpNetwork {
 public:
  using Receiver = std::function<void(const std::shared_ptr<HttpTransfer>&, HttpNews)>;

  explicit HttpNetwork(Receiver receiver);  // called in Arrivals
  ~HttpNetwork();                           // drops what is under way

  void Start(std::shared_ptr<HttpTransfer> transfer);
  void Cancel(HttpTransfer& transfer);  // its news may still come

 private:
  struct Job;
  void Run();
  void TakeNewJobs();
  void DropCancelledJobs();
  void TellFragments();
  void TellEnds();
  void Tell(Job& job);

  const Receiver receiver_;
  void* const multi_;
  std::atomic<bool> ending_ = false;
  std::mutex mutex_;
  std::vector<std::unique_ptr<Job>> new_;   // behind the mutex
  std::vector<std::unique_ptr<Job>> jobs_;  // the thread's
  std::thread thread_;
};

}  // namespace engine
