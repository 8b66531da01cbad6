#include "net/requests/GameRequest.h"

#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GameRequestBase::GameRequestBase(int code, NetMsgType type, Arguments arguments) : arguments_(arguments) {
  msgType = type;
  InitParams(code);
}

void GameRequestBase::AddArgumentsBeforeSend() {
  AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
  for (const Argument& each : arguments_) AddArgument(each.name, each.text);
}

void LootRequest::Apply(const lootmod::LootResult& reply) { DearResult.CallGuarded(0, reply.lootobjects()); }

}  // namespace Tolvane::Mirel::Data::NetIO
