// A plain way to talk HTTP, and a server that developers fake for it. Nothing in the game uses them: see HTTP.
#pragma once

#include "assets/servers/HTTP.h"
#include "engine/core/Services.h"

namespace Tolvane {

// Without time-outs and second attempts. No reply at all reaches OnData as an empty one.
class HTTPRequest {
 public:
  static HTTPRequest& Instance() { return engine::Services::Get<HTTPRequest>(); }

  void GET(const std::string& URL, HTTP::Response response, const std::string& tag);  // OnData hears no tag
  void POST(const std::string& URL, const std::string& content, HTTP::Response response, const std::string& tag);
  void POST(const std::string& URL, const HTTP::Parameters& keyValues, HTTP::Response response, const std::string& tag);

  bool useVisualServer = false;  // in place of the network
  std::string serverId;          // which one
};

struct HTTPVisualRequest : engine::Object {
  void SetAttribute(const std::string& key, const std::string& value);  // throws if there is one of that key
  std::string GetAttribute(const std::string& key) const;               // "" if missing

  OrderedMap<std::string, std::string> attrs;
};

struct HTTPVisualResponse : engine::Object {
  void Write(const std::string& text) { content = text; }  // in place of what was written before
  const std::string& GetContent() const { return content; }

  std::string content;
};

// Answers from the built-in text that is named "VisualServer" and its id, with entries like
//
//   http://example.org/bag#items = %{"items": 3};
//
// The key is the address, "#" and the tag. "%" begins the reply itself and "/" the path of a shipped file with it;
// nothing stands for no reply. Any other value names a class of the script context "VisualServer": its DoGet or DoPost
// takes request and response, and its GetReponseContent returns the reply. What is not listed has an empty one.
struct HTTPVisualServer {
  static void DispatchHandler(const HTTP::Response& response, const std::string& URL, const std::string& type,
                              const HTTP::Parameters& dic, const std::string& tag);
  static std::string DispatchToServlet(const std::string& className, const HTTP::Parameters& dic,
                                       const std::string& type);
};

}  // namespace Tolvane
