// A web server that only this machine reaches, for tests that talk HTTP.
#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

//   LocalServer server;
//   server.Answer("/version", {.body = "1.0.0.2"});
//   server.Answer("/index.txt", {.status = 502});
class LocalServer {
 public:
  struct Reply {
    int status = 200;
    std::optional<std::string> body;  // none: the file of the served folder
    std::string headers;              // further ones, each ended by a line break
    float delay = 0;                  // real seconds: keep them short
    bool silent = false;              // takes the request and never answers
    int cut = -1;                     // hangs up after so many bytes of the body
    bool rests = false;               // the connection stays open, but its next request is not answered
    std::function<void()> meanwhile;  // called before it is sent, on a thread of the server
  };
  struct Request {
    std::string method, path, query, headers, body;
    std::vector<std::pair<std::string, std::string>> form;  // what a URL-encoded body holds, in order
    std::string Field(const std::string& name) const;       // "" without one
  };

  LocalServer();
  ~LocalServer();

  std::string Url(const std::string& path = "") const;  // "http://127.0.0.1:1234" and the path
  void Answer(const std::string& path, Reply reply);    // from now on
  void Answer(std::function<Reply(const Request&)>);    // whatever comes, on threads of the server
  void Serve(const std::string& folder);                // all other paths; without it they are a 404

  std::vector<Request> Requests() const;               // all that came, in order
  std::vector<Request> WaitForRequests(size_t count);  // until so many have come

 private:
  void Accept();
  void Talk(int connection);
  std::optional<Request> Read(int connection) const;
  Reply ReplyTo(const Request& request);

  int listener_, port_ = 0;
  mutable std::mutex mutex_;
  mutable std::condition_variable changed_;
  bool ending_ = false;
  std::string folder_;
  std::map<std::string, Reply> replies_;
  std::function<Reply(const Request&)> answer_;
  std::vector<Request> requests_;
  std::vector<int> connections_;
  std::vector<std::thread> talks_;
  std::thread accepts_;
};

}  // namespace engine
