// Plays the phone's side of the program: notes the calls that reach it, and sends its replies.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Tolvane {

struct TestNative {
  using Calls = std::shared_ptr<const std::vector<std::string>>;

  static void SetClientVersion(int version);

  // Returns a list that gets an entry for each call from now on: its arguments, joined by blanks. Each call is answered
  // with the next of `replies`, while there is one.
  static Calls Listen(const std::string& type, const std::string& method, std::vector<std::string> replies = {});
  static Calls ListenToGame(const std::string& method, std::vector<std::string> replies = {});  // its own class

  static Calls AnalyticsEvents();  // of the Japanese editions
  static Calls PublisherEvents();  // of the Korean editions; also makes this that publisher's client
};

}  // namespace Tolvane
