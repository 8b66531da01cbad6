#include "net/requests/ActivityPlayRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

GetActivityPlayInfo::GetActivityPlayInfo() {
  msgType = NetMsgType::activePlay;
  InitParams(35001);
}

void GetActivityPlayInfo::AddArgumentsBeforeSend() {
  AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
}

GetRank::GetRank() : GameRequestBase(35009, NetMsgType::activePlay) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterActivityPlayRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetActivityPlayInfo);
  REQUEST(GetRank);
}

}  // namespace Tolvane
