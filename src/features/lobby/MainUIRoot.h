// The root of the lobby.
// Incomplete: opens no screen; it only records the calls.
#pragma once

namespace Tolvane {

class MainUIRoot : public engine::Component {
 public:
  void CheckToReceiveMail() {}  // nothing: mails are fetched with the rest
};

}  // namespace Tolvane
