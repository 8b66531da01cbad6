// One zone of the game: a server with players of its own.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::Entity {

struct SvrZone {
  std::string zid, name;
  std::string status;                // a zone state of ProtocolConstant, in decimal
  std::string ip;                    // host and port of its game server
  int index = 0;                     // place in the list
  std::string zonePlatformStrategy;  // who sees it: "1" iOS, "2" Android, else both
};

}  // namespace Tolvane::Mirel::Data::Entity
