// The base of requests that no code routes.
#pragma once

#include "net/requests/PlainRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Posts itself to a path below the address that the installation has for such requests; without one it fails. The reply
// is a text, and this one succeeds whatever it says. "rid", the role's id, goes before the arguments.
class PathRequest : public PlainRequest {
 public:
  void AddArgumentsBeforeSend() override;
  void SendMsg() override;
  void ReSendMsg() override;
  void OnTextData(const std::string&) override { OnSuccess(); }

 protected:
  PathRequest(int uniqueID, const char* path, Arguments arguments = {});

  struct Target {
    std::string url;  // "": none
    const char* tag;  // of the reply
  };
  virtual Target Where() const;

 private:
  void PostItself();

  const char* path_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
