// Requests of the shops.
#pragma once

#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches some shop sets anew.
class GetSetData : public NetMsgBase {
 public:
  explicit GetSetData(std::string ids);  // joined by "|"
  void AddArgumentsBeforeSend() override;
  void OnProtoBufData(const engine::Bytes& bytes) override;

  const std::string ids;
  Delegate<void(const std::string& ids)> DealResult;  // when the sets are up to date
};

}  // namespace Tolvane::Mirel::Data::NetIO
