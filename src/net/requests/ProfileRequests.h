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
namespace Tolvane {
struct DrawResultData;
}

namespace Tolvane::Mirel::Data::NetIO {

// What the player shows of himself: an id. Who sends it changes the player's record.

class ChangeHead : public CommonRequest {
 public:
  explicit ChangeHead(int headid);
};
class ChangeHeadBox : public CommonRequest {
 public:
  explicit ChangeHeadBox(int headboxid);
};
class ChangeTitle : public CommonRequest {
 public:
  explicit ChangeTitle(const std::string& title);
};
class ChangeBordSvAction : public CommonRequest {
 public:
  explicit ChangeBordSvAction(const std::string& bordid);
};

// VIP

class VipInfo : public GameRequest<vipmod::VipInstance> {
 public:
  VipInfo();

 private:
  void Apply(const vipmod::VipInstance& reply) override;
};

// Gifts of two VIP levels. Their side data are left aside.
class VipGift : public LootRequest {
 protected:
  using LootRequest::LootRequest;

 private:
  void OnReply(const lootmod::LootResult& reply) override;
};
class ReceiveVip2Gift : public VipGift {
 public:
  ReceiveVip2Gift();
};
class ReceiveVip5Gift : public VipGift {
 public:
  ReceiveVip5Gift();
};

// Codes for rewards

class Redeem : public GameRequest<lootmod::LootResult> {
 public:
  explicit Redeem(const std::string& redeemCode);
  Signal<int, bool, const Entity::LootObjects&> DearResult;  // always 0, whether the code is a special one, the reward

 private:
  void Apply(const lootmod::LootResult& reply) override;
};

class CheckRedeemFunction : public GameRequest<miscmod::ModuleEnable> {  // whether they are offered
 public:
  CheckRedeemFunction();

 private:
  void Apply(const miscmod::ModuleEnable& reply) override;
};

// Binding

// Binds a mail address or a phone to the account, or has the player's identity checked, and takes the reward for that.
// The flag says what: "1" the address, "2" the phone, "3" the identity, "4" and "5" it with the address or the phone.
class BindPhoneOrEmailAndIDCardVerification : public GameRequest<lootmod::LootResult> {
 public:
  BindPhoneOrEmailAndIDCardVerification(std::string flag, std::string email, std::string phone,
                                        const std::string& password, const std::string& code, const std::string& name,
                                        const std::string& identity);
  void OnProtoBufData(const engine::Bytes& bytes) override;

  using Loot = std::vector<DrawResultData>;
  Signal<const Loot&, const Loot&> DealResult;  // the reward for the screens; the weapons that come with servants

 private:
  void Apply(const lootmod::LootResult& reply) override;
  void Bind() const;

  const std::string flag_, email_, phone_;
};

class ReceiveBindPhoneReward : public LootRequest {
 public:
  ReceiveBindPhoneReward();
};

// The session

class GetChatInfo : public GameRequest<miscmod::Leancloud> {  // the conversations to join
 public:
  GetChatInfo();

 private:
  void Apply(const miscmod::Leancloud& reply) override;
};

class GetRateInfo : public GameRequest<ratemod::RateInfos> {  // how far the player is with the draws
 public:
  GetRateInfo();

 private:
  void Apply(const ratemod::RateInfos& reply) override;
};

// Tells the server on what the game runs.
class UploadDeviceInfo : public PathRequest {
 public:
  explicit UploadDeviceInfo(const std::string& deviceInfo);
};

}  // namespace Tolvane::Mirel::Data::NetIO
