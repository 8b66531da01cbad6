// Requests for notices, and for the state of the game server. The screens of the sign-in send them.
#pragma once

#include "net/requests/PlainRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// What they fetch goes into SystemNoticeMngr.
class NoticeRequest : public PlainRequest {
 protected:
  explicit NoticeRequest(int code, Arguments arguments = {});
  void AddSignature();  // the framework signs no notice requests
};

class GetGameNotice : public NoticeRequest {  // the one that is shown when the game starts
 public:
  GetGameNotice();
  void AddArgumentsBeforeSend() override;
  void OnJsonData(const Json& notice) override;
};

class GetGameZoneNotice : public NoticeRequest {  // those of all zones
 public:
  GetGameZoneNotice();
  void AddArgumentsBeforeSend() override;
  void OnJsonData(const Json& notices) override;
};

class GetZoneNotice : public NoticeRequest {  // nobody sends it
 public:
  explicit GetZoneNotice(const std::string& zid);
  void OnJsonData(const Json& notice) override;
};

// Succeeds when the chosen zone's server is up.
class GetGameSVState : public PlainRequest {
 public:
  GetGameSVState();
  void OnProtoBufData(const engine::Bytes& bytes) override;
  void OnJsonData(const Json& value) override;

 private:
  void OnState(const std::string& state);
};

}  // namespace Tolvane::Mirel::Data::NetIO
