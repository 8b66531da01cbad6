// The one place where the game talks HTTP.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "assets/servers/IHTTPResponse.h"

namespace Tolvane {

// Any reply reaches OnData, error pages too: ReplyStatus tells them apart. A request that times out is sent again,
// until it has timed out `count` times. Its handler lives until it has ended.
struct HTTP {
  using Response = std::shared_ptr<IHTTPResponse>;
  using Parameters = OrderedMap<std::string, std::optional<std::string>>;  // none is not posted, "" is

  static void GET(const std::string& url, Response response, const std::string& tag, bool disableCache);
  static void POST(const std::string& url, const Parameters& paramDic, Response response, const std::string& tag);
  static void POST_NEW(const std::string& url, const Parameters& paramDic, Response response, const std::string& tag) {
    POST(url, paramDic, std::move(response), tag);
  }
  static void Download(const std::string& url, Response response, const std::string& tag);  // a large file
  static bool IsUnderWay(const IHTTPResponse& response);  // whether it still waits for a request
  static void Forget(const IHTTPResponse& response);      // its requests end unheard, and are not sent again

  static int ReplyStatus();                                // the HTTP status, inside OnData; 0 for a stored reply
  static std::string FullFillURL(const std::string& url);  // with a scheme

  static constexpr const char* HTTP_REQUEST_TYPE_GET = "GET";  // the type that OnData hears, also of a POST
  static constexpr const char* HTTP_REQUEST_TYPE_POST = "POST";
  static constexpr const char* HTTPTag = "http://";
  static constexpr float timeoutTime = 10;  // seconds
  static constexpr int count = 4;
};

}  // namespace Tolvane
