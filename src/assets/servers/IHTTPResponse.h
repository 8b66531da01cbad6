// Who is told what became of an HTTP request.
#pragma once

#include <string>

namespace engine {
using Bytes = std::string;
enum class HttpState;
}  // namespace engine

namespace Tolvane {

// `tag` is the text that the sender gave the request; "" is none.
class IHTTPResponse {
 public:
  virtual ~IHTTPResponse() = default;
  virtual void OnData(const engine::Bytes& bytes, const std::string& url, const std::string& type,
                      const std::string& tag) = 0;
};

// Hears of failures as well.
class IHTTPDetailResponse : public IHTTPResponse {
 public:
  virtual void OnInternalError(const std::string& detail) = 0;  // a server refused; the transport never calls it
  virtual void OnError(const std::string& detail) = 0;          // there is no reply
  virtual void OnTimeOut(engine::HttpState status) = 0;         // the last attempt has timed out
};

}  // namespace Tolvane
