// Requests of the shops.
#pragma once

#include "net/requests/GameRequest.h"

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

// These fetch all shop sets, the shop for what the player gives back, and his orders. Nothing reads them yet.
class AllShopSet : public GameRequestBase {
 public:
  AllShopSet();
};
class GetCycleShopInfo : public GameRequestBase {
 public:
  GetCycleShopInfo();
};
class AllOrderInfo : public GameRequestBase {
 public:
  AllOrderInfo();
};

}  // namespace Tolvane::Mirel::Data::NetIO
