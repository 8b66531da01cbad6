// The main thread's side of all requests under way.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/http/Http.h"
#include "engine/http/HttpNetwork.h"

namespace engine {

class HttpClient {
 public:
  static void Step();  // at the end of Arrivals: time-outs and simulated replies

  HttpClient();
  ~HttpClient();
  void Send(std::shared_ptr<HttpRequest> request);
  void Abort(HttpRequest& request);

  std::function<HttpReply(const HttpRequest&)> answer;  // in place of the network
  std::function<float(const HttpRequest&)> delay;       // of the network's replies

 private:
  struct Sending {  // one request under way
    std::shared_ptr<HttpRequest> request;
    std::shared_ptr<HttpTransfer> transfer;
    std::optional<HttpReply> reply;  // comes when its delay has passed
    int frame;                       // when it was sent: it is not done in the same one
    double sent, heard;
    int64_t received = 0;
  };
  std::optional<HttpNews> NewsOf(Sending& sending) const;
  void Receive(const std::shared_ptr<HttpTransfer>& transfer, HttpNews news);
  void Tell(const std::shared_ptr<HttpTransfer>& transfer, HttpNews news);

  std::vector<Sending> underWay_;
  HttpNetwork network_;
};

}  // namespace engine
