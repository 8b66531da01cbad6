#include "net/requests/GameRequest.h"

#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GameRequestBase::GameRequestBase(int code, NetMsgType type, Arguments arguments) : PlainRequest(arguments) {
  msgType = type;
  InitParams(code);
}

void GameRequestBase::AddArgumentsBeforeSend() {
  AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
  PlainRequest::AddArgumentsBeforeSend();
}

void LootRequest::Apply(const lootmod::LootResult& reply) { DearResult.CallGuarded(0, reply.lootobjects()); }

}  // namespace Tolvane::Mirel::Data::NetIO
