// Requests to servers. Their replies come to the main thread.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Delegate.h"

namespace engine {

using Bytes = std::string;
struct HttpNews;
struct HttpPart;
struct HttpTransfer;
template <class T>
class TypeInfo;

enum class HttpState { Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut };

//   auto request = HttpRequest::Create("POST", "http://example.com/login");
//   request->AddField("name", "Ann");
//   request->done = {this, &Login::OnReply};
//   request->Send();
class HttpRequest : public std::enable_shared_from_this<HttpRequest> {
 public:
  static std::shared_ptr<HttpRequest> Create(std::string method, std::string url);  // http without a scheme
  ~HttpRequest();
  HttpRequest(const HttpRequest&) = delete;

  // A form in the order added, URL-encoded, or multipart once there is a file in it. SetBody sends bytes in its place.
  void AddField(std::string name, std::string text);
  void AddFile(std::string name, std::string fileName, Bytes bytes, std::string contentType = "");  // fileName: or ""
  void SetBody(Bytes bytes);
  void AddHeader(const std::string& name, const std::string& value);

  // Seconds of Time::Real; 0: without limit.
  float timeout = 60;         // to the whole reply, when streaming to the next byte
  float connectTimeout = 20;  // to the connection
  bool bypassCache = false;   // asks caches on the way for a fresh reply
  int fragmentSize = 0;       // above 0: streaming, the reply comes in fragments of so many bytes

  // Comes in Arrivals, once for each Send; when streaming also with each batch of fragments.
  Delegate<void(HttpRequest&)> done;

  void Send();   // again once it is done, also from inside `done`; under way it does nothing
  void Abort();  // ends it without `done`

  HttpState State() const;  // Finished with any status; Error: there is no reply
  int Status() const { return status_; }
  const std::string& Body() const { return body_; }  // empty when streaming
  const std::string& Url() const { return url_; }
  const std::string& Error() const { return error_; }
  std::vector<Bytes> TakeFragments();  // those received since the last call
  bool StreamFinished() const { return state_ == HttpState::Finished; }

  static void Describe(TypeInfo<HttpRequest>& type);  // for scripts

 private:
  friend class HttpClient;
  HttpRequest(std::string method, std::string url);
  std::shared_ptr<HttpTransfer> MakeTransfer() const;
  void Take(HttpNews news);

  const std::string method_, url_;
  std::vector<HttpPart> form_;
  std::optional<Bytes> bytes_;  // in place of the form
  std::vector<std::string> headers_;
  std::string fault_;  // why it cannot be sent

  std::shared_ptr<HttpTransfer> transfer_;  // while under way
  HttpState state_ = HttpState::Initial;
  int status_ = 0;
  std::string body_, error_;
  std::vector<Bytes> fragments_;
};

// A simulated reply, for tests. With an error there is no reply.
struct HttpReply {
  int status = 200;
  std::string body, error;
  float delay = 0;  // seconds of Time::Real
};

struct Http {
  // Handles all requests of this world in place of the network; an empty function ends that.
  static void Answer(std::function<HttpReply(const HttpRequest&)> answer);
  // Makes the network slow, for tests: a reply that is not streamed comes so many seconds of Time::Real after its
  // request.
  static void Delay(std::function<float(const HttpRequest&)> delay);
};

}  // namespace engine
