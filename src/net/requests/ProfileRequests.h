// Requests of the player's profile and of the session's side information.
#pragma once

#include "net/requests/GameRequest.h"
#include "net/requests/PathRequest.h"

namespace miscmod {
class Leancloud;
class ModuleEnable;
}  // namespace miscmod
namespace ratemod {
class RateInfos;
}
namespace vipmod {
class VipInstance;
}

namespace Tolvane::Mirel::Data::NetIO {

// Tells the server on what the game runs.
class UploadDeviceInfo : public PathRequest {
 public:
  explicit UploadDeviceInfo(const std::string& deviceInfo);
};

// These fetch what else a session needs: the VIP state, whether codes can be redeemed, the conversations of the chat,
// and how far the player is with the draws.
class VipInfo : public GameRequest<vipmod::VipInstance> {
 public:
  VipInfo();

 private:
  void Apply(const vipmod::VipInstance& reply) override;
};
class CheckRedeemFunction : public GameRequest<miscmod::ModuleEnable> {
 public:
  CheckRedeemFunction();

 private:
  void Apply(const miscmod::ModuleEnable& reply) override;
};
class GetChatInfo : public GameRequest<miscmod::Leancloud> {
 public:
  GetChatInfo();

 private:
  void Apply(const miscmod::Leancloud& reply) override;
};
class GetRateInfo : public GameRequest<ratemod::RateInfos> {
 public:
  GetRateInfo();

 private:
  void Apply(const ratemod::RateInfos& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
