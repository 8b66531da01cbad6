// Requests of the rule modes that open for a time.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the state of the one that is open.
class GetActivityPlayInfo : public NetMsgBase {
 public:
  GetActivityPlayInfo();
  void AddArgumentsBeforeSend() override;
  void OnProtoBufData(const engine::Bytes&) override { OnSuccess(); }
};

// Fetches its rankings. Nothing reads them yet.
class GetRank : public GameRequestBase {
 public:
  GetRank();
};

}  // namespace Tolvane::Mirel::Data::NetIO
