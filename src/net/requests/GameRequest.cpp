#include "net/requests/GameRequest.h"

#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GameRequestBase::GameRequestBase(int code, NetMsgType type, Arguments arguments) : PlainRequest(arguments) {
  msgType = type;
  InitParams(code);
}

PlainRequest::Argument GameRequestBase::Role() { return {NetMsgField::rid, ProtocolConstant::Instance().RoleID}; }

void GameRequestBase::AddArgumentsBeforeSend() {
  if (!Posts(NetMsgField::rid)) AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
  PlainRequest::AddArgumentsBeforeSend();
}

void GameRequestBase::GiveUp() {
  code = 0;
  url.clear();
}

void GameRequestBase::SendMsg() {
  if (code == 0) return OnFail("-100");
  PlainRequest::SendMsg();
}

void LootRequest::Apply(const lootmod::LootResult& reply) { DearResult.CallGuarded(0, reply.lootobjects()); }

std::vector<int64_t> Chosen(std::span<const int64_t> ids) {
  std::vector<int64_t> chosen;
  std::ranges::copy_if(ids, std::back_inserter(chosen), [](int64_t id) { return id != 0; });
  return chosen;
}

}  // namespace Tolvane::Mirel::Data::NetIO
