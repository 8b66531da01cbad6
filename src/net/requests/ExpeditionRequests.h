// Requests of the expedition.
#pragma once

#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches how far the player has got.
class GetCSCInfo : public NetMsgBase {
 public:
  explicit GetCSCInfo(bool useClientData);
  void AddArgumentsBeforeSend() override;
  void OnProtoBufData(const engine::Bytes&) override { OnSuccess(); }

  const bool UseClientData;
};

}  // namespace Tolvane::Mirel::Data::NetIO
