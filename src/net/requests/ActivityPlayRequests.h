// Requests of the rule modes that open for a time.
#pragma once

#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the state of the one that is open.
class GetActivityPlayInfo : public NetMsgBase {
 public:
  GetActivityPlayInfo();
  void AddArgumentsBeforeSend() override;
  void OnProtoBufData(const engine::Bytes&) override { OnSuccess(); }
};

}  // namespace Tolvane::Mirel::Data::NetIO
