// Turns the keys of messages into texts for the player.
#pragma once

#include <string>

namespace Tolvane::Mirel {

class GlobalErrorMsgManager {
 public:
  static GlobalErrorMsgManager& GetInstance();

  std::string GetItem(const std::string& tag) const;  // the key itself when it has no text
  std::string GetItem(int code) const;
};

}  // namespace Tolvane::Mirel
