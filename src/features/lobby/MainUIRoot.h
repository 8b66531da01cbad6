// The root of the lobby.
#pragma once

namespace Tolvane {

class MainUIRoot : public engine::Component {
 public:
  void CheckToReceiveMail() {}  // nothing: mails are fetched with the rest
};

}  // namespace Tolvane
