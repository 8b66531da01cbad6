// Requests of the expedition.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches how far the player has got.
class GetCSCInfo : public NetMsgBase {
 public:
  explicit GetCSCInfo(bool useClientData);
  void AddArgumentsBeforeSend() override;
  void OnProtoBufData(const engine::Bytes&) override { OnSuccess(); }

  const bool UseClientData;
};

// Fetches its rankings. Nothing reads them yet.
class GetCSCRank : public GameRequestBase {
 public:
  GetCSCRank();
};

}  // namespace Tolvane::Mirel::Data::NetIO
