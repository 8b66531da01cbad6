// Turns the codes of refusals into texts for the player.
#pragma once

#include <optional>
#include <string>

namespace Tolvane::Mirel::Data::NetIO {

class NetMsgErrorCodeManager {
 public:
  static NetMsgErrorCodeManager& GetInstance();

  // In the player's language; nullopt if the tables have no text for it. Longer ones than 10 characters are no codes:
  // they read as E999999.
  std::optional<std::string> GetItem(const std::string& code) const;
};

}  // namespace Tolvane::Mirel::Data::NetIO
