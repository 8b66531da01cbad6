// The bases of all requests to the game server.
#pragma once

#include "model/bag/LootList.h"
#include "net/requests/PlainRequest.h"

namespace actionmod {
class CommonInfo;
}
namespace lootmod {
class LootResult;
}

namespace Tolvane::Mirel::Data::NetIO {

// An operation of the game server. The role's id goes before the arguments, if it has no place among them. This one
// succeeds whatever the reply says.
class GameRequestBase : public PlainRequest {
 public:
  void AddArgumentsBeforeSend() override;
  void SendMsg() override;
  void OnProtoBufData(const engine::Bytes&) override { OnSuccess(); }

 protected:
  explicit GameRequestBase(int code, NetMsgType type = NetMsgType::unassign, Arguments arguments = {});
  static Argument Role();
  void GiveUp();  // for constructors that were given nonsense: it is not posted, and fails
};

// One whose reply is a message. A class gives its code, label and arguments, and says what a reply changes:
//
//   class ShopRefresh : public GameRequest<shopmod::SetInfo> {
//    public:
//     explicit ShopRefresh(int64_t id);
//     Signal<int64_t> DealResult;  // the set is up to date
//
//    private:
//     void Apply(const shopmod::SetInfo& set) override;
//   };
//
// In its source, which includes "net/requests/GameReply.h":
//
//   ShopRefresh::ShopRefresh(int64_t id)
//       : GameRequest(30113, NetMsgType::shop, {{NetMsgField::shopsetid, id}}) {}
template <class Reply>
class GameRequest : public GameRequestBase {
 public:
  void OnProtoBufData(const engine::Bytes& bytes) override;

 protected:
  using GameRequestBase::GameRequestBase;

  // Changes the player's data, then tells the class's own callbacks.
  virtual void Apply(const Reply&) {}

  // Apply, the side data, success. Who departs from that order, or may be refused inside the reply, overrides it. It
  // has to end with OnSuccess or OnFail: a request without an end blocks all later ones.
  virtual void OnReply(const Reply& reply);
  static void ApplySideData(const Reply& reply);
};

// Brings nothing but side data.
using CommonRequest = GameRequest<actionmod::CommonInfo>;

// Brings a reward, which its sender applies and shows.
class LootRequest : public GameRequest<lootmod::LootResult> {
 public:
  Signal<int, const Entity::LootObjects&> DearResult;  // always 0, and the reward

 protected:
  using GameRequest::GameRequest;
  void Apply(const lootmod::LootResult& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
