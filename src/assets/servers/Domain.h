// One named set of service addresses.
#pragma once

#include <string>

namespace Tolvane {

struct Domain {
  virtual ~Domain() = default;
  virtual std::string ToString() const;  // all but the game server, a line each

  std::string Notice, Account;  // base addresses of these services
  std::string Game;             // host and port, from the zone that the player chose
  std::string Talking;          // the community's page
  std::string CDN, Version;     // where content and its version are fetched
  std::string name;
  bool isLocalDefault = false;
  std::string ApkUrl;  // the page with new packages of the application
};

}  // namespace Tolvane
